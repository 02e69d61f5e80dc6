/*
 * Adds a shake to the transitions of BaseViewTransition. ProcceedTransition picks the logic by the
 * type of the data and leaves everything it doesn't know to the base class. The shake keeps its
 * own clock and turns the view a little in each update, until the duration is over or the object
 * is destroyed.
 */
#include "ui/framework/demo/ExtendViewTransition.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/framework/BaseUIView.h"

#include <cmath>

REFLECT(ExtendViewTransition, BaseViewTransition) {}

namespace {

/// Rocks the view from side to side.
class TransitionShake : public ITransitionLogic {
public:
    // Ends the shake upright, whether it ran to its end or was cancelled at a slant. The view is
    // still empty if OnStart was never called.
    ~TransitionShake() override {
        if (view) view->GetTransform()->SetLocalRotation(0);
    }

    bool OnStart(BaseUIView& target, const ITransitionData& data) override {
        view = &target;
        // The cast is unchecked. It relies on ProcceedTransition, which creates this class only
        // for MyExtendTransitionData.
        duration = static_cast<const MyExtendTransitionData&>(data).duration;
        beginTime = Clock::UnscaledTime();
        // Without a duration the transition is over at once, so OnUpdate doesn't get to divide by
        // zero.
        return duration <= 0;
    }

    bool OnUpdate() override {
        if (Clock::UnscaledTime() - beginTime >= duration) return true; // over
        // With a duration of 0.5 seconds, this is 60 degrees per second. The path 0, 5, -5, 5, 0
        // adds up to the 30 degrees, so the view ends about where it began.
        const float degreesPerSecond = sign * round / duration;         // `round` degrees in all
        const float angle =
            view->GetTransform()->GetLocalRotation() + degreesPerSecond * Clock::UnscaledDelta();
        view->GetTransform()->SetLocalRotation(std::clamp(angle, -offset, offset));
        // Turns back at the limit. The rotation was clamped to it, so the next step starts from
        // there and leads inwards.
        if (std::abs(angle) >= offset) sign = -sign;
        return false;
    }

private:
    static constexpr float offset = 5; ///< maximum angle, in degrees
    static constexpr float round = 30; ///< total rotation, in degrees

    Ref<BaseUIView> view;
    double beginTime = 0;
    float duration = 0;
    float sign = 1;
};

} // namespace

std::unique_ptr<ITransitionLogic> ExtendViewTransition::ProcceedTransition(const ITransitionData& data) {
    const auto* own = dynamic_cast<const MyExtendTransitionData*>(&data);
    if (own && own->myExtendTransitionType == MyExtendTransitionType::Shake)
        return std::make_unique<TransitionShake>();
    return BaseViewTransition::ProcceedTransition(data);
}
