/*
 * Switches between three marks. Each call sets all three, so the previous state doesn't matter.
 */
#include "modes/coliseum/ColiseumPointer.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(ColiseumPointer, Component) {
    FIELDS(goPending, goReady, goReadySame);
}

void ColiseumPointer::SetReady(State state) {
    goPending->SetActive(state == State::Pending);
    goReady->SetActive(state == State::Ready);
    goReadySame->SetActive(state == State::ReadySame);
}
