/*
 * Registers Close as a back handler while enabled. Close deactivates the object, which in turn
 * leads to OnDisabled and removes the handler.
 */
#include "ui/widgets/triggers/ClosesOnBack.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/EventSystem.h"

REFLECT(ClosesOnBack, Component) {}

void ClosesOnBack::OnEnabled() {
    EventSystem::PushBackHandler({this, &ClosesOnBack::Close});
}

void ClosesOnBack::OnDisabled() {
    EventSystem::RemoveBackHandler({this, &ClosesOnBack::Close});
}

void ClosesOnBack::Close() {
    GetObject()->SetActive(false);
}
