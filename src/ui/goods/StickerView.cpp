#include "ui/goods/StickerView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(StickerView, Component) {
    FIELDS(icon);
    OPTIONAL(triggerText, selectedObject);
    METHODS(OnClick);
}

void StickerView::Setup(const ShopStickerData& sticker) {
    data = sticker;
    icon->SetSprite(UIHelper::Assets().GetSticker(sticker));
    CommonExtensions::SetText(triggerText, sticker.GetTrigger());
}

bool StickerView::IsSelected() const {
    return CommonExtensions::IsActive(selectedObject);
}

void StickerView::SetSelected(bool value) {
    CommonExtensions::SetActive(selectedObject, value);
}
