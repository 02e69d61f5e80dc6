/*
 * Shows or hides a page by switching the active state of the whole object it sits on.
 */
#include "ui/loading/BasePage.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(BasePage, Component) {
    METHODS(Show, Hide);
}

void BasePage::Show() {
    GetObject()->SetActive(true);
}
void BasePage::Hide() {
    GetObject()->SetActive(false);
}
