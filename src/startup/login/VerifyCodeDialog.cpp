/*
 * Collects the typed code and passes it to a callback in viewData. Showing the dialog resets the
 * field and starts a countdown, after which the player can request another code. The back action
 * takes the same path as the cancel button.
 */
#include "startup/login/VerifyCodeDialog.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/LocalizedText.h"

REFLECT(VerifyCodeDialog, BaseUIView) {
    FIELDS(codeInputField, digits, highlighters, errorText, tmpResendTimer, buttonResend);
    METHODS(ShowCode, ClearHighlighters, OnSubmit, OnCancel, OnResend);
}

void VerifyCodeDialog::OnBeforeShow(const VerifyCodeData& data) {
    viewData = data;
    codeInputField->SetText("");
    ClearHighlighters();
    errorText->SetText(viewData.error);
    // A countdown from the last showing would otherwise go on beside the new one and change the
    // same label and button.
    resendTimer.Stop();
    resendTimer = StartRoutine(WaitForTimer());
}

void VerifyCodeDialog::OnShown() {
    codeInputField->Activate();
}

bool VerifyCodeDialog::OnBack() {
    OnCancel();
    return true;
}

Routine VerifyCodeDialog::WaitForTimer() {
    constexpr double step = 0.25;
    tmpResendTimer->GetObject()->SetActive(true);
    buttonResend->SetActive(false);
    for (double remain = 20; remain > 0; remain -= step) {
        // The cast drops the fraction: the label starts at 20, changes to 19 after a quarter of a
        // second, and shows 0 during the last three steps.
        tmpResendTimer->SetTokens({static_cast<int>(remain)});
        co_await Seconds(step);
    }
    tmpResendTimer->GetObject()->SetActive(false);
    buttonResend->SetActive(true);
}

void VerifyCodeDialog::ShowCode(const std::string& code) {
    for (std::size_t i = 0; i < digits.size(); ++i)
        digits[i]->SetText(i < code.size() ? code.substr(i, 1) : "");
    // Marks the box for the next digit. With six boxes, two digits mark index 2, and a full code
    // stays on index 5.
    const std::size_t next = std::min(code.size(), highlighters.size() - 1);
    for (std::size_t i = 0; i < highlighters.size(); ++i) highlighters[i]->SetEnabled(i == next);
}

void VerifyCodeDialog::ClearHighlighters() {
    for (const auto& one : highlighters) one->SetEnabled(false);
}

void VerifyCodeDialog::OnSubmit() {
    const std::string code = codeInputField->GetText();
    if (code.empty()) return codeInputField->Activate();
    // Hidden before the callback, since that may show the dialog again.
    Hide();
    viewData.onSubmit(code);
}

void VerifyCodeDialog::OnCancel() {
    Hide();
    viewData.onCancel();
}

void VerifyCodeDialog::OnResend() {
    Hide();
    viewData.onResend();
}
