#include "ui/keys/GameKeyObserver.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"

REFLECT(GameKeyObserver, Component) {
    OPTIONAL(button);
    FIELDS(key, moment);
}

void GameKeyObserver::OnEnabled() {
    if (!button) button = GetComponent<Button>();
    if (button) StartRoutine(Register());
}

/// Waits for the next frame, when the view of the button is in front.
Routine GameKeyObserver::Register() {
    co_await NextFrame();
    GameKeyController::Instance()->Register(*this);
}

void GameKeyObserver::OnDisabled() {
    StopRoutines(); // Register may still be waiting
    if (GameKeyController::InstanceExists()) GameKeyController::Instance()->Deregister(*this);
}
