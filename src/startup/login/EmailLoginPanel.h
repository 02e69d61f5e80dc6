#pragma once

#include "startup/login/LoginPanelData.h"
#include "store/StoreAction.h"
#include "ui/framework/ViewOf.h"

#include <string>

class InputField;
class Label;

/// The way in for players whom no stored token signs in: by e-mail, with a captcha and perhaps a second
/// factor, or through the Zembo hub.
///
///     UIManager::Instance()->Show(ViewNames::LoginPanel,
///                                 {.initData = LoginPanelData{{this, &TokenLogin::OnSignedIn}},
///                                  .tapFaderToClose = false});
///
/// It is gone when it calls back.
class EmailLoginPanel : public ViewOf<LoginPanelData> {
protected:
    void OnBeforeShow(const LoginPanelData& login) override;
    void OnShown() override;

private:
    friend Reflection;

    // Each step begins the next. Whatever goes wrong leads back to the panel, and every try has a captcha of
    // its own.
    void OnLogin();
    void RequestCaptcha();
    void OnCaptchaReceived(const ActionPtr& action);
    void SubmitCaptcha(int angle);
    void OnCaptchaChecked(const ActionPtr& action);
    void OnEmailLoginResult(const ActionPtr& action);
    void ShowVerifyCodeDialog(const std::string& mfaToken, const std::string& error = "");
    void Verify2FA(const std::string& passCode, const std::string& mfaToken);
    void FinishLogin();

    /// Hands over to who showed it, after either way.
    void Leave();
    /// Signs in with the account that the panel offers.
    void OnPractice(const std::string& email, const std::string& password);

    /// Says at a field what to do there.
    void ShowError(InputField& field, const std::string& message);
    void ClearErrors();
    /// For what no field can help with.
    void ShowTrouble(const ApiError& error);
    void SelectLoginButton();

    Ref<Label> notice;
    Ref<InputField> emailInput;
    Ref<InputField> passwordInput;
    Ref<Label> emailError;
    Ref<Label> passwordError;
    Ref<SceneObject> btnLogin;
    /// Seen only with the practice server.
    Ref<SceneObject> practice;

    Callback<> onLoggedIn;
    std::string pendingCaptchaId;
};
