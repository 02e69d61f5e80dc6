/*
 * Joins small skeletons written as JSON and checks the one skeleton that the mixer makes of them.
 * In the body, bones such as @tail mark where parts attach, and the bones of a part name them as
 * parents. Mixing has to keep the body's slot order, put parents before children, renumber the
 * bones in mesh vertices and write palette numbers into slot colours. With fills the parts for the
 * first tests, and the last one fills its own.
 */
#include "mixer/SplatSkeletonMixer.h"

#include "engine/animation/SkeletonReader.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

template <class Entry>
std::vector<std::string> Names(const std::vector<Entry>& entries) {
    std::vector<std::string> names;
    for (const Entry& entry : entries) names.push_back(entry.name);
    return names;
}

class SplatSkeletonMixerTest : public testing::Test {
protected:
    /// A creature with this test's body and these samples as its horn and tail.
    SplatSkeletonMixer::Parts With(const SampleSkeletonData* horn, const SampleSkeletonData* tail) const {
        // Place 0 is the body, 4 the horn and 5 the tail, and the others stay unset. The two
        // numbers reach the slot colour as red and green: 12 and 2 become 12/255 and 2/255.
        // Samples are passed by pointer, so they must outlive the parts, and null means that the
        // part is missing.
        SplatSkeletonMixer::Parts parts;
        parts[0] = {&body, 12, 0};
        parts[4] = {horn, 12, 2};
        parts[5] = {tail, 12, 0};
        return parts;
    }

    /// The lists are in the mixer's order: the first entry, then all others in reverse.
    const SampleSkeletonData body = *SkeletonReader::Read(R"({
    "bones": [{"name": "root"}, {"name": "@tail", "parent": "body"}, {"name": "@horn", "parent": "body"},
              {"name": "body", "parent": "root"}],
    "slots": [{"name": "shadow", "bone": "root", "color": "FFFFFF80"}, {"name": "body-air", "bone": "body"},
              {"name": "horn", "bone": "@horn"}, {"name": "body", "bone": "body"}, {"name": "tail", "bone": "@tail"},
              {"name": "body-ground", "bone": "root"}],
    "skins": [{"name": "default", "attachments": {"body": {"body": {"path": "egg"}}, "tail": {"tail": {"path": "no"}}}}]
    })");
    // Each vertex of the tail is a count of bones, followed by number, x, y and weight for each
    // bone. The second one starts at 2, 2, 7, 8, 0.5 and hangs half on bone 2, tail-tip, and half
    // on bone 0, tail.
    const SampleSkeletonData bug = *SkeletonReader::Read(R"({
    "bones": [{"name": "tail", "parent": "@tail"}, {"name": "horn", "parent": "@horn"},
              {"name": "tail-tip", "parent": "tail"}],
    "slots": [{"name": "tail", "bone": "tail-tip"}, {"name": "horn", "bone": "horn"}],
    "skins": [{"name": "default", "attachments": {
        "horn": {"horn": {"path": "feeler"}},
        "tail": {"tail": {"type": "mesh", "uvs": [0, 0, 1, 0, 1, 1], "triangles": [0, 1, 2],
                          "vertices": [1, 0, 5, 6, 1, 2, 2, 7, 8, 0.5, 0, 9, 1, 0.5, 1, 2, 3, 4, 1]}}}}]})");
};

TEST_F(SplatSkeletonMixerTest, TakesEachEntryFromThePartThatOwnsIt) {
    const SampleSkeletonData mixed = SplatSkeletonMixer::Mix(With(&bug, &bug), {});
    EXPECT_THAT(Names(mixed.slots), ElementsAre("shadow", "body-ground", "tail", "body", "horn", "body-air"));
    // The body puts this slot on @tail, but the part that fills the slot decides its bone.
    EXPECT_EQ(mixed.slots[2].bone, "tail-tip");
    EXPECT_THAT(Names(mixed.bones),
                ElementsAre("root", "body", "@horn", "@tail", "tail", "tail-tip", "horn"));
    const auto& shown = mixed.skins[0].attachments;
    EXPECT_EQ(shown.At("horn")->At("horn").path, "feeler");
    EXPECT_EQ(shown.At("body")->At("body").path, "egg");
    EXPECT_FALSE(shown.Contains("shadow"));
    // In the mixed list tail has moved from 0 to 4 and tail-tip from 2 to 5. Counts, positions and
    // weights must stay, even where they look like bone numbers.
    EXPECT_THAT(shown.At("tail")->At("tail").vertices,
                ElementsAre(1, 4, 5, 6, 1, 2, 5, 7, 8, 0.5, 4, 9, 1, 0.5, 1, 5, 3, 4, 1))
        << "the vertices refer to the same bones by their new numbers";
}

TEST_F(SplatSkeletonMixerTest, MissingPartsLeaveAnEmptySlot) {
    const SampleSkeletonData mixed = SplatSkeletonMixer::Mix(With(nullptr, &bug), {});
    EXPECT_THAT(Names(mixed.slots), ElementsAre("shadow", "body-ground", "tail", "body", "horn", "body-air"));
    EXPECT_EQ(mixed.slots[4].bone, "@horn");
    EXPECT_FALSE(mixed.skins[0].attachments.Contains("horn"));
    // The bug is still the tail, but its bone horn is left out: a sample gives only the bones that
    // belong to its part.
    EXPECT_THAT(Names(mixed.bones), ElementsAre("root", "body", "@horn", "@tail", "tail", "tail-tip"));
}

TEST_F(SplatSkeletonMixerTest, SlotColoursSelectPaletteColours) {
    const SampleSkeletonData mixed = SplatSkeletonMixer::Mix(With(&bug, &bug), {});
    // The shadow's alpha of hexadecimal 80 is 128, and it survives while red, green and blue are
    // replaced.
    EXPECT_EQ(mixed.slots[0].color, (Color{12 / 255.f, 0, 1, 128 / 255.f}))
        << "the slot keeps its transparency";
    EXPECT_EQ(mixed.slots[4].color, (Color{12 / 255.f, 2 / 255.f, 1, 1}));
}

TEST_F(SplatSkeletonMixerTest, SortingRulesChangeTheOrder) {
    // The names listed for body must come before it. body-air moves from the end to just before
    // body, while shadow is already early enough and stays.
    const auto mixed = SplatSkeletonMixer::Mix(With(&bug, &bug), {{"body", {"body-air", "shadow"}}});
    EXPECT_THAT(Names(mixed.slots), ElementsAre("shadow", "body-ground", "tail", "body-air", "body", "horn"));
}

TEST_F(SplatSkeletonMixerTest, BonesComeAfterTheirParents) {
    SampleSkeletonData late = bug;
    // The worst order, with each child before its parent.
    late.bones = {{.name = "tail", .parent = "@tail"}, {.name = "@tail", .parent = "root"}, {.name = "root"}};
    SplatSkeletonMixer::Parts parts;
    parts[0].sample = &late;
    EXPECT_THAT(Names(SplatSkeletonMixer::Mix(parts, {}).bones), ElementsAre("root", "@tail", "tail"));
    // A missing horn is accepted, but without a body there is nothing to attach parts to.
    parts[0].sample = nullptr;
    EXPECT_THROW(SplatSkeletonMixer::Mix(parts, {}), std::invalid_argument);
}

} // namespace
