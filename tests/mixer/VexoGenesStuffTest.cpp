/*
 * Loads a small table of bodies, colours and parts and checks how samples and palette numbers are
 * found in it. Load refuses version 2 and accepts version 3, and the lookups need a successful
 * load. Entries with the value -1 or the class any serve whatever has no closer match.
 */
#include "mixer/VexoGenesStuff.h"

#include <gtest/gtest.h>

namespace {

TEST(VexoGenesStuffTest, FindsPartSamplesAndColours) {
    VexoGenesStuff genes;
    EXPECT_FALSE(genes.Load(R"({"version": 2, "items": {}})"));
    ASSERT_TRUE(genes.Load(R"({"version": 3, "items": {
        "bodies": [{"skin": 0, "bodyValue": 1, "mysticValue": 0, "bodyName": "egg"},
                   {"skin": 0, "bodyValue": -1, "mysticValue": -1, "bodyName": "any"}],
        "colors": [{"class": "bug", "skin": 0, "color_value": 3, "partColorShift": "1000001"},
                   {"class": "any", "skin": 0, "color_value": -1, "partColorShift": "0000000"}],
        "parts": [{"class": "bug", "partType": "horn", "partValue": 2, "skins": ["a", "", "c"], "skinsLv2": ["A", "B"]}]
    }})"));
    // A stage or skin of -1 keeps that of the sample. B is skin 1 of stage 1, so stage 0 leads to
    // the empty second name, which the fallback replaces with a. An unknown sample is returned
    // unchanged.
    const struct {
        const char* sample;
        int stage, skin;
        bool fallback;
        const char* found;
    } cases[] = {{"c", -1, -1, false, "c"}, {"c", 0, 0, false, "a"},     {"a", 1, -1, false, "A"},
                 {"B", -1, 0, false, "A"},  {"B", 0, -1, false, ""},     {"B", 0, -1, true, "a"},
                 {"c", 1, -1, true, "A"},   {"else", 1, 1, true, "else"}};
    for (const auto& [sample, stage, skin, fallback, found] : cases) {
        EXPECT_EQ(genes.OverridePartSample("horn", sample, stage, skin, fallback), found)
            << sample << stage << skin;
    }

    VexoBodyStructure body;
    body.body[0] = 1;
    VexoPartStructure& horn = body[VexoPartType::horn];
    horn.groups[0] = {CharacterClass::bug, 2};
    EXPECT_EQ(genes.GetAdultCombo(body).At("horn"), "a");
    EXPECT_EQ(genes.GetAdultCombo(body).At("tail"), "") << "there is no such part";
    EXPECT_EQ(genes.GetAdultCombo(body).At("body"), "egg");
    horn.skin = 1;
    EXPECT_EQ(genes.GetAdultCombo(body).At("horn"), "a") << "the first skin replaces a missing one";
    EXPECT_EQ(genes.GetAdultCombo(body).At("body"), "any") << "a mystic body";

    // The result is the place in the list of colours, and the case of the class does not matter.
    // Colour 4 is not listed, so the second entry serves.
    EXPECT_EQ(genes.GetVexoColorVariant(3, 0, "BUG"), 0);
    EXPECT_EQ(genes.GetVexoColorVariant(4, 0, "bug"), 1);
    // The shift is read as binary digits: 1000001 is 64 + 1. Place 2 lies behind the last colour
    // and gives 0.
    EXPECT_EQ(genes.GetVexoColorPartShift(0), 65);
    EXPECT_EQ(genes.GetVexoColorPartShift(2), 0);
}

} // namespace
