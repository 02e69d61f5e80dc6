#pragma once

#include "engine/ui/Selectable.h"
#include "ui/widgets/triggers/EventTrigger.h"

class Button;

/// Base of components that show the state of the button on their object in their own way, instead of with the
/// button's tints and sprites.
class ButtonEventTrigger : public EventTrigger {
public:
    enum class State {
        Default,
        Focusing, ///< pressed
        Inactive  ///< disabled for the player
    };

    void SetDefaultState() { OnStateChanged(State::Default); }

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDisabled() override { SetDefaultState(); }

    virtual void OnStateChanged([[maybe_unused]] State state) {}

    Ref<Button> button;

private:
    friend Reflection;
    void OnButtonStateChanged(Selectable::State state);
};
