/*
 * Leads from the chest's description to the coliseum. It closes itself and the `DoNotUsePopup`
 * layer before it opens the page.
 */
#include "modes/coliseum/ColiseumChestInfoView.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/ViewDoor.h"

REFLECT(ColiseumChestInfoView, BaseUIView) {
    METHODS(OnClickVisitEvent);
}

void ColiseumChestInfoView::OnClickVisitEvent() {
    Hide();
    UIManager::Instance()->HideAll(LayerType::DoNotUsePopup);
    ViewDoor::OpenPage(ViewNames::Coliseum);
}
