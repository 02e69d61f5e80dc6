/*
 * Asks the player a question with two answers. Show fills in the texts and stores the action;
 * either button, or Escape through OnBack, then leads to Answer, which records the result, hides
 * the popup and runs the action. OnCreated has to run before Show, because it saves the layout's
 * captions before they are overwritten.
 */
#include "ui/framework/SystemConfirmPopup.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"

REFLECT(SystemConfirmPopup, BaseUIView) {
    FIELDS(messageText, confirmText, cancelText);
    OPTIONAL(titleText);
    METHODS(OnOKButtonClicked, OnCancelButtonClicked);
}

void SystemConfirmPopup::OnCreated() {
    defaultConfirmText = confirmText->GetText();
    defaultCancelText = cancelText->GetText();
}

bool SystemConfirmPopup::OnBack() {
    if (closesOnBack) OnCancelButtonClicked();
    return closesOnBack;
}

void SystemConfirmPopup::Show(const std::string& title, const std::string& message,
                              const std::string& confirmCaption, const std::string& cancelCaption,
                              Callback<bool> action) {
    if (titleText) {
        titleText->SetText(title);
        titleText->GetObject()->GetParent()->SetActive(!title.empty());
    }
    messageText->SetText(message);
    confirmText->SetText(confirmCaption.empty() ? defaultConfirmText : confirmCaption);
    cancelText->SetText(cancelCaption.empty() ? defaultCancelText : cancelCaption);
    confirmCallback = std::move(action);
    Result.reset();
}

void SystemConfirmPopup::Answer(bool isConfirmed) {
    // Hidden first, so that the action may show the popup again.
    const Callback<bool> action = std::exchange(confirmCallback, {});
    // Set before the action runs: if the action calls Show again, the reset there must not be
    // overwritten by the old answer.
    Result = isConfirmed;
    Hide();
    action(isConfirmed);
}
