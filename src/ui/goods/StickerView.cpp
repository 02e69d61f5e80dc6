/*
 * Fills a sticker's widgets from a copy of its data and turns button clicks into store actions.
 * The click handlers build their action from the copy that Setup stored, so Setup must run before
 * them. Both go through SendChange, which hands the action to ServerChange together with the call
 * that rereads the owned stickers.
 */
#include "ui/goods/StickerView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/RarityView.h"

REFLECT(StickerView, Component) {
    // Setup uses the icon without a check, so each layout must provide it, unlike the fields
    // below.
    FIELDS(icon);
    OPTIONAL(triggerText, rarityView, costView, selectedObject, activeGO, deactiveGO);
    METHODS(OnClick, OnActiveButtonClicked, OnDeactiveButtonClicked);
}

void StickerView::Setup(const ShopStickerData& sticker) {
    data = sticker;
    icon->SetSprite(UIHelper::Assets().GetSticker(sticker));
    CommonExtensions::SetText(triggerText, sticker.GetConditionText());
    if (rarityView) rarityView->Setup(sticker.rarity);
    if (costView) costView->Setup(CurrencyId::gold, sticker.price);
    // Each of these buttons leads to the other state.
    CommonExtensions::SetActive(activeGO, !sticker.isActive);
    CommonExtensions::SetActive(deactiveGO, sticker.isActive);
}

bool StickerView::IsSelected() const {
    // There is no separate flag for the selection: the active state of selectedObject is the
    // selection, so code that shows or hides this object changes it too.
    return CommonExtensions::IsActive(selectedObject);
}

void StickerView::SetSelected(bool value) {
    CommonExtensions::SetActive(selectedObject, value);
}

void StickerView::OnActiveButtonClicked() {
    SendChange(StoreActions::ActiveSticker(data.condition, data.name), activeGO);
}

void StickerView::OnDeactiveButtonClicked() {
    // The condition is enough here, without a name, since at most one sticker per condition is
    // active.
    SendChange(StoreActions::DeactiveSticker(data.condition), deactiveGO);
}

void StickerView::SendChange(const ActionPtr& action, const Ref<SceneObject>& button) {
    // The button for the opposite change is in the same place now, and mustn't get a second quick tap.
    const auto pause = [] { EventSystem::Pause(0.3); };
    // The button is dereferenced here, so a layout that calls one of the two click handlers must
    // also set activeGO or deactiveGO to match.
    change.Send({action}, {this, pause},
                {.reread = &StoreActions::GetOwnedStickers, .button = button->GetComponent<Selectable>()});
}
