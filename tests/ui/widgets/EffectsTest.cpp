/*
 * Checks the animations that can be put on a scene object: transitions with callbacks, fades,
 * turns, endless loops and a sticker that vanishes by itself, and also a frame rate display. Tests
 * start an effect, let time pass in fixed steps and compare the scale, alpha or colour with the
 * expected one. Callbacks append words to a shared story, whose order and length show which
 * transitions ended and how often. The number that runs to a target is tested without a scene.
 */
#include "../../engine/ui/TouchScreen.h"
#include "app/kit/Locator.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "ui/goods/StickerSprite.h"
#include "ui/widgets/motion/CommonUIEffect.h"
#include "ui/widgets/motion/FPSSettings.h"
#include "ui/widgets/motion/OpacityUIEffect.h"
#include "ui/widgets/motion/RotateUIEffect.h"
#include "ui/widgets/motion/TweenLoop.h"
#include "ui/widgets/motion/TweenedValue.h"

using testing::ElementsAre;

namespace {

class EffectsTest : public TouchScreen {
protected:
    void SetUp() override {
        TouchScreen::SetUp();
        object = AddImage("card", {0, 0, 100, 100});
        effect = object->AddComponent<CommonUIEffect>();
    }
    static void Run(double seconds) {
        // Runs whole frames of 0.05 s. Without the 0.001, rounding errors in the sum could add a
        // frame: Run(0.45) has to be 9 frames, not 10.
        for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
    }
    float Alpha() const { return object->GetComponent<CanvasGroup>()->GetAlpha(); }
    float Scale() const { return object->GetTransform()->GetLocalScale().x; }
    Callback<> Tell(const char* what) {
        // Keeps the bare pointer until the callback runs, so the text has to live that long.
        // String literals do.
        return [this, what] { story.emplace_back(what); };
    }

    SceneObject* object = nullptr;
    CommonUIEffect* effect = nullptr;
    std::vector<std::string> story;
};

TEST_F(EffectsTest, TransitionsStartAfterTheirDelayAndCanMoveBack) {
    const TransitionData pulse = TransitionData::CreateScale(2, 3, 1, true, 0.5f);
    const Tween tween = pulse.Play(*object);
    Run(0.45);
    EXPECT_EQ(Scale(), 1) << "untouched until the delay is over";
    std::vector<float> seen;
    for (int i = 0; i < 4; ++i) {
        // The four looks are 0.45, 0.95, 1.45 and 1.95 s after the delay. The second pair is on
        // the way back, so 1.45 s mirrors 0.55 s, and with an even easing 2.43 and 2.57 add up to
        // 5.
        Run(0.5);
        seen.push_back(Scale());
    }
    EXPECT_THAT(seen, ElementsAre(testing::FloatNear(2.43f, 0.05f), testing::FloatNear(2.99f, 0.02f),
                                  testing::FloatNear(2.57f, 0.05f), testing::FloatNear(2.01f, 0.02f)));
    Run(0.1);
    EXPECT_EQ(Scale(), 2);
    EXPECT_FALSE(tween.IsRunning());

    // If the curve overshoots, the colour stops at its target.
    SceneObject* child = AddImage("child", {0, 0, 10, 10}, object);
    TransitionData colour{.transitionType = UITransitionType::Color,
                          .animationCurve = {{0, 0}, {0.5f, 3}, {1, 1}},
                          .targetColor = {0, 0, 0, 1}};
    colour.Play(*object);
    Run(0.55);
    EXPECT_EQ(child->GetComponent<Image>()->GetColor(), (Color{0, 0, 0, 1}));
}

TEST_F(EffectsTest, ChainedTransitionsEachEndOnce) {
    effect->fadeInTransitions = {TransitionData::CreateAlpha(0, 1, 0.2f),
                                 TransitionData::CreateScale(0.5f, 1, 0.5f)};
    effect->fadeOutTransitions = {TransitionData::CreateAlpha(1, 0, 0.2f)};
    // The transitions of one list run side by side, so "in" comes after the longer 0.5 s and not
    // after 0.7 s. "out" follows at about 0.7 s, and "in again" at about 1.2 s. The looks are at
    // 0.45, 0.55, 0.85 and 1.45 s.
    effect->TransitionIn(Callback<>([&] {
        story.emplace_back("in");
        effect->TransitionOut(Callback<>([&] {
            story.emplace_back("out");
            effect->TransitionIn(Tell("in again"));
        }));
    }));
    EXPECT_EQ(Alpha(), 0) << "at once, not a frame later";
    Run(0.45);
    EXPECT_THAT(story, ElementsAre());
    Run(0.1);
    EXPECT_THAT(story, ElementsAre("in"));
    Run(0.3);
    EXPECT_THAT(story, ElementsAre("in", "out"));
    Run(0.6);
    EXPECT_THAT(story, ElementsAre("in", "out", "in again"));
    Run(2);
    EXPECT_EQ(story.size(), 3u);
}

TEST_F(EffectsTest, NewTransitionsReplaceRunningOnes) {
    effect->fadeInTransitions = {TransitionData::CreateScale(0.5f, 1, 1)};
    effect->fadeOutTransitions = {TransitionData::CreateAlpha(1, 0, 0.2f)};
    effect->TransitionIn(Tell("in"));
    Run(0.3);
    effect->TransitionOut(Tell("out"));
    // The interrupted scaling jumps to its end, so the card isn't left at a size in between. Its
    // callback is dropped, as the story shows below.
    EXPECT_EQ(Scale(), 1);
    Run(0.3);
    EXPECT_THAT(story, ElementsAre("out"));
    EXPECT_EQ(Alpha(), 0);

    effect->fadeOutTransitions.clear();
    // Without transitions, the callback runs within the call itself; no frame passes before the
    // check.
    effect->TransitionOut(Tell("nothing to do"));
    EXPECT_EQ(story.back(), "nothing to do");

    object->GetTransform()->SetLocalScale({0.5f, 0.5f});
    effect->ForceIn();
    EXPECT_EQ(Scale(), 1);
    effect->TransitionIn();
    effect->ClearAllEffect();
    EXPECT_EQ(Scale(), 1);
}

TEST_F(EffectsTest, VisibilityAndRotationAreAnimated) {
    auto* group = object->AddComponent<CanvasGroup>();
    auto* opacity = object->AddComponent<OpacityUIEffect>();
    opacity->SetVisibility(false);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_FALSE(group->blocksPointer);
    opacity->SetVisibility(true, 0.5f);
    // The group takes touches again as soon as the fade starts, not when it ends.
    EXPECT_TRUE(group->blocksPointer);
    Run(0.3);
    EXPECT_GT(Alpha(), 0.3f);
    EXPECT_LT(Alpha(), 1);
    Run(0.3);
    EXPECT_EQ(Alpha(), 1);

    auto* turn = object->AddComponent<RotateUIEffect>();
    turn->RotateOnce(0, 90, 0.5f);
    Run(0.3);
    EXPECT_GT(object->GetTransform()->GetLocalRotation(), 10);
    EXPECT_LT(object->GetTransform()->GetLocalRotation(), 90);
    turn->RotateOnce(90, 180);
    Run(0.5);
    EXPECT_EQ(object->GetTransform()->GetLocalRotation(), 180);
}

TEST_F(EffectsTest, LoopsRunForever) {
    auto* fade = object->AddComponent<FadeLoop>();
    fade->endValue = 0.5f;
    fade->loopType = LoopType::Yoyo;
    object->AddComponent<LocalMoveLoop>();
    const Vec2 start = object->GetTransform()->GetLocalPosition();
    // The figures fit legs of 1 s: after ten the fade is back at 1, after eleven at 0.5.
    Run(10.05);
    EXPECT_NEAR(object->GetComponent<Image>()->GetColor().a, 1, 0.01);
    EXPECT_NEAR((object->GetTransform()->GetLocalPosition() - start).x, 100, 0.5);
    Run(1);
    EXPECT_NEAR(object->GetComponent<Image>()->GetColor().a, 0.5, 0.01);
}

TEST(TweenedValueTest, RunsToItsTarget) {
    TweenedValue value;
    value.Advance(1);
    EXPECT_FALSE(value.IsDone());
    value.SetImmediate(100);
    EXPECT_TRUE(value.IsDone());
    value.AnimateTo(0, 0.5f);
    std::vector<int> seen;
    // The way is linear: after 0.125 of 0.5 s a quarter is done, 100 - 25 = 75. The last step goes
    // to 0.625 s and is cut off at the target.
    for (const float step : {0.125f, 0.25f, 0.25f}) {
        value.Advance(step);
        seen.push_back(value.GetCurrentValue());
    }
    EXPECT_THAT(seen, ElementsAre(75, 25, 0));
    EXPECT_TRUE(value.IsDone());
    value.AnimateTo(7, 1);
    value.Advance(0.5f);
    EXPECT_EQ(value.GetCurrentValue(), 3);
    // Half of the way from 3 to -7 is -2. Had it started at the unrounded 3.5, the result would be
    // -1.75, rounded to -1.
    value.AnimateTo(-7, 1);
    value.Advance(0.5f);
    EXPECT_EQ(value.GetCurrentValue(), -2) << "starts at the current value, and is rounded towards 0";
}

/// Contains a single sticker, 50 pixels high.
struct Stickers : ISpriteSheetCache {
    SpritePtr GetSprite(std::string_view atlas, std::string_view name) const override {
        // The sprite's name is made of Show()'s two arguments, "hello" and "2", with an underscore
        // between them.
        return atlas == "sticker" && name == "hello_2" ? sticker : nullptr;
    }
    SpritePtr GetSprite(std::string_view) const override { return nullptr; }
    std::vector<SpritePtr> GetSprites(std::string_view) const override { return {}; }

    SpritePtr sticker = std::make_shared<Sprite>(Sprite{.texture = Texture::White(), .rect = {0, 0, 80, 50}});
};

TEST_F(EffectsTest, StickersDisappearAfterTwoSeconds) {
    Locator<ISpriteSheetCache>::Set(std::make_shared<Stickers>());
    SceneObject* balloon = SceneObject::Create("balloon");
    SceneObject* picture = SceneObject::Create("spriteRenderer", balloon);
    picture->AddComponent<SpriteRenderer>();
    picture->SetActive(false);
    auto* sticker = balloon->AddComponent<StickerSprite>();
    sticker->spriteRenderer = picture->GetComponent<SpriteRenderer>();

    sticker->Show("hello", "1");
    EXPECT_FALSE(picture->IsActive());
    sticker->Show("hello", "2");
    EXPECT_EQ(picture->GetTransform()->GetLocalScale(), (Vec2{2, 2}));
    Run(2.05);
    EXPECT_GT(balloon->GetTransform()->GetLocalScale().x, 1.5f);
    // Showing it again puts back the size and starts the time anew. Otherwise the picture, which
    // lasts less than 2.5 s, would be gone at the next look, 4.35 s after the first call.
    sticker->Show("hello", "2");
    EXPECT_EQ(balloon->GetTransform()->GetLocalScale().x, 1);
    Run(2.3);
    EXPECT_TRUE(picture->IsActive());
    Run(0.2);
    EXPECT_FALSE(picture->IsActive());
    // The locator is global, so later tests would otherwise find these sprites.
    Locator<ISpriteSheetCache>::Set(nullptr);
}

TEST_F(EffectsTest, ShowsTheFrameRate) {
    SceneObject* place = SceneObject::Create("settings");
    place->AddComponent<FPSSettings>();
    FPSSettings::TouchInstance();
    for (int i = 0; i < 100; ++i) Frame::Run(1 / 30.0);
    EXPECT_EQ(place->GetComponentInChildren<Label>(), nullptr);
    FPSSettings::Instance()->displayFps = true;
    Frame::Run(1 / 30.0);
    EXPECT_EQ(place->GetComponentInChildren<Label>()->GetText(), "33.3 ms (30 fps)");
}

} // namespace
