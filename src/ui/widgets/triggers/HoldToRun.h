#pragma once

#include "engine/core/Component.h"
#include "ui/widgets/triggers/EventTrigger.h"

/// Does something again and again, ever faster, while a finger stays down on its object. A press that did so
/// is no click any more:
///
///     <icon-button type="HoldToRun" delay="0.4" on-click="OnClickIncrease" callback="OnClickIncrease"/>
class HoldToRun : public Component {
public:
    /// What is held; its own object when unset.
    Ref<SceneObject> target;
    Event<> callback;
    /// Seconds until it begins.
    float delay = 1;

    void OnPress();
    void OnRelease() { startTime = -1; }

    static void AddTriggerEntry(SceneObject* object, EventTrigger::Kind kind, Callback<> action);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override { OnRelease(); }

private:
    /// Of the present press; negative without one.
    double startTime = -1;
};
