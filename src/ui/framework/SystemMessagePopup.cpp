/*
 * Shows a message that the player confirms with one button. Show fills in the labels and stores
 * the action; the button, or Escape through OnBack, leads to OnOKButtonClicked, which hides the
 * popup and runs the action. OnCreated saves the layout's caption first, since Show overwrites
 * that label.
 */
#include "ui/framework/SystemMessagePopup.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Label.h"

REFLECT(SystemMessagePopup, BaseUIView) {
    FIELDS(headerText, messageText, confirmText);
    METHODS(OnOKButtonClicked);
}

void SystemMessagePopup::OnCreated() {
    defaultConfirmText = confirmText->GetText();
}

void SystemMessagePopup::OnShown() {
    // Selected, so that the Return key presses it.
    EventSystem::Select(confirmText->GetObject()->GetParent());
}

bool SystemMessagePopup::OnBack() {
    if (closesOnBack) OnOKButtonClicked();
    return closesOnBack;
}

void SystemMessagePopup::Show(const std::string& header, const std::string& message,
                              const std::string& confirmCaption, Callback<> action) {
    headerText->SetText(header);
    // An empty header hides the label's whole parent, not just the label.
    headerText->GetObject()->GetParent()->SetActive(!header.empty());
    messageText->SetText(message);
    confirmText->SetText(confirmCaption.empty() ? defaultConfirmText : confirmCaption);
    buttonCallback = std::move(action);
}

void SystemMessagePopup::OnOKButtonClicked() {
    // Hidden first, so that the action may show the popup again.
    const Callback<> action = std::exchange(buttonCallback, {});
    Hide();
    action();
}
