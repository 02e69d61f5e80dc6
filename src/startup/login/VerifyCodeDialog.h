#pragma once

#include "startup/login/VerifyCodeData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class Graphic;
class InputField;
class Label;
class LocalizedText;

/// Asks for the code that an account requires as a second factor. Each digit has its own box.
class VerifyCodeDialog : public ViewOf<VerifyCodeData> {
protected:
    void OnBeforeShow(const VerifyCodeData& data) override;
    void OnShown() override;
    bool OnBack() override;

private:
    friend Reflection;

    /// Shows a countdown, and then the button that requests another code.
    Routine WaitForTimer();

    // For the code's input field
    void ShowCode(const std::string& code);
    void ClearHighlighters();

    // For the layout's buttons
    void OnSubmit();
    void OnCancel();
    void OnResend();

    /// Holds the typed code. It is invisible; `digits` show the code.
    Ref<InputField> codeInputField;
    // One for each digit of the code
    std::vector<Ref<Label>> digits;
    std::vector<Ref<Graphic>> highlighters;
    Ref<Label> errorText;
    Ref<LocalizedText> tmpResendTimer;
    Ref<SceneObject> buttonResend;

    VerifyCodeData viewData;
    RoutineHandle resendTimer;
};
