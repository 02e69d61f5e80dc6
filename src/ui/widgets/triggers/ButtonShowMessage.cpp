/*
 * Connects a button to a message popup for as long as the component is enabled. The texts are
 * translated at the click, so they follow the language of that moment.
 */
#include "ui/widgets/triggers/ButtonShowMessage.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Open.h"
#include "engine/ui/Button.h"
#include "localization/LocText.h"
#include "ui/framework/UIManager.h"

REFLECT(ButtonShowMessage, Component) {
    OPEN_FIELDS(title, confirm, message);
    OPTIONAL(button);
}

void ButtonShowMessage::OnEnabled() {
    if (!button) button = GetComponent<Button>();
    CommonExtensions::SetOnClick(button, {this, &ButtonShowMessage::OnClick});
}

void ButtonShowMessage::OnDisabled() {
    CommonExtensions::RemoveOnClick(button, {this, &ButtonShowMessage::OnClick});
}

void ButtonShowMessage::OnClick() {
    // OnClick is public and can also be called directly while the component is disabled.
    if (!IsEnabled()) return;
    // Each text is its own fallback, so "Notice" appears as it is if no such key exists.
    const auto translate = [](const std::string& text) { return LocText::Get(text, text); };
    UIManager::Instance()->ShowMessagePopup(translate(title), translate(message), {},
                                            {.confirmText = translate(confirm)});
}
