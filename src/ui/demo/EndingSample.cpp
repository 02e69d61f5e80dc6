/*
 * Starts three experience animations and a countdown on its first frame, and opens a result banner
 * on request. Win, Lose and Draw differ in the result they pass to End, which makes a new banner
 * each time.
 */
#include "engine/core/Reflect.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/GameOverPvE.h"
#include "ui/widgets/motion/ExpAnimation.h"
#include "ui/widgets/texts/Countdown.h"

/// Fills the Widgets scene's page about the end of battles. Its buttons show the result banners.
class EndingSample : public Component {
public:
    void Win() { End(BattleResultType::Win); }
    void Lose() { End(BattleResultType::Lose); }
    void Draw() { End(BattleResultType::Draw); }

    Ref<ExpAnimation> small;
    Ref<ExpAnimation> large;
    Ref<ExpAnimation> highest;
    Ref<Countdown> countdown;

protected:
    void OnFirstFrame() override {
        small->Init(0, 700, 1, true, 0.5f, {});
        large->Init(25'000, 10'000, 1, true, 0.5f, {});
        highest->Init(156'000, 10'000, 1, true, 0.5f, {});
        countdown->StartCountDown(10'000);
    }

private:
    void End(BattleResultType result) {
        // The parent is the canvas around the page, not the page's own object.
        auto* banner = UIHelper::New<GameOverPvE>("GameOverPvE", Canvas::Of(GetObject())->GetObject());
        // Set before the banner is shown. Confirming destroys the banner's whole object.
        banner->onConfirmed = {banner, [banner] { banner->GetObject()->Destroy(); }};
        banner->Show(result);
    }
};

REFLECT(EndingSample, Component) {
    FIELDS(small, large, highest, countdown);
    METHODS(Win, Lose, Draw);
}
