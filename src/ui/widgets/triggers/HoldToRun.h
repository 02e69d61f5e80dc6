#pragma once

#include "engine/core/Component.h"
#include "ui/widgets/triggers/EventTrigger.h"

/// Repeats an action faster and faster while its object is held. The release then doesn't count as a click:
///
///     <icon-button type="HoldToRun" delay="0.4" on-click="OnClickIncrease" callback="OnClickIncrease"/>
class HoldToRun : public Component {
public:
    /// The object to hold. By default, the component's own.
    Ref<SceneObject> target;
    Event<> callback;
    /// Seconds until the action is called for the first time.
    float delay = 1;

    void OnPress();
    void OnRelease() { startTime = -1; }

    static void AddTriggerEntry(SceneObject* object, EventTrigger::Kind kind, Callback<> action);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override { OnRelease(); }

private:
    /// When the current press began; negative if there is none.
    double startTime = -1;
};
