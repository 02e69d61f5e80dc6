/*
 * Drives the blood moon view with battle events and touches, then reads the result from child
 * objects found by name. The tests cover the flash, the dimming, the tip and the event that hides
 * the view again.
 */
#include "HudTest.h"

#include "battle/hud/rush/BloodmoonCurveHandle.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "ui/framework/UIHelper.h"

namespace {

using namespace BattleEventId;

struct BloodmoonTest : HudTest {
    void SetUp() override {
        HudTest::SetUp();
        moon = UIHelper::New<BloodmoonCurveHandle>("Battle/BloodmoonCurve", canvas);
    }
    SceneObject* Find(const char* name) const { return LayoutUtil::FindDeep(moon->GetObject(), name); }
    bool IsFlashing() const { return Find("triggerImage")->GetComponent<CanvasGroup>()->GetAlpha() > 0; }
    bool IsDim() const { return Find("dimImage")->GetComponent<Image>()->IsEnabled(); }
    bool IsTipShown() const { return Find("tipLayer")->IsActive(); }

    BloodmoonCurveHandle* moon = nullptr;
};

TEST_F(BloodmoonTest, FlashesWhenTriggeredAndStaysUntilTheNextWave) {
    EXPECT_FALSE(Find("rootLayer")->IsActive());
    BattleEventBus::Dispatch(OnBeginOverdueGameRush);
    Run(0.2);
    EXPECT_TRUE(Find("rootLayer")->IsActive());
    // After 0.2 seconds the effect is still running; the further 2 seconds below outlast it, and
    // only the root layer stays.
    EXPECT_TRUE(IsFlashing() && IsDim());
    Run(2);
    EXPECT_FALSE(IsFlashing() || IsDim());
    EXPECT_TRUE(Find("rootLayer")->IsActive());

    BattleEventBus::Dispatch(OnBeginOverdueGameRush);
    Run(0.2);
    EXPECT_FALSE(IsFlashing()) << "the moon has already risen";
    // Unlike a repeated begin event, this one flashes even with the moon up, but without dimming.
    BattleEventBus::Dispatch(OnTriggerOverdueGameRush, {});
    Run(0.2);
    EXPECT_TRUE(IsFlashing() && !IsDim());
    BattleEventBus::Dispatch(SetPvEProcess, {});
    EXPECT_FALSE(Find("rootLayer")->IsActive());
}

TEST_F(BloodmoonTest, TipClosesOnTheNextTouch) {
    BattleEventBus::Dispatch(OnBeginOverdueGameRush);
    Run(2);
    const Vec2 sign = PlaceOf(*Find("tipButton"));
    Tap(sign);
    EXPECT_TRUE(IsTipShown());
    // Press and release are sent apart because the press alone has to close the tip, while the
    // finger is still on the button that opens it.
    Press(sign);
    EXPECT_FALSE(IsTipShown());
    Release(sign);
    EXPECT_FALSE(IsTipShown()) << "the touch that closed the tip reopened it";

    // Opens the tip again, so that the check below shows the event closing it.
    Tap(sign);
    BattleEventBus::Dispatch(OnTriggerOverdueGameRush, {});
    EXPECT_FALSE(IsTipShown());
}

} // namespace
