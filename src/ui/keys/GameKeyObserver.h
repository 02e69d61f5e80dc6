#pragma once

#include "engine/core/Component.h"
#include "ui/keys/GameKeyController.h"

class Button;

/// Lets a key press the button on the same object, unless something covers the button's view:
///
///     <button type="GameKeyObserver" key="Confirm" text="locid.ok" on-click="OnSubmit"/>
class GameKeyObserver : public Component {
public:
    Ref<Button> button;
    GameKeyType key = GameKeyType::Back;
    GameKeyPosition moment = GameKeyPosition::Up;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine Register();
};
