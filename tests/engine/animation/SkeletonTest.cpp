/*
 * Checks where Skeleton places its bones and which attachments it shows. Two tests format small
 * skeletons as JSON and compare world transforms with values worked out by hand, for inherited
 * transforms and for two-bone IK. The third one uses the sample skeleton to follow skins,
 * attachments set by code and flipping through repeated calls of ApplyPose. Positions are compared
 * with a tolerance of 0.001, because they come from chained float transforms.
 */
#include "SkeletonFixture.h"

#include "engine/animation/Skeleton.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(Vec2 is, Vec2 wanted, const std::string& what = "") {
    EXPECT_NEAR(is.x, wanted.x, 1e-3f) << what;
    EXPECT_NEAR(is.y, wanted.y, 1e-3f) << what;
}

TEST(Skeleton, BonesInheritWhatTheirTransformSays) {
    // The parent is rotated by 90 degrees and twice as long as wide; the child is rotated by
    // another 90 degrees.
    struct Case {
        // With "normal", the child's x axis follows the parent's y axis to (-1, 0), and its y axis
        // runs against the parent's x axis of length 2, giving (0, -2). A parentScaleY of -1
        // mirrors the parent: "noScale" keeps that and turns the child's x axis to (1, 0), while
        // "noScaleOrReflection" drops it.
        const char* transform;
        float parentScaleY;
        Vec2 right; // directions of the child's own x and y axes
        Vec2 up;
    };
    const Case cases[] = {
        {"normal", 1, {-1, 0}, {0, -2}},
        {"onlyTranslation", 1, {0, 1}, {-1, 0}},
        {"noScale", 1, {-1, 0}, {0, -1}},
        {"noScale", -1, {1, 0}, {0, -1}},
        {"noScaleOrReflection", -1, {-1, 0}, {0, -1}},
        {"noRotationOrReflection", 1, {0, 2}, {-1, 0}},
        {"noRotationOrReflection", -1, {0, 2}, {-1, 0}},
    };
    for (const Case& c : cases) {
        Skeleton skeleton;
        skeleton.SetData(BuildSkeleton(fmt::format(R"({{"bones": [
            {{"name": "p", "x": 5, "rotation": 90, "scaleX": 2, "scaleY": {}}},
            {{"name": "c", "parent": "p", "x": 10, "rotation": 90, "transform": "{}"}}]}})",
                                                   c.parentScaleY, c.transform)));
        const Affine child = skeleton.GetBone(1);
        // The mode affects the child's axes but not its place. The parent sits at (5, 0) with its
        // x axis pointing up at length 2, so x = 10 lands at (5, 20) in each case.
        ExpectNear({child.tx, child.ty}, {5, 20}, c.transform);
        ExpectNear({child.a, child.b}, c.right, c.transform);
        ExpectNear({child.c, child.d}, c.up, c.transform);
    }
}

// A bone extends along its own x axis, so its tip is (length, 0) in its space. The bone must
// exist, since its number is used as an index unchecked.
Vec2 TipOf(const Skeleton& skeleton, const char* bone) {
    const int number = skeleton.GetData()->FindBone(bone);
    return skeleton.GetBone(number) * Vec2{skeleton.GetData()->bones[number].length, 0};
}

TEST(Skeleton, IkReachesItsTarget) {
    const auto make = [](Vec2 target, bool bendPositive, float rootScaleX, float mix = 1) {
        Skeleton skeleton;
        skeleton.SetData(BuildSkeleton(fmt::format(R"({{"bones": [
            {{"name": "root", "x": 3, "y": 4, "rotation": 30, "scaleX": {}}},
            {{"name": "target", "x": {}, "y": {}}},
            {{"name": "upper", "parent": "root", "x": 2, "rotation": 20, "length": 10}},
            {{"name": "lower", "parent": "upper", "x": 10, "rotation": 10, "length": 6}},
            {{"name": "hand", "parent": "lower", "x": 6}}],
            "ik": [{{"name": "arm", "bones": ["upper", "lower"], "target": "target", "bendPositive": {}, "mix": {}}}]}})",
                                                   rootScaleX, target.x, target.y, bendPositive, mix)));
        return skeleton;
    };
    for (const float mirror : {1.f, -1.f}) {
        for (const bool bend : {true, false}) {
            // The target is about 7.7 from the shoulder, or 11.2 when mirrored. Both lie between
            // 10 - 6 = 4 and 10 + 6 = 16, so the arm can reach it exactly.
            const Vec2 target = {8, 12};
            const Skeleton skeleton = make(target, bend, mirror);
            ExpectNear(TipOf(skeleton, "lower"), target);
            // The hand sits at x = 6, the length of "lower", so its origin coincides with the tip.
            ExpectNear(*skeleton.FindPosition("hand"), target, "bones below the arm move along");
            const Vec2 joint = *skeleton.FindPosition("upper"), elbow = *skeleton.FindPosition("lower");
            // A positive cross product means that the arm turns counterclockwise at the elbow. A
            // mirrored root reverses the sense of bendPositive.
            EXPECT_EQ(Cross(elbow - joint, target - elbow) > 0, bend == (mirror > 0));
        }
    }
    const Skeleton far = make({1000, 4}, true, 1);
    const Vec2 arm = TipOf(far, "lower") - *far.FindPosition("upper");
    EXPECT_NEAR(arm.Length(), 16, 1e-3f) << "fully stretched, but no longer than its bones";
    // The shoulder is at a height of 5 and the target at 4 but almost 1000 away, so the stretched
    // arm is nearly horizontal.
    EXPECT_GT(arm.x, 15.9f);
    // With a mix of 0 the constraint has no effect, and "upper", bone number 2, keeps its rotation
    // of 20 from the JSON.
    const Skeleton still = make({8, 12}, true, 1, 0);
    EXPECT_FLOAT_EQ(still.GetPose().bones[2].rotation, 20);
}

TEST(Skeleton, KeepsSkinsAndAttachmentsSetByCode) {
    Skeleton skeleton;
    EXPECT_FALSE(skeleton.SetSkin("default")) << "an empty skeleton has no skins";
    EXPECT_FALSE(skeleton.FindPosition("@horn"));

    skeleton.SetData(SampleSkeleton());
    const int horn = skeleton.GetData()->FindSlot("horn");
    const SkeletonAttachment* plain = skeleton.FindShownAttachment(horn);
    const SkeletonAttachment* body = skeleton.FindShownAttachment(skeleton.GetData()->FindSlot("body"));
    ASSERT_TRUE(plain && body);
    EXPECT_FALSE(skeleton.SetSkin("wooden"));
    EXPECT_TRUE(skeleton.SetSkin("golden"));
    EXPECT_NE(skeleton.FindShownAttachment(horn), plain);
    EXPECT_EQ(skeleton.FindShownAttachment(skeleton.GetData()->FindSlot("body")), body)
        << "from the default skin";

    // An empty name hides what the slot shows and counts as success, whereas an unknown attachment
    // or slot is refused.
    EXPECT_TRUE(skeleton.SetAttachment("horn", ""));
    EXPECT_FALSE(skeleton.SetAttachment("horn", "feather"));
    EXPECT_FALSE(skeleton.SetAttachment("wing", ""));
    // Applying the skeleton's own pose again must not bring the horn back. It returns after
    // SetToSetupPose.
    skeleton.ApplyPose(skeleton.GetOwnPose());
    EXPECT_FALSE(skeleton.FindShownAttachment(horn));
    skeleton.SetToSetupPose();
    skeleton.ApplyPose(skeleton.GetOwnPose());
    EXPECT_TRUE(skeleton.FindShownAttachment(horn));

    const Vec2 eyes = *skeleton.FindPosition("@eyes");
    skeleton.SetFlipped(true);
    // Flipping mirrors positions about the skeleton's vertical axis, so x changes its sign and y
    // stays.
    ExpectNear(*skeleton.FindPosition("@eyes"), {-eyes.x, eyes.y});
}

} // namespace
