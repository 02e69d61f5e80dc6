#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/triggers/PointerListener.h"

/// Shows the tooltip of the page's effect as in a battle, and a panel that pops up.
class TipsSample : public Component {
public:
    void ShowMore() { popOut->SetActive(true); }

    Ref<PointerListener> effect;
    Ref<SceneObject> popOut;

protected:
    void OnFirstFrame() override {
        UIManager::Instance(); // creates the layer for tooltips
        effect->InitForHover({this, &TipsSample::ShowTip});
    }

private:
    void ShowTip(const PointerEvent&, bool isOver) {
        if (isOver) {
            SignalHub::Emit(TooltipTarget{"effect", "sample"});
        } else {
            SignalHub::Emit(TooltipHidden());
        }
    }
};

REFLECT(TipsSample, Component) {
    FIELDS(effect, popOut);
    METHODS(ShowMore);
}
