#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/triggers/PointerListener.h"

/// Tells of the page's effect as a battle does, and shows what can pop out.
class TipsSample : public Component {
public:
    void ShowMore() { popOut->SetActive(true); }

    Ref<PointerListener> effect;
    Ref<SceneObject> popOut;

protected:
    void OnFirstFrame() override {
        UIManager::Instance(); // tips lie there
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
