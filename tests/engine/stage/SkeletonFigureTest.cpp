/*
 * Checks the components that show animated figures and particles in a scene. A small skeleton is
 * built from JSON, and the tests advance it with Frame::Run, whose argument is the length of a
 * frame in seconds. They then look at the pose, at objects that follow a bone, or at whether the
 * frame asked for a new drawing. Settings of a figure take effect with Initialize, so tests fill
 * in its fields before calling it.
 */
#include "../animation/SkeletonFixture.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/BoneFollower.h"
#include "engine/stage/ParticleRenderer.h"
#include "engine/stage/SkeletonRenderer.h"

#include <gtest/gtest.h>

namespace {

class SkeletonFigureTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        const auto asset = std::make_shared<SkeletonAsset>();
        // The arm starts 10 units from the root. "rest" holds it at an offset of 5 for half a
        // second, so nothing moves, and "wave" turns it evenly from 0 to 90 degrees within one
        // second.
        asset->data = BuildSkeleton(R"({
            "bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 10}],
            "slots": [{"name": "hand", "bone": "arm", "attachment": "a"}],
            "skins": [{"name": "default", "attachments": {"hand": {"a": {}}}}, {"name": "blue"}],
            "animations": {
                "rest": {"bones": {"arm": {"translate": [{"x": 5}, {"time": 0.5, "x": 5}]}}},
                "wave": {"bones": {"arm": {"rotate": [{}, {"time": 1, "angle": 90}]}}}
            }})");
        asset->pages = {{}, {}};
        asset->coats = {"default", "green", "blue"};
        figure = SceneObject::Create("figure")->AddComponent<SkeletonRenderer>();
        figure->asset = asset;
    }
    // Frame and Clock are shared by all tests, so what stays in them would reach the next one.
    void TearDown() override {
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    /// Whether a frame of this length requests a drawing.
    static bool DrawsAfter(double seconds) {
        // Discards a request left from before, so the result tells about this frame alone.
        Frame::TakeDrawingRequest();
        Frame::Run(seconds);
        return Frame::TakeDrawingRequest();
    }

    SkeletonRenderer* figure = nullptr;
};

TEST_F(SkeletonFigureTest, IsOnlyDrawnWhileItMoves) {
    figure->animation = "wave";
    figure->Initialize();
    EXPECT_TRUE(DrawsAfter(0.1));
    EXPECT_TRUE(DrawsAfter(0.1));
    figure->SetFrozen(true);
    // The first frame after freezing may still ask for a drawing, so its result is ignored. From
    // the second on there must be none.
    DrawsAfter(0.1);
    EXPECT_FALSE(DrawsAfter(0.1));
    figure->SetFrozen(false);
    EXPECT_TRUE(DrawsAfter(0.1));

    figure->animation = "rest";
    figure->loops = false;
    figure->Initialize();
    // The two frames last 0.6 seconds together, which is past the end of "rest" at 0.5. As it
    // doesn't loop, the next frame has nothing new to show.
    DrawsAfter(0.3);
    DrawsAfter(0.3);
    EXPECT_FALSE(DrawsAfter(0.1));
}

TEST_F(SkeletonFigureTest, StartsAsItsFieldsSayAlsoInCopies) {
    figure->animation = "wave";
    figure->skin = "blue";
    figure->start = 0.5f;
    figure->SetTimeScale(2);
    figure->Initialize();
    SceneObject* copy = figure->GetObject()->Copy(nullptr);
    copy->SetParent(nullptr);
    auto* other = copy->GetComponent<SkeletonFigure>();
    ASSERT_TRUE(other->GetState().GetCurrent(0));
    // The copy starts at the time given in start, not at 0.
    EXPECT_EQ(other->GetState().GetCurrent(0)->time, 0.5);
    EXPECT_EQ(other->GetTimeScale(), 2);
    Frame::Run(0.1);
    // At double speed, a frame of 0.1 seconds advances the animation by 0.2, from 0.5 to 0.7. The
    // arm has then turned by 0.7 * 90 = 63 degrees.
    EXPECT_NEAR(other->GetSkeleton().GetPose().bones[1].rotation, 63, 0.01);
}

TEST_F(SkeletonFigureTest, MovesItsFollowers) {
    figure->animation = "wave";
    figure->Initialize();
    figure->GetTransform()->SetLocalPosition({100, 0});
    // The figure is mirrored and twice as large, so the arm at x = 10 appears at 100 - 2 * 10 =
    // 80.
    figure->GetTransform()->SetLocalScale({-2, 2});
    const auto follow = [&](bool withRotation) {
        // Followers are children of the figure, so their local values are in the figure's space.
        // That is why the local rotation below is 45, half of the wave, without any effect of the
        // mirroring.
        auto* follower = SceneObject::Create("follower", figure->GetObject())->AddComponent<BoneFollower>();
        follower->bone = "arm";
        follower->followsRotation = withRotation;
        return follower->GetTransform();
    };
    const Transform* whole = follow(true);
    const Transform* place = follow(false);
    Frame::Run(0.5);
    for (const Transform* one : {whole, place}) {
        EXPECT_NEAR(one->GetPosition().x, 80, 0.01);
        EXPECT_NEAR(one->GetPosition().y, 0, 0.01);
    }
    EXPECT_NEAR(whole->GetLocalRotation(), 45, 0.01);
    EXPECT_EQ(place->GetLocalRotation(), 0);
    // The bone is at y = 0, so the limit lifts the follower to 3 and leaves its x at 10.
    place->GetObject()->GetComponent<BoneFollower>()->lowest = 3;
    Frame::Run(0.1);
    EXPECT_EQ(place->GetLocalPosition(), Vec2(10, 3));
}

TEST(ParticleRendererTest, RestartsWhenActivatedAndStopsDrawingWhenDone) {
    Clock::UseTestTime();
    auto* player = SceneObject::Create("sparks")->AddComponent<ParticleRenderer>();
    player->burst = 3;
    player->lifetime = {0.2f, 0.2f};
    player->sprites = {Sprite::Whole(Texture::Create(1, 1, {}))};
    // All particles live for 0.2 seconds: they are still there after 0.1 and gone after 0.3. From
    // then on frames must not ask for drawings. The second round shows that the same object can
    // play again after it was switched off and on.
    for (int time = 0; time < 2; ++time) {
        player->Play();
        Frame::Run(0.1);
        EXPECT_FALSE(player->IsFinished());
        Frame::Run(0.2);
        EXPECT_TRUE(player->IsFinished());
        Frame::TakeDrawingRequest();
        Frame::Run(0.1);
        EXPECT_FALSE(Frame::TakeDrawingRequest());
        player->GetObject()->SetActive(false);
        player->GetObject()->SetActive(true);
    }
    Frame::Shutdown();
    Clock::UseDeviceTime();
}

} // namespace
