/*
 * Fills the popup's two labels from its data before it is shown.
 */
#include "ui/widgets/texts/CommonInfoPopup.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(CommonInfoPopup, BaseUIView) {
    FIELDS(titleText, messageText);
}

void CommonInfoPopup::OnBeforeShow(const CommonInfoPopupData& info) {
    titleText->SetText(info.title);
    messageText->SetText(info.msg);
}
