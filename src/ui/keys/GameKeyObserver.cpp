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

/// By then the view that it belongs to is shown.
Routine GameKeyObserver::Register() {
    co_await NextFrame();
    GameKeyController::Instance()->Register(*this);
}

void GameKeyObserver::OnDisabled() {
    StopRoutines(); // it may not have registered yet
    if (GameKeyController::InstanceExists()) GameKeyController::Instance()->Deregister(*this);
}
