/*
 * Checks battle backgrounds: a ruin with one set of sprite layers per light, a canvas backdrop,
 * and a custom arena with a spectator that reacts to taps. The fixture computes the view size
 * before it adds the group, then tests start movements, run the stage for a given time and read
 * positions and alphas back from the layers. Callbacks from `Count()` add to one shared counter,
 * so a total also shows which movements were ignored.
 */
#include "Hands.h"
#include "StageTest.h"
#include "battle/presentation/GameViewMetrics.h"
#include "battle/presentation/background/CanvasParallax.h"
#include "battle/presentation/background/ParallaxGroup.h"
#include "battle/presentation/background/VodizareBattleField.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"

using testing::ElementsAre;
using testing::FloatNear;

namespace {

class BackgroundsTest : public StageTest {
protected:
    void SetUp() override {
        StageTest::SetUp();
        // The metrics are a singleton, so a size computed by an earlier test could otherwise carry
        // over. The widths expected below depend on it.
        GameViewMetrics::Instance().ComputeViewSize();
        group = SceneObject::Create("background")->AddComponent<ParallaxGroup>();
    }
    // The path is "light/layer" below the group and must exist, as the result is dereferenced
    // directly.
    SpriteRenderer& Layer(const std::string& path) const {
        return *group->GetObject()->Find(path)->GetComponent<SpriteRenderer>();
    }
    float PlaceOf(const std::string& path) const { return Layer(path).GetTransform()->GetLocalPosition().x; }
    Callback<> Count() {
        return [this] { ++calls; };
    }

    ParallaxGroup* group = nullptr;
    int calls = 0;
};

TEST_F(BackgroundsTest, ViewSizeFollowsTheScreen) {
    // Each view keeps the aspect ratio of its screen, within limits for width and height. At 1800
    // x 1080, a width of 20 would need a height of 12, so the height stays at 11.25 and the width
    // becomes 11.25 x 1800 / 1080 = 18.75.
    const std::pair<Vec2, Vec2> cases[] = {{{1920, 1080}, {20, 11.25f}},
                                           {{1440, 1080}, {18, 13.5f}},
                                           {{2400, 1080}, {22.222f, 10}},
                                           {{1800, 1080}, {18.75f, 11.25f}}};
    for (const auto& [screen, view] : cases) {
        Stage::SetSize(screen);
        GameViewMetrics& metrics = GameViewMetrics::Instance();
        metrics.ComputeViewSize();
        EXPECT_THAT(metrics.GetViewWidth(), FloatNear(view.x, 0.001f));
        EXPECT_THAT(metrics.GetViewHeight(), FloatNear(view.y, 0.001f));
    }
}

TEST_F(BackgroundsTest, RuinFadesFromLightToLight) {
    group->ForceShow(ParallaxType::Day, 4);
    // The layer's scale is 0.4, so the screen is 50 units wide. The ground is 4 x 25 units longer, for the
    // movement between waves, and has a padding of 10 on both sides.
    EXPECT_EQ(Layer("Day/ground").GetSize().x, 170);
    EXPECT_EQ(PlaceOf("Day/ground"), 50);
    EXPECT_EQ(PlaceOf("Day/sun"), 0);
    EXPECT_EQ(Layer("Day/ground").GetSprite()->name, "battle-field/morvale-ruin-day/ground");
    EXPECT_EQ(Layer("Night/ground").GetColor().a, 0);
    const int order = Layer("Night/ground").GetSortingOrder();

    group->MoveTo(ParallaxType::Day, 1, 2, Ease::OutSine, Count());
    group->MoveTo(ParallaxType::Night, 4, 2, Ease::OutSine, Count());
    Run(2.1);
    EXPECT_EQ(PlaceOf("Day/ground"), 50) << "ignores the same light, and waves after the last";

    // Wave 1 lies one step of 25 units from the start, so the ground goes from 50 to 25.
    group->MoveTo(ParallaxType::Night, 1, 2, Ease::OutSine, Count());
    Run(2.1);
    EXPECT_EQ(Layer("Night/ground").GetSprite()->name, "battle-field/morvale-ruin-night/ground");
    // The new light is drawn over the old one, which can therefore stay opaque until it is
    // covered.
    EXPECT_EQ(Layer("Night/ground").GetSortingOrder(), order + 1);
    for (const char* light : {"Day/ground", "Night/ground", "BloodMoon/ground"})
        EXPECT_THAT(PlaceOf(light), FloatNear(25, 0.01f)) << light;
    // The counter isn't reset after the two ignored movements, so ten calls also prove that those
    // never call back.
    EXPECT_EQ(calls, 10) << "one for each of the five moving layers, in both lights";
    EXPECT_EQ(Layer("Night/sun").GetColor().a, 1);
    EXPECT_EQ(Layer("Day/sun").GetColor().a, 1) << "the old light fades out after the new one has faded in";
    Run(4);
    EXPECT_EQ(Layer("Day/sun").GetColor().a, 0);

    // A movement that is still running must not affect the ruin that is shown at once.
    group->MoveTo(ParallaxType::Day, 2, 2, Ease::OutSine);
    group->ForceShow(ParallaxType::BloodMoon, 1);
    Run(7);
    EXPECT_EQ(Layer("BloodMoon/sun").GetColor().a, 1);
    EXPECT_EQ(Layer("Day/sun").GetColor().a, 0);
}

TEST_F(BackgroundsTest, CustomBackdropsStopTheRuin) {
    group->ForceShow(ParallaxType::Day, 3);
    group->ForceShowCustom(ViewNames::Battle::Arena);
    group->MoveTo(ParallaxType::Night, 1, 2, Ease::OutSine);
    Run(2.1);
    EXPECT_EQ(Layer("Night/sun").GetColor().a, 0);
    group->ForceShow(ParallaxType::Day, 3);
    // No frame has run since `ForceShow`, so the custom backdrop must be gone from the group at
    // once.
    EXPECT_FALSE(group->GetComponentInChildren<VodizareBattleField>());
    group->MoveTo(ParallaxType::Night, 1, 2, Ease::OutSine);
    Run(2.1);
    EXPECT_EQ(Layer("Night/sun").GetColor().a, 1);
}

TEST_F(BackgroundsTest, LightStaysIfASpriteIsMissing) {
    // One missing sprite keeps the whole light from changing, even layers such as the sun whose
    // own sprite exists.
    sheets->missing = "morvale-ruin-night/hills";
    group->ForceShow(ParallaxType::Day, 3);
    group->MoveTo(ParallaxType::Night, 1, 2, Ease::OutSine);
    Run(2.1);
    EXPECT_EQ(Layer("Night/sun").GetColor().a, 0);
}

TEST_F(BackgroundsTest, CanvasLayersMoveFurtherTheNearerTheyAre) {
    SceneObject* object = SceneObject::CreateRect("backdrop");
    SceneObject* layers = SceneObject::CreateRect("Layers", object);
    // The order of creation decides how far a layer moves: 0, 40 and 80 units per movement.
    for (const char* name : {"sky", "hills", "trees"}) SceneObject::CreateRect(name, layers);
    auto* backdrop = object->AddComponent<CanvasParallax>();
    const auto places = [&] {
        std::vector<float> all;
        for (const SceneObject* layer : layers->GetChildren())
            all.push_back(layer->GetRectTransform()->GetAnchoredPosition().x);
        return all;
    };
    backdrop->FillSprites(Count());
    EXPECT_EQ(calls, 1);
    backdrop->MoveTo(false, 3, 2, Ease::Linear, Count());
    Run(1);
    EXPECT_THAT(places(), ElementsAre(0, FloatNear(-20, 1), FloatNear(-40, 1)));
    // This interrupts the first movement halfway, at -20 and -40. The new one starts from there
    // and not from the old destination, so the layers end at -20 - 40 = -60 and -40 - 80 = -120.
    backdrop->MoveTo(false, 3, 2, Ease::Linear, Count());
    Run(2.1);
    EXPECT_EQ(calls, 3) << "each call has its callback";
    EXPECT_THAT(places(), ElementsAre(0, FloatNear(-60, 1), FloatNear(-120, 1)));
    const auto* fading = object->GetComponent<CanvasGroup>();
    EXPECT_EQ(fading->GetAlpha(), 1);
    Run(4);
    EXPECT_EQ(fading->GetAlpha(), 0);
}

TEST_F(BackgroundsTest, SpectatorHasFourTapAnimations) {
    // 5.625 is half of 11.25, the view height of a 16:9 screen.
    SceneObject::Create("camera")->AddComponent<SceneCamera>()->halfHeight = 5.625f;
    group->ForceShowCustom(ViewNames::Battle::Arena);
    auto* figure = group->GetComponentInChildren<SkeletonRenderer>();
    // Tap animations play on track 1. An empty track gives an empty name.
    const auto playing = [&] {
        const TrackEntry* entry = figure->GetState().GetCurrent(1);
        return entry ? entry->animation->name : "";
    };
    const auto tap = [&] {
        Hands::Tap(SceneCamera::GetMain()->WorldToScreen({0, 2.8f}));
        return playing();
    };
    Run(0.1);
    Hands::Tap(SceneCamera::GetMain()->WorldToScreen({5, 2.8f}));
    EXPECT_EQ(playing(), "") << "next to the spectator";
    // No time passes between these taps, so the first three animations give way to the next at
    // once. The fifth tap finds the last one playing and leaves it alone.
    for (const char* animation : {"tap-a", "tap-b", "tap-c", "tap-1", "tap-1"}) EXPECT_EQ(tap(), animation);
    Run(1);
    EXPECT_EQ(tap(), "tap-1") << "the last animation isn't interrupted";
    // Once the last animation has ended, the track is empty and the series starts again at the
    // first.
    Run(1.5);
    EXPECT_EQ(playing(), "");
    EXPECT_EQ(tap(), "tap-a");
}

} // namespace
