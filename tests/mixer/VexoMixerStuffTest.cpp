/*
 * Loads two small JSON documents, one with body samples and one with animations, mixes skeletons
 * from them and checks the animations, skins and draw order that come out. A test calls Load first
 * and then GenerateAssetLite with pairs of slot and sample name. The key times differ between the
 * source animations, so the duration of a mixed bone tells which of them it was taken from.
 */
#include "mixer/VexoMixerStuff.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The wings map two animation names to their own "flutter". The egg has no keyAnimations, so it
// depends on the default keys of the header.
constexpr const char* Samples = R"({"version": 1, "items": {
    "egg": {"bones": [{"name": "root"}, {"name": "body", "parent": "root"}],
            "slots": [{"name": "shadow", "bone": "root"}, {"name": "body-air", "bone": "root", "attachment": "body-air"},
                      {"name": "body", "bone": "body"}, {"name": "back", "bone": "body"}, {"name": "body-hip", "bone": "root"}],
            "skins": [{"name": "default", "attachments": {"body-air": {"star_00": {"path": "star"}}}}]},
    "wings": {"bones": [{"name": "back", "parent": "body"}], "slots": [{"name": "back", "bone": "back"}],
              "keyAnimations": {"action/idle/normal": "flutter", "fly": "flutter"}}},
    "accessoryAnims": {"body-air": {"star": {"attachment": [{"time": 3}]}}}})";
// The header covers three cases: a default key, no default key, and the default key "none", whose
// animation is null. Keys of "rest" are at time 1 and those of "flutter" at time 2.
constexpr const char* Animations = R"({"version": 1, "items": {
    "header": [{"name": "action/idle/normal", "defaultKey": "rest"}, {"name": "fly"},
               {"name": "hop", "defaultKey": "rest"}, {"name": "stand", "defaultKey": "none"}],
    "animations": {
        "none": null,
        "rest": {"bones": {"body": {"rotate": [{"time": 1}]}, "back": {"rotate": [{"time": 1}]}},
                 "drawOrder": [{"time": 0.5, "offsets": [{"slot": "back", "offset": 9}, {"slot": "body", "offset": 1}]}]},
        "flutter": {"bones": {"body": {"rotate": [{"time": 2}]}, "back": {"rotate": [{"time": 2}]}}}}}})";

/// The duration of an animation for each bone.
std::map<std::string, float> Lengths(const SampleSkeletonData& mixed, const std::string& animation) {
    std::map<std::string, float> lengths;
    for (const auto& [bone, keys] : mixed.animations.At(animation)->bones)
        lengths[bone] = keys->rotate.Duration();
    return lengths;
}

TEST(VexoMixerStuffTest, SamplesCanHaveTheirOwnAnimations) {
    VexoMixerStuff stuff;
    ASSERT_TRUE(stuff.Load(Samples, Animations));
    const SampleSkeletonData winged = stuff.GenerateAssetLite({{"body", "egg"}, {"back", "wings"}}, 0, 0);
    using Map = std::map<std::string, float>;
    EXPECT_EQ(Lengths(winged, "action/idle/normal"), (Map{{"body", 1}, {"back", 2}}));
    // "fly" has no default key, so the egg adds nothing, and the body keys of "flutter" don't come
    // in through the wings.
    EXPECT_EQ(Lengths(winged, "fly"), (Map{{"back", 2}}));
    EXPECT_EQ(Lengths(winged, "hop"), (Map{{"body", 1}, {"back", 1}}));
    const auto& order = winged.animations.At("hop")->drawOrder;
    ASSERT_EQ(order.size(), 1u);
    ASSERT_EQ(order[0].offsets.size(), 1u) << "only slots behind the body";
    // 1 is the offset that "rest" gives the slot "body"; the 9 belongs to "back".
    EXPECT_EQ(order[0].offsets[0].offset, 1);

    const SampleSkeletonData plain = stuff.GenerateAssetLite({{"body", "egg"}, {"back", ""}}, 0, 0);
    // Without wings the skeleton has no bone "back", so the keys that "rest" has for it are
    // dropped.
    EXPECT_EQ(Lengths(plain, "hop"), (Map{{"body", 1}}));
    EXPECT_FALSE(plain.animations.Contains("fly"));
    // Unlike "fly", which is absent here, "stand" exists but moves no bones, because its default
    // key leads to null.
    EXPECT_EQ(Lengths(plain, "stand"), Map());
    EXPECT_THROW(stuff.GenerateAssetLite({{"body", "egg"}, {"back", "sail"}}, 0, 0), std::invalid_argument);
}

TEST(VexoMixerStuffTest, AccessoriesFillTheirSlots) {
    VexoMixerStuff stuff;
    ASSERT_TRUE(stuff.Load(Samples, Animations));
    const SampleSkeletonData mixed = stuff.GenerateAssetLite({{"body", "egg"}, {"body-air", "star"}}, 0, 0);
    // The sample's skin lists the image as "star_00"; the mixed skin has it under the attachment
    // name of the slot.
    EXPECT_EQ(mixed.skins[0].attachments.At("body-air")->At("body-air").path, "star");
    EXPECT_TRUE(mixed.animations.At("action/idle/normal")->slots.Contains("body-air"));
    EXPECT_FALSE(mixed.animations.At("hop")->slots.Contains("body-air"));
}

TEST(VexoMixerStuffTest, RejectsOtherVersions) {
    VexoMixerStuff stuff;
    EXPECT_FALSE(stuff.Load(R"({"version": 2, "items": {}})", Animations));
    EXPECT_FALSE(stuff.Load(Samples, R"({"version": 2, "items": {}})"));
}

} // namespace
