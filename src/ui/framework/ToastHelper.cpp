/*
 * Shows short messages through UIManager on the toast layer. The two public functions differ only
 * in the view they name.
 */
#include "ui/framework/ToastHelper.h"

#include "config/ViewNames.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/ToastMessage.h"

static void ShowToast(const char* viewName, const std::string& message) {
    // Skip the toast while the scene is ending, since nobody could read it.
    if (!UIManager::Instance()->GetObject()->IsActiveInTree()) return;
    // The fader's alpha is 0, so that a toast doesn't darken what lies below it.
    UIManager::Instance()->Show(
        viewName,
        {.layerType = LayerType::Toast, .initData = ToastMessageData{.msg = message}, .faderAlpha = 0});
}

void ToastHelper::Show(const std::string& message) {
    ShowToast(ViewNames::ToastMessage, message);
}
void ToastHelper::ShowTop(const std::string& message) {
    ShowToast(ViewNames::ToastMessageTop, message);
}
