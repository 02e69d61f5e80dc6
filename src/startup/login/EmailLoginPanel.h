#pragma once

#include "startup/login/LoginPanelData.h"
#include "store/StoreAction.h"
#include "ui/framework/ViewOf.h"

#include <string>

class InputField;
class Label;

/// Signs in players who have no valid token: by email, with a captcha and perhaps a second factor, or through
/// the Zembo hub.
///
///     UIManager::Instance()->Show(ViewNames::LoginPanel,
///                                 {.initData = LoginPanelData{{this, &TokenLogin::OnSignedIn}},
///                                  .tapFaderToClose = false});
///
/// It closes itself before it calls back.
class EmailLoginPanel : public ViewOf<LoginPanelData> {
protected:
    void OnBeforeShow(const LoginPanelData& login) override;
    void OnShown() override;

private:
    friend Reflection;

    // Each of these steps starts the next one. After an error, the player starts again from the panel, with
    // a new captcha.
    void OnLogin();
    void RequestCaptcha();
    void OnCaptchaReceived(const ActionPtr& action);
    void SubmitCaptcha(int angle);
    void OnCaptchaChecked(const ActionPtr& action);
    void OnEmailLoginResult(const ActionPtr& action);
    void ShowVerifyCodeDialog(const std::string& mfaToken, const std::string& error = "");
    void Verify2FA(const std::string& passCode, const std::string& mfaToken);
    void FinishLogin();

    /// Closes the panel after either kind of login, and calls `onLoggedIn`.
    void Leave();
    /// Signs in with the practice account. The layout passes its email and password.
    void OnPractice(const std::string& email, const std::string& password);

    /// Shows the message next to the field, and moves the focus there.
    void ShowError(InputField& field, const std::string& message);
    void ClearErrors();
    /// For errors that don't concern one of the fields.
    void ShowTrouble(const ApiError& error);
    void SelectLoginButton();

    Ref<Label> notice;
    Ref<InputField> emailInput;
    Ref<InputField> passwordInput;
    Ref<Label> emailError;
    Ref<Label> passwordError;
    Ref<SceneObject> btnLogin;
    /// Visible only with a practice server
    Ref<SceneObject> practice;

    Callback<> onLoggedIn;
    std::string pendingCaptchaId;
};
