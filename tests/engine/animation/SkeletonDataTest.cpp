/*
 * Checks how atlas and skeleton texts become data, and what happens to those with mistakes.
 * SkeletonReader parses the text, replaces or drops invalid values and logs where they are.
 * BuildSkeleton gives the finished data, in which names are resolved and lengths scaled. A broken
 * bone, slot or animation makes it give no skeleton at all, while a broken attachment is left out
 * alone. Atlas pictures and timelines have tests of their own, with positions worked out by hand.
 */
#include "SkeletonFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

void ExpectNear(Vec2 is, Vec2 wanted) {
    EXPECT_NEAR(is.x, wanted.x, 1e-4f);
    EXPECT_NEAR(is.y, wanted.y, 1e-4f);
}

TEST(SkeletonAtlas, FindsTrimmedAndRotatedPictures) {
    // The two pages use different line ends, and both must be read alike. A page is named without
    // its ending.
    const SkeletonAtlas atlas(
        "first.png\r\nsize: 64, 64\r\nlone\r\nat: 0, 0\r\nsize: 64, 64\r\n\r\n"
        "second.png\nsize: 200, 100\n"
        "horn\nat: 10, 20\nsize: 30, 50\nrotated: true\noriginal: 40, 60\noffset: 4, 8\n");
    EXPECT_THAT(atlas.Pages(), ElementsAre("first", "second"));
    const SkeletonAtlas::Region* horn = atlas.Find("horn");
    ASSERT_TRUE(horn);
    EXPECT_EQ(horn->page, 1);
    // The picture is stored rotated clockwise by 90 degrees, so its upper left corner is at the upper right.
    ExpectNear(atlas.ToPage(*horn, horn->GetPartOfOriginal().Min()), {60 / 200.f, 20 / 100.f});
    // Turned by 90 degrees, the 30 by 50 picture covers 50 by 30 pixels of the page: x from 10 to
    // 60 and y from 20 to 50. Its lower right corner is therefore at (10, 50), divided by the
    // page's size of 200 by 100.
    ExpectNear(atlas.ToPage(*horn, horn->GetPartOfOriginal().Max()), {10 / 200.f, 50 / 100.f});
    ASSERT_TRUE(atlas.Find("lone"));
    // This picture fills its page, so a point has the same position in both.
    ExpectNear(atlas.ToPage(*atlas.Find("lone"), {0.25f, 0.5f}), {0.25f, 0.5f});
}

TEST(SkeletonAtlas, SkipsPicturesWithoutAValidRectangle) {
    const Log::Capture logged;
    // "early" comes before any page, "outside" ends at 5 + 6 = 11 on a page of 10, "odd" has one
    // coordinate, and "empty" has no size. "good" ends exactly at the edge, at 10, which is
    // allowed.
    const SkeletonAtlas atlas("early\nat: 0, 0\nsize: 1, 1\np.png\nsize: 10, 10\n"
                              "outside\nat: 5, 5\nsize: 6, 5\n"
                              "odd\nat: 1\nsize: 2, 2\n"
                              "empty\nat: 1, 1\n"
                              "good\nat: 5, 5\nsize: 5, 5\n");
    for (const char* name : {"early", "outside", "odd", "empty"}) {
        EXPECT_FALSE(atlas.Find(name)) << name;
        EXPECT_TRUE(logged.Contains(name)) << name;
    }
    EXPECT_TRUE(atlas.Find("good"));
}

TEST(SkeletonData, ScalesLengthsButNotFactors) {
    const auto data = BuildSkeleton(R"({
        "bones": [{"name": "root"}, {"name": "b", "parent": "root", "x": 100, "rotation": 90.5, "scaleY": -1}],
        "slots": [{"name": "s", "bone": "b", "color": "0C02FF80", "attachment": "a", "blendMode": "ADDITIVE"}],
        "skins": [{"name": "default", "attachments": {"s": {"a": {"rotation": 90, "width": 20, "height": 40}}}}],
        "events": {"hit": {}},
        "animations": {
            "move": {"bones": {"b": {"translate": [{"x": 50}, {"time": 2, "x": 100}],
                                     "scale": [{"x": 2}]}}},
            "tell": {"events": [{"time": 1.5, "name": "hit"}]}}})",
                                    SmallAtlas(), 0.002f);
    ASSERT_TRUE(data);
    // 100 * 0.002. The rotation and the scale factor below must not be multiplied.
    EXPECT_FLOAT_EQ(data->bones[1].setup.x, 0.2f);
    EXPECT_EQ(data->bones[1].setup.rotation, 90.5f);
    EXPECT_EQ(data->bones[1].setup.scaleY, -1);
    // Two hexadecimal digits for each channel: 0C is 12, 02 is 2, FF is 255 and 80 is 128.
    EXPECT_EQ(data->slots[0].setup.color, (Color{12 / 255.f, 2 / 255.f, 1, 128 / 255.f}));
    EXPECT_EQ(data->slots[0].blend, SkeletonBlend::Additive);
    const SkeletonAttachment* a = data->FindSkin("default")->Find(0, data->slots[0].setup.attachment);
    ASSERT_TRUE(a);
    // The picture is 20 by 40, so its upper left corner is at (-10, 20). The rotation moves it to
    // (-20, -10), and the scale of 0.002 gives (-0.04, -0.02).
    ExpectNear(a->influences[0].point, {-0.04f, -0.02f}); // the upper left corner, rotated by 90 degrees
    // The last key of any kind sets the duration, so an animation that has nothing but events gets
    // one too.
    EXPECT_EQ(data->FindAnimation("move")->duration, 2);
    EXPECT_EQ(data->FindAnimation("tell")->duration, 1.5f);
}

TEST(SkeletonData, RejectsInvalidSkeletons) {
    struct Case {
        const char* json;
        const char* reason;
    };
    // Each text is paired with a part of the message it must cause. In the fourth, the two bones
    // name each other as parent, and the search already fails at the first one, since its parent
    // hasn't been read yet.
    const Case cases[] = {
        {"{", "can't be read"},
        {"[]", "is not SampleSkeletonData"},
        {"{}", "no bones"},
        {R"({"bones": [{"name": "a", "parent": "b"}, {"name": "b", "parent": "a"}]})",
         "Parent bone not found: b"},
        {R"({"bones": [{"name": "a", "x": 1e30}]})", "out of range"},
        {R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "b"}]})", "Slot bone not found: b"},
        {R"({"bones": [{"name": "a"}], "ik": [{"bones": ["b"], "target": "a"}]})", "IK bone not found: b"},
        {R"({"bones": [{"name": "a"}], "ik": [{"bones": ["a", "a"], "target": "a"}]})",
         "a parent and its child"},
        {R"({"bones": [{"name": "a"}], "animations": {"x": {"bones": {"b": {}}}}})", "Bone not found: b"},
        {R"({"bones": [{"name": "a"}], "animations": {"x": {"events": [{"name": "e"}]}}})",
         "Event not found: e"},
        {R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "a"}], "animations": {"x": {"drawOrder":
            [{"time": 0, "offsets": [{"slot": "s", "offset": 1}]}]}}})",
         "out of the draw order"},
    };
    for (const Case& c : cases) {
        // A new capture for each case keeps a message from one case from satisfying the next.
        const Log::Capture logged;
        EXPECT_FALSE(BuildSkeleton(c.json)) << c.json;
        EXPECT_TRUE(logged.Contains(c.reason)) << c.json << "\n" << logged.Text();
    }
}

TEST(SkeletonReader, ReportsWhereAFileIsInvalid) {
    const Log::Capture logged;
    const auto sample = SkeletonReader::Read(R"({
        "bones": [{"name": "a", "x": "left", "transform": "sideways"}],
        "slots": [{"name": "s", "bone": "a", "color": "ffffff"}],
        "animations": {"move": {"bones": {"a": {"translate": [{"time": 1}, {"time": 0.5}, {"time": 2}]},
                                          "b": {"translate": [{"time": 1, "x": 1e30}]}}}}})");
    ASSERT_TRUE(sample);
    // A value of the wrong type is logged and its default is used; the rest of the bone is kept.
    EXPECT_EQ(sample->bones[0].x, 0);
    EXPECT_EQ(sample->slots[0].color, Color());
    const auto& bones = (*sample->animations.Find("move"))->bones;
    // The key at 2 is dropped too, although it is later than the first. Reading this timeline ends
    // at the first key that is out of order.
    EXPECT_EQ((*bones.Find("a"))->translate.Keys().size(), 1u) << "the second is earlier than the first";
    EXPECT_TRUE((*bones.Find("b"))->translate.IsEmpty());
    for (const char* place : {"bones[0].x", "bones[0].transform", "slots[0].color", "animations.move.bones.a",
                              "animations.move.bones.b"}) {
        EXPECT_TRUE(logged.Contains(place)) << place << "\n" << logged.Text();
    }
}

TEST(SkeletonData, SkipsOnlyInvalidAttachments) {
    // Each attachment has one mistake, such as a triangle with point 3 when the points are 0 to 2,
    // two corners instead of three, or too few vertices. Of the two meshes with weights, one names
    // bone 7 in a skeleton with one bone, and the other announces two bones for its last point but
    // has values for one.
    const char* const bad[] = {
        R"({"path": "missing"})",
        R"({"x": 1e30})",
        R"({"width": 1e30})",
        R"({"type": "mesh", "uvs": [0,0, 1,0, 1,1], "triangles": [0,1,3], "vertices": [0,0, 1,0, 1,1]})",
        R"({"type": "mesh", "uvs": [0,0, 1,0, 1,1], "triangles": [0,1], "vertices": [0,0, 1,0, 1,1]})",
        R"({"type": "mesh", "uvs": [0,0, 1,0, 1,1], "triangles": [0,1,2], "vertices": [0,0, 1,0]})",
        R"({"type": "mesh", "uvs": [0,0, 1,0, 1,1], "triangles": [0,1,2],
            "vertices": [1, 0,0,0,1, 1, 0,0,0,1, 1, 7,0,0,1]})",
        R"({"type": "mesh", "uvs": [0,0, 1,0, 1,1], "triangles": [0,1,2],
            "vertices": [1, 0,0,0,1, 1, 0,0,0,1, 2, 0,0,0,1]})",
        R"({"type": "clipping", "vertexCount": 3, "vertices": [0,0, 1,0, 1,1], "end": "nowhere"})",
        R"({"type": "clipping", "vertexCount": 1000000000, "vertices": []})",
    };
    for (const char* attachment : bad) {
        const Log::Capture logged;
        // The doubled braces are literal ones for fmt, and the single pair takes the attachment.
        // "b" is valid and must be kept, which shows that one mistake doesn't cost the whole skin.
        const auto data = BuildSkeleton(fmt::format(R"({{
            "bones": [{{"name": "root"}}], "slots": [{{"name": "s", "bone": "root"}}],
            "skins": [{{"name": "default", "attachments": {{"s": {{"a": {}, "b": {{}}}}}}}}]}})",
                                                    attachment));
        ASSERT_TRUE(data) << attachment;
        const SlotData& slot = data->slots[0];
        EXPECT_FALSE(data->skins[0].Find(0, slot.FindAttachment("a"))) << attachment;
        EXPECT_TRUE(data->skins[0].Find(0, slot.FindAttachment("b"))) << attachment;
        EXPECT_TRUE(logged.Contains("the attachment a of s")) << attachment;
    }
}

TEST(SkeletonData, MovesSlotsInTheDrawOrder) {
    const auto data = BuildSkeleton(R"({"bones": [{"name": "r"}], "slots": [
        {"name": "a", "bone": "r"}, {"name": "b", "bone": "r"}, {"name": "c", "bone": "r"}, {"name": "d", "bone": "r"}],
        "animations": {"x": {"drawOrder": [
            {"time": 0, "offsets": [{"slot": "c", "offset": -2}]},
            {"time": 1, "offsets": [{"slot": "b", "offset": 1}, {"slot": "a", "offset": 2}]},
            {"time": 2}]}}})");
    ASSERT_TRUE(data);
    const auto& keys = data->animations[0].drawOrder;
    // The numbers are slot indices, from 0 for a to 3 for d. c moves from 2 to 0, and the others
    // keep their order behind it.
    EXPECT_THAT(keys[0].drawOrder, ElementsAre(2, 0, 1, 3));
    // Offsets count from the original order, not from the previous key. a goes to 0 + 2 = 2 and b
    // to 1 + 1 = 2 as well, so b ends up at 3. c and d fill the places that are left.
    EXPECT_THAT(keys[1].drawOrder, ElementsAre(2, 3, 0, 1)) << "b's place is taken, so it goes in front";
    // A key without offsets restores the original order.
    EXPECT_THAT(keys[2].drawOrder, ElementsAre(0, 1, 2, 3));
}

TEST(Timeline, InterpolatesAlongItsCurves) {
    const auto sample =
        SkeletonReader::Read(R"({"bones": [{"name": "r"}], "animations": {"x": {"bones": {"r": {
        "translate": [{"time": 1, "x": 10}, {"time": 2, "x": 20, "curve": "stepped"},
                      {"time": 3, "x": 0, "curve": "0.25"}, {"time": 4, "x": 1}],
        "rotate": [{"angle": 170}, {"time": 1, "angle": -170}]}}}}})");
    ASSERT_TRUE(sample);
    const auto& bone = **(*sample->animations.Find("x"))->bones.Find("r");
    Vec2 value = {-1, -1};
    // Before the first key there is nothing to read, and the caller learns this from the result.
    EXPECT_FALSE(bone.translate.Read(0.9f, value));
    const auto at = [&](float time) {
        bone.translate.Read(time, value);
        return value.x;
    };
    // Half way from 10 to 20. The stepped key below holds 20 until the next key at 3, and after
    // the last key its value stays.
    EXPECT_FLOAT_EQ(at(1.5f), 15);
    EXPECT_FLOAT_EQ(at(2.99f), 20);
    EXPECT_FLOAT_EQ(at(9), 1);
    // With the control points (0.25, 0) and (1, 1): x(t) = 0.75 t (1-t)^2 + 3 t^2 (1-t) + t^3, y(t) = 3 t^2
    // (1-t) + t^3.
    EXPECT_NEAR(at(3 + 0.59375f), 0.5f, 1e-3f);

    float angle = 0;
    bone.rotate.Read(0.5f, angle);
    // From 170 to -170 it is 20 degrees by way of 180, and half of that gives 180. A plain average
    // of the two keys would be 0.
    EXPECT_FLOAT_EQ(angle, 180) << "it turns the shorter way";
}

} // namespace
