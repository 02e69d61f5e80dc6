/*
 * Checks the triangles that SkeletonMesh makes from a posed Skeleton. Small skeletons written as
 * JSON in the tests pin down ranges, colours, corners and clipped areas, while the sample skeleton
 * is played through an AnimationState to check its size and the reuse of buffers. The last test
 * damages the sample's JSON and atlas at random, and expects either a logged rejection or a mesh
 * whose indices are valid. Data flows from text to SkeletonData to Skeleton, and Build must be
 * called after each change of pose before the mesh is read.
 */
#include "SkeletonFixture.h"

#include "engine/animation/AnimationState.h"
#include "engine/animation/SkeletonMesh.h"

#include <gtest/gtest.h>

#include <random>

namespace {

// Adds up half the cross product of two edges for each triangle. The absolute value makes the
// winding irrelevant, but triangles that overlap count twice, which lets a test add the areas of
// pictures lying on top of each other.
float Area(const SkeletonMesh& mesh) {
    float area = 0;
    for (std::size_t i = 0; i < mesh.GetMesh().indices.size(); i += 3) {
        const auto at = [&](std::size_t k) {
            return mesh.GetMesh().vertices[mesh.GetMesh().indices[i + k]].position;
        };
        area += std::abs(Cross(at(1) - at(0), at(2) - at(0))) / 2;
    }
    return area;
}

// Slots 1 and 2 share a page and a blend mode, so their two quads form one range of 12 indices.
// Slot 3 changes the page and adds 6, so the additive range of slot 4 begins at 18. Slot 5 would
// need a fourth range, but its alpha is 0 and it isn't drawn.
TEST(SkeletonMesh, SplitsRangesByPageAndBlendMode) {
    Skeleton skeleton;
    skeleton.SetData(BuildSkeleton(R"({"bones": [{"name": "r"}], "slots": [
        {"name": "1", "bone": "r", "attachment": "a", "color": "0c02ff80"}, {"name": "2", "bone": "r", "attachment": "a"},
        {"name": "3", "bone": "r", "attachment": "b"},
        {"name": "4", "bone": "r", "attachment": "b", "blendMode": "additive"},
        {"name": "5", "bone": "r", "attachment": "a", "color": "ffffff00"}],
        "skins": [{"name": "default", "attachments": {"1": {"a": {}}, "2": {"a": {}}, "3": {"b": {}},
                                                      "4": {"b": {}}, "5": {"a": {}}}}]})"));
    SkeletonMesh mesh;
    ASSERT_TRUE(mesh.Build(skeleton));
    ASSERT_EQ(mesh.GetRanges().size(), 3u);
    EXPECT_EQ(mesh.GetRanges()[0].indexCount, 12u);
    EXPECT_EQ(mesh.GetRanges()[1].page, 1);
    EXPECT_EQ(mesh.GetRanges()[2].blend, SkeletonBlend::Additive);
    EXPECT_EQ(mesh.GetRanges()[2].firstIndex, 18u);
    // The slot colour 0c02ff80 is read as hexadecimal RGBA: 0c is 12, 02 is 2, ff is 255 and 80 is
    // 128.
    EXPECT_EQ(mesh.GetMesh().vertices[0].color, Color32(12, 2, 255, 128));
    // The 10 x 10 picture is centred on its bone and y points up, so vertex 0 is the top left
    // corner and vertex 2 the bottom right one.
    EXPECT_EQ(mesh.GetMesh().vertices[0].position, (Vec2{-5, 5}));
    EXPECT_EQ(mesh.GetMesh().vertices[2].position, (Vec2{5, -5}));
    // Nothing has changed since the first Build, so the second one reports false.
    EXPECT_FALSE(mesh.Build(skeleton));
}

TEST(SkeletonMesh, ClipsPicturesToAnyOutline) {
    struct Case {
        const char* outline;
        int count;
        float area;
    };
    // The picture covers -5 to 5 on both axes, and each area is what the outline leaves of it. The
    // notch takes a triangle of 8 * 4 / 2 = 16 from a square of 64, leaving 48. The L-shape leaves
    // out x > 0, y > -1, which is 5 * 6 = 30 of the picture's 100.
    const Case cases[] = {
        {"-1,-2, 3,-2, 3,2, -1,2", 4, 16},             // inside
        {"-1,2, 3,2, 3,-2, -1,-2", 4, 16},             // clockwise
        {"0,0, 50,0, 50,50, 0,50", 4, 25},             // across a corner
        {"20,20, 30,20, 30,30", 3, 0},                 // beside it
        {"-4,-4, 4,-4, 4,4, 0,0, -4,4", 5, 48},        // a notch at the top
        {"-9,-9, 9,-9, 9,-1, 0,-1, 0,9, -9,9", 6, 70}, // L-shaped
        {"0,0, 0,0, 0,0", 3, 0},                       // empty
    };
    for (const Case& c : cases) {
        Skeleton skeleton;
        skeleton.SetData(BuildSkeleton(fmt::format(R"({{"bones": [{{"name": "r"}}], "slots": [
            {{"name": "cut", "bone": "r", "attachment": "c"}}, {{"name": "in", "bone": "r", "attachment": "a"}},
            {{"name": "after", "bone": "r", "attachment": "a"}}],
            "skins": [{{"name": "default", "attachments": {{"in": {{"a": {{}}}}, "after": {{"a": {{}}}},
                "cut": {{"c": {{"type": "clipping", "end": "in", "vertexCount": {}, "vertices": [{}]}}}}}}}}]}})",
                                                   c.count, c.outline)));
        SkeletonMesh mesh;
        mesh.Build(skeleton);
        // Clipping ends with the slot "in", so the picture of "after" is drawn whole and adds 10 *
        // 10 = 100.
        EXPECT_NEAR(Area(mesh), c.area + 100, 1e-3f) << c.outline;
        for (const Vertex& vertex : mesh.GetMesh().vertices) {
            // Vertices that clipping creates must lie on the same linear mapping as the original
            // corners, otherwise the picture would be distorted along the cut.
            EXPECT_NEAR(vertex.uv.x, (vertex.position.x + 5) / 100, 1e-5f);
            EXPECT_NEAR(vertex.uv.y, (5 - vertex.position.y) / 100, 1e-5f);
        }
    }
}

TEST(SkeletonMesh, FollowsBonesWithoutAllocating) {
    Skeleton skeleton;
    skeleton.SetData(SampleSkeleton(0.0025f));
    AnimationState state(skeleton);
    SkeletonMesh mesh;
    state.Play(0, "action/idle/normal", true);
    state.Play(1, "attack/tap", true);
    const auto play = [&] {
        float highest = 0;
        for (int i = 0; i < 120; ++i) {
            state.Update(1 / 60.f);
            mesh.Build(skeleton);
            for (const Vertex& vertex : mesh.GetMesh().vertices)
                highest = std::max(highest, vertex.position.y);
        }
        return highest;
    };
    // The first 120 frames, two seconds, let the vectors grow as far as these animations need.
    const float highest = play();
    EXPECT_GT(highest, 0.4f);
    EXPECT_LT(highest, 0.6f);
    // Equal addresses after two more seconds show that neither vector had to move to a larger
    // block.
    const void* vertices = mesh.GetMesh().vertices.data();
    const void* indices = mesh.GetMesh().indices.data();
    play();
    EXPECT_EQ(mesh.GetMesh().vertices.data(), vertices);
    EXPECT_EQ(mesh.GetMesh().indices.data(), indices);
}

/// Replaces a random value inside `value` with another one, mostly of the same kind. Sometimes it is of any
/// kind, and may replace a whole branch.
void Spoil(Json& value, std::mt19937& random) {
    static const std::vector<Json> numbers = {-1, 0, 1, 2, 7, 0.5, 3e5, -1e6, 99999, 1e300, 1e-30};
    static const std::vector<Json> texts = {"",      "root", "body",     "tail-2",
                                            "pupil", "mesh", "clipping", "ffffffff"};
    static const std::vector<Json> others = {nullptr, true, "x", -1, Json::List(), Json::Object()};
    // The chance is drawn again at each level, so a whole branch can be replaced near the root as
    // well as near a leaf.
    const bool anything = random() % 32 == 0;
    if (!anything && value.IsObject() && value.Count() > 0) {
        const std::string key = value.Members()[random() % value.Count()].first;
        Spoil(value.Edit(key), random);
    } else if (!anything && value.IsList() && value.Count() > 0) {
        Spoil(value.EditItems()[random() % value.Count()], random);
    } else {
        // Values that aren't text, such as booleans and empty containers, get a number here.
        const auto& wrong = anything ? others : value.IsText() ? texts : numbers;
        value = wrong[random() % wrong.size()];
    }
}

TEST(SkeletonMesh, DrawsOrRejectsCorruptedFiles) {
    const Json whole = Json::Parse(ReadAsset("skeletons/sample.json"));
    const std::string atlas = ReadAsset("skeletons/sample.atlas");
    int drawn = 0;
    for (unsigned seed = 0; seed < 1500; ++seed) {
        SCOPED_TRACE(seed);
        // The generator is seeded per round, so the seed printed by SCOPED_TRACE is enough to
        // repeat a failing case.
        std::mt19937 random(seed);
        const Log::Capture logged;
        Json json = whole;
        for (int i = 0; i < 3; ++i) Spoil(json, random);
        std::string pictures = atlas;
        // Replaces one character of the atlas with a digit, separator, line break, sign or letter,
        // which can break its numbers, names or line structure.
        pictures[random() % pictures.size()] = "0 9,:\n-x"[random() % 8];
        const auto data = BuildSkeleton(json.ToText(), SkeletonAtlas(pictures));
        if (!data) {
            // Spoil may replace the root itself with null, and that case is accepted without a
            // logged reason.
            EXPECT_TRUE(json.IsNull() || logged.Text() != "") << "the reason is logged";
            continue;
        }
        ++drawn;
        Skeleton skeleton;
        skeleton.SetData(data);
        AnimationState state(skeleton);
        SkeletonMesh mesh;
        for (const SkeletonAnimation& animation : data->animations) {
            state.Play(0, animation.name, true);
            for (int i = 0; i < 4; ++i) {
                state.Update(0.3f);
                mesh.Build(skeleton);
            }
        }
        for (const std::uint32_t index : mesh.GetMesh().indices)
            ASSERT_LT(index, mesh.GetMesh().vertices.size());
    }
    // More than a tenth of the files must be drawn and more than a tenth rejected, so that the
    // test keeps exercising both outcomes.
    EXPECT_GT(drawn, 150);
    EXPECT_LT(drawn, 1350);
}

} // namespace
