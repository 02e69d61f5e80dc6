/*
 * Turns gene texts into body structures and back, and checks what is derived from them: stats,
 * parts, collections, team members and sandbox codes. SomeBody gives most of these tests a known
 * creature, which GenesEncoder::Write turns into text for the decoder, VexoData or a team member
 * to read. Chosen parts are applied to such a text by GenesEncoder::Encode. The tests at the end
 * read teams and gear from JSON.
 */
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "models/creatures/GenesDecoder.h"
#include "models/creatures/GenesEncoder.h"
#include "models/creatures/TeamData.h"
#include "models/creatures/VexoData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A plant with parts of several classes and an evolved horn.
VexoBodyStructure SomeBody() {
    VexoBodyStructure body;
    body.characterClass = CharacterClass::plant;
    body.body = {3, 0, 0};
    body.bodySkin = 2;
    body.contribution = 3;
    body.primaryColors = {1, 2, 63};
    body.secondaryColors = {4, 5, 6};
    // The array follows the order of the parts, so the fourth entry, aquatic 10, is the horn and
    // the last is the tail. Filling the groups gives the hidden genes the same class and value as
    // the first one.
    const VexoPartGroupStructure genes[] = {{CharacterClass::beast, 2},   {CharacterClass::mech, 4},
                                            {CharacterClass::dusk, 8},    {CharacterClass::aquatic, 10},
                                            {CharacterClass::reptile, 6}, {CharacterClass::dawn, 2}};
    for (std::size_t i = 0; i < 6; ++i) body.parts[i].groups.fill(genes[i]);
    body[VexoPartType::horn].stage = 1;
    body[VexoPartType::tail].skin = 4;
    return body;
}

TEST(GenesTest, ParsesHexAndDecimalTexts) {
    // 128 hex digits make 512 bits; with the highest and the lowest bit set, a loss at either end
    // would show.
    const std::string highest = "0x8" + std::string(126, '0') + "1";
    EXPECT_EQ(GenesDecoder::ParseGenes(highest).ToHex(), highest.substr(2));
    for (const auto& [text, number] :
         {std::pair("0x1", 1), {"12", 12}, {"01f", 31}, {"0X1", 0}, {"0xg", 0}, {"", 0}}) {
        EXPECT_EQ(GenesDecoder::ParseGenes(text), WideInt(number)) << text;
    }
}

TEST(GenesTest, ReadsEachFieldFromItsBits) {
    // The pieces add up to 128 digits: 13 + 1 + 12 + 6 + 95 + 1. A digit too many or too few would
    // shift the fields after it.
    const VexoBodyStructure body =
        GenesDecoder::GetBodyStructure(GenesDecoder::ParseGenes("0x8800000000002" // class dawn
                                                                "0"               // contribution 0
                                                                "808080820820" // skin 1, body 1 1 1 and so on
                                                                "820820" +
                                                                std::string(95, '0') + "1"));
    EXPECT_EQ(body.characterClass, CharacterClass::dawn);
    // The last digit of the text holds the lowest bits, which belong to the third gene of the
    // tail.
    EXPECT_EQ(body[VexoPartType::tail].groups[2].value, 1);
    EXPECT_EQ(body[VexoPartType::tail].groups[1].value, 0);

    const VexoBodyStructure written = SomeBody();
    const std::string genes = GenesEncoder::Write(written);
    // "0x" and 128 digits, with leading zeros kept.
    EXPECT_EQ(genes.size(), 130u);
    EXPECT_EQ(GenesDecoder::GetBodyStructure(GenesDecoder::ParseGenes(genes)), written);
}

TEST(GenesTest, ClassesDetermineTheStats) {
    using enum CharacterClass;
    EXPECT_EQ(GenesDecoder::GetBaseStats(std::vector(7, beast)), (GenesDecoder::BaseStats{376, 41, 31, 61}));
    EXPECT_EQ(GenesDecoder::GetBaseStats({none}), (GenesDecoder::BaseStats{184, -1, -1, -1}));
    // Adding dusk to mech changes none of the stats.
    EXPECT_EQ(GenesDecoder::GetBaseStats({mech, dusk}), GenesDecoder::GetBaseStats({mech}));
}

TEST(GenesTest, CreaturesHavePartsAndCollections) {
    VexoBodyStructure body = SomeBody();
    const VexoData vexo = VexoData::FromGenes(GenesEncoder::Write(body), 7);
    EXPECT_EQ(vexo.characterClass, CharacterClass::plant);
    ASSERT_EQ(vexo.GetLooks().parts.size(), 6u);
    // Stage 1 adds 12 to the number in the id: the horn's value 10 becomes 22.
    EXPECT_EQ(vexo.GetLooks().parts[3].GetAbilityId(), "aquatic-horn-22");
    EXPECT_EQ(vexo.GetLooks().parts[3].level, 2);
    // The six parts have six different classes.
    EXPECT_EQ(vexo.GetPureness(), 1);
    EXPECT_THAT(vexo.GetCollections(), ElementsAre("Meo II", "Xmas", "Wavy"));
    EXPECT_THAT(vexo.GetCollectionTags(), ElementsAre("meo_2", "xmas", "Wavy"));

    // If a part isn't in the catalogue, the hidden gene is used.
    body[VexoPartType::horn].groups[0].value = 3;
    // Value 3 replaces just the first gene of the horn, so the next one, still 10 at stage 1,
    // gives the same id as before.
    EXPECT_EQ(VexoData::ParseGenes(GenesEncoder::Write(body)).parts[3].GetAbilityId(), "aquatic-horn-22");
    EXPECT_THAT(VexoData::FromGenes("nonsense").GetLooks().parts, IsEmpty());
}

TEST(GenesTest, ChosenPartsReplaceOwnParts) {
    const std::string born = GenesEncoder::Write(SomeBody());
    EXPECT_EQ(GenesEncoder::Encode(born, {}), born);

    VexoBodyStructure body = SomeBody();
    body[VexoPartType::tail].stage = 1;
    // The skin of the tail stays 4, since a chosen part replaces class, value and stage but not
    // the skin.
    body[VexoPartType::tail].groups.fill({CharacterClass::beast, 2});
    const std::string chosen = GenesEncoder::Write(body);
    // Both ids mean value 2 at stage 1: 2 + 12 = 14, or the stage written out at the end.
    for (const char* tail : {"beast-tail-14", "beast-tail-02-01"}) {
        // The last usable tail decides. The earlier "bug-tail-04" and the incomplete "tail" leave
        // no mark on the result.
        EXPECT_EQ(GenesEncoder::Encode(born, {"bug-tail-04", "tail", "cat-tail-02", tail}), chosen) << tail;
    }

    TeamMemberData member{.fighterId = "7", .genes512 = born};
    member.GenerateAppliedGenes({"beast-tail-14"});
    // Four of the six parts are returned. Three come from the creature's own genes and the tail
    // from the applied choice.
    EXPECT_THAT(member.GetSelectedParts(),
                ElementsAre("mech-mouth-04", "aquatic-horn-22", "reptile-back-06", "beast-tail-14"));
    EXPECT_EQ(GenesEncoder::Encode("0x1", {"beast-tail-02"}), "0x1") << "genes with unknown parts are kept";
}

TEST(GenesTest, PartsAreEncodedForTheSandbox) {
    PartData part{.characterClass = CharacterClass::bird, .partValue = 5, .type = "horn"};
    EXPECT_EQ(part.GetEncoded(), 131333);
    // The second level adds 12, as it does in the part ids; ears have the same code for both
    // levels.
    EXPECT_EQ(part.GetEncodedLV2(), 131345);
    part.type = "ears";
    EXPECT_EQ(part.GetEncodedLV2(), part.GetEncoded());
}

TEST(TeamsTest, IncompleteTeamsAreLeftOut) {
    const std::string member = R"({"fighter_id": "7"})";
    const std::string three = member + "," + member + "," + member;
    // The list holds a number, a team of three and a team of one; the number is skipped without
    // spoiling the rest.
    const auto teams =
        TeamsData::FromJson(Json::Parse(R"({"_items": [3, {"id": "1", "name": "Ada", "fighters": [)" + three +
                                        R"(]}, {"id": "2", "fighters": [)" + member + "]}]}"));
    // Team 2 was left out, so its numeric id is shown as "#2". Ids that aren't numbers are
    // returned as they are.
    for (const auto& [id, name] : {std::pair("1", "Ada"), {"2", "#2"}, {"bot-17", "bot-17"}, {"", ""}}) {
        EXPECT_EQ(teams->GetTeamName(id), name);
    }
    EXPECT_FALSE(TeamsData::FromJson(Json::Parse("{}")));
    EXPECT_TRUE(TeamsData::FromJson(Json::Parse(R"({"items": null})"))) << "null is an empty list";
}

TEST(TeamsTest, GearIsReadFromEitherKey) {
    for (const char* answer :
         {R"({"gear_type": "hp", "gear_priority": 2})", R"({"gearType": "hp", "gearPriority": 2})"}) {
        const auto member = JsonRecord::Read<TeamMemberData>(answer);
        EXPECT_EQ(member->gearType, "hp") << answer;
        EXPECT_EQ(member->gearPriority, 2) << answer;
    }
}

} // namespace
