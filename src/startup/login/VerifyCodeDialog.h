#pragma once

#include "startup/login/VerifyCodeData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class Graphic;
class InputField;
class Label;
class LocalizedText;

/// Asks for the code that an account has as its second factor. Its digits stand in places of their own.
class VerifyCodeDialog : public ViewOf<VerifyCodeData> {
protected:
    void OnBeforeShow(const VerifyCodeData& data) override;
    void OnShown() override;
    bool OnBack() override;

private:
    friend Reflection;

    /// Another code can be asked for after a while.
    Routine WaitForTimer();

    // The code field
    void ShowCode(const std::string& code);
    void ClearHighlighters();

    // The buttons
    void OnSubmit();
    void OnCancel();
    void OnResend();

    /// Holds the code. It is invisible itself.
    Ref<InputField> codeInputField;
    // One for each place of the code
    std::vector<Ref<Label>> digits;
    std::vector<Ref<Graphic>> highlighters;
    Ref<Label> errorText;
    Ref<LocalizedText> tmpResendTimer;
    Ref<SceneObject> buttonResend;

    VerifyCodeData viewData;
    RoutineHandle resendTimer;
};
