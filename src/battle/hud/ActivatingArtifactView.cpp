/*
 * Switches its own scene object on with the given artifact's aim hint and off again, so the
 * object's active state also tells whether aiming is on.
 */
#include "battle/hud/ActivatingArtifactView.h"

#include "battle/hud/ArtifactName.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"

REFLECT(ActivatingArtifactView, Component) {
    FIELDS(hintText);
}

void ActivatingArtifactView::Show(const std::string& artifact) {
    GetObject()->SetActive(true);
    hintText->SetText(ArtifactName(artifact).GetAimHint());
}

void ActivatingArtifactView::Hide() {
    GetObject()->SetActive(false);
}
