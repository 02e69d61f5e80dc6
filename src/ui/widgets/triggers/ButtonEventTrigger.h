#pragma once

#include "engine/ui/Selectable.h"
#include "ui/widgets/triggers/EventTrigger.h"

class Button;

/// The base of what gives the button on its object a pressed look of its own, in place of the button's tints
/// and sprites.
class ButtonEventTrigger : public EventTrigger {
public:
    enum class State {
        Default,
        Focusing, ///< pressed
        Inactive  ///< the player can't use it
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
