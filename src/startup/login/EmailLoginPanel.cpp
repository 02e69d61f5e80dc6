/*
 * Logs the player in by email through a chain of requests: fetch a captcha, submit its angle, send
 * the login with the resulting token and, if the account needs it, verify a second factor. Each
 * result handler starts the next step, and success ends in FinishLogin. The email and password
 * stay in their inputs during the chain and are read only when the login is sent, so they must not
 * be cleared earlier. A retry or a resent code starts again at the captcha.
 */
#include "startup/login/EmailLoginPanel.h"

#include "app/constants/GameConstants.h"
#include "app/util/PasswordHash.h"
#include "config/EnvironmentConfig.h"
#include "config/TextKeys.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Json.h"
#include "engine/net/Address.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "matchmaking/captcha/CaptchaViewData.h"
#include "startup/TroublePopup.h"
#include "startup/login/VerifyCodeData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/framework/UIManager.h"

REFLECT(EmailLoginPanel, BaseUIView) {
    FIELDS(notice, emailInput, passwordInput, emailError, passwordError, btnLogin, practice);
    METHODS(OnLogin, OnPractice, Leave, ClearErrors);
}

namespace {

constexpr LocText::Text captchaFailed{"locid.login.captcha.failed",
                                      "Captcha verification failed, try again!"};

/// The account service's error code for accounts that require a second factor
constexpr int secondFactorNeeded = 400025;

// An address that can't be parsed counts as no practice server, so the practice controls stay
// hidden.
bool IsPracticeServer() {
    const auto server = Address::Parse(EnvironmentConfig::TiravoPrefix);
    return server && server->IsLoopback();
}

/// Returns the body of an error from the account service. Absent for errors from anywhere else.
Json ReadLoginError(const ApiError& error) {
    // An error without a body is parsed as an empty text, so it takes the same path as a body
    // without a code.
    const Json body = Json::Parse(error.json.value_or(""));
    // An integer `code` marks the service's own errors. Callers can tell the empty result from a
    // real body with IsObject.
    return body["code"].IsInteger() ? body : Json();
}

/// The translated message for the error's code, or else the general text for such errors.
std::string GetErrorText(const ApiError& error) {
    // For example, code 400025 gives the key "locid.login.error.400025".
    const std::string code = ReadLoginError(error)["code"].ToText();
    return LocText::Get("locid.login.error." + code, ErrorText(error));
}

} // namespace

void EmailLoginPanel::OnBeforeShow(const LoginPanelData& login) {
    onLoggedIn = login.onLoggedIn;
    notice->SetText(login.notice);
    notice->GetObject()->SetActive(!login.notice.empty());
    // FinishLogin stored this email after the last successful login. The password is not stored,
    // so its input starts empty.
    emailInput->SetTextSilently(Preferences::GetText(GameConstants::usernameTag));
    passwordInput->SetTextSilently("");
    practice->SetActive(IsPracticeServer());
    ClearErrors();
}

void EmailLoginPanel::OnShown() {
    const bool hasEmail = !emailInput->GetText().empty();
    const auto& nextInput = hasEmail ? passwordInput : emailInput;
    nextInput->Activate();
}

// Fills in the inputs and takes the normal path, so practice logins also pass the checks and the
// captcha.
void EmailLoginPanel::OnPractice(const std::string& email, const std::string& password) {
    emailInput->SetText(email);
    passwordInput->SetText(password);
    OnLogin();
}

void EmailLoginPanel::OnLogin() {
    // The email comes first: if both inputs are empty, only the email is marked and focused, and
    // no request is sent.
    for (InputField* field : {&*emailInput, &*passwordInput}) {
        if (field->GetText().empty())
            return ShowError(*field, LocText::Get(TextKeys::Message::LoginEmptyInfo));
    }
    RequestCaptcha();
}

// Also the entry point for retries and for resending a code. These skip the check for empty
// inputs, which OnLogin has already made.
void EmailLoginPanel::RequestCaptcha() {
    ClearErrors();
    UIManager::Instance()->ShowLoading();
    GameServerAPI::Dispatch(StoreActions::LoginCheckCaptcha(),
                            ActionCallback(this, &EmailLoginPanel::OnCaptchaReceived));
}

void EmailLoginPanel::OnCaptchaReceived(const ActionPtr& action) {
    // Comes before the error check, so that the loading sign also goes away when the request
    // failed.
    UIManager::Instance()->HideLoading();
    if (action->error) return ShowTrouble(*action->error);
    const Json& puzzle = action->answer;
    // Kept in a member because the captcha view returns only the angle, while the submission needs
    // both.
    pendingCaptchaId = puzzle["id"].Text();
    const CaptchaViewData captcha{.ImageBase64 = puzzle["image"].Text(),
                                  .OnCompleled = {this, &EmailLoginPanel::SubmitCaptcha}};
    UIManager::Instance()->Show(ViewNames::RotateCaptcha,
                                {.layerType = LayerType::Toast, .initData = captcha});
}

void EmailLoginPanel::SubmitCaptcha(int angle) {
    // OnCaptchaChecked must hide the loading sign under this same name.
    UIManager::Instance()->ShowLoading("submit-captcha");
    GameServerAPI::Dispatch(StoreActions::LoginSubmitCaptcha(pendingCaptchaId, angle),
                            ActionCallback(this, &EmailLoginPanel::OnCaptchaChecked));
}

void EmailLoginPanel::OnCaptchaChecked(const ActionPtr& action) {
    UIManager::Instance()->HideLoading("submit-captcha");
    if (action->error) return ShowTrouble(*action->error);
    const Json& check = action->answer;
    // Anything but "right" counts as a failure, including an answer without a status. The player
    // then has to press the login button again, which fetches a new captcha.
    if (check["result"]["status"].Text() != "right") {
        UIManager::Instance()->ShowMessagePopup("", captchaFailed(),
                                                {this, &EmailLoginPanel::SelectLoginButton});
        return;
    }
    UIManager::Instance()->ShowLoading();
    // The request carries the SHA-256 digest as 64 hex digits instead of the typed password.
    const std::string password = PasswordHash::Sha256Hex(passwordInput->GetText());
    GameServerAPI::Dispatch(
        StoreActions::LoginByEmail(emailInput->GetText(), password, check["token"].Text()),
        ActionCallback(this, &EmailLoginPanel::OnEmailLoginResult));
}

void EmailLoginPanel::OnEmailLoginResult(const ActionPtr& action) {
    UIManager::Instance()->HideLoading();
    if (!action->error) return FinishLogin();
    const Json body = ReadLoginError(*action->error);
    const std::string mfaToken = body["details"]["mfaToken"].Text();
    // The dialog needs the token to verify a code. Without one, even this error code is shown as
    // an ordinary login error below.
    if (body["code"].Integer() == secondFactorNeeded && !mfaToken.empty()) {
        ShowVerifyCodeDialog(mfaToken);
    } else if (body.IsObject()) {
        // Errors from the account service appear at the password input, whatever their code.
        // Errors from elsewhere have no such body and get a popup with a retry.
        ShowError(*passwordInput, GetErrorText(*action->error));
    } else {
        ShowTrouble(*action->error);
    }
}

void EmailLoginPanel::ShowVerifyCodeDialog(const std::string& mfaToken, const std::string& error) {
    // The token is captured by value, because the code is submitted long after this call has
    // returned.
    const auto onSubmit = [this, mfaToken](const std::string& code) { Verify2FA(code, mfaToken); };
    // The service sends a new code only after a new login.
    const VerifyCodeData data{
        .onSubmit = {this, onSubmit}, .onResend = {this, &EmailLoginPanel::RequestCaptcha}, .error = error};
    UIManager::Instance()->Show(ViewNames::VerifyCodeDialog, {.initData = data, .tapFaderToClose = false});
}

void EmailLoginPanel::Verify2FA(const std::string& passCode, const std::string& mfaToken) {
    UIManager::Instance()->ShowLoading();
    const auto onResult = [this, mfaToken](const ActionPtr& action) {
        UIManager::Instance()->HideLoading();
        if (action->error) {
            // Any failure reopens the dialog with the same token and the reason, so the player can
            // enter another code without a new captcha.
            ShowVerifyCodeDialog(mfaToken, GetErrorText(*action->error));
        } else {
            FinishLogin();
        }
    };
    GameServerAPI::Dispatch(StoreActions::Verify2FA(passCode, mfaToken), ActionCallback(this, onResult));
}

void EmailLoginPanel::FinishLogin() {
    // Stored only after a successful login, so a mistyped address isn't suggested next time.
    Preferences::SetText(GameConstants::usernameTag, emailInput->GetText());
    Leave();
}

void EmailLoginPanel::Leave() {
    passwordInput->SetTextSilently("");
    Hide();
    onLoggedIn();
}

void EmailLoginPanel::ShowError(InputField& field, const std::string& message) {
    // Clears both inputs first, so that at most one is marked at a time.
    ClearErrors();
    field.SetWrong(true);
    // The label is chosen by comparing addresses, so any field other than the email input gets the
    // password's label.
    const auto& label = &field == emailInput ? emailError : passwordError;
    label->SetText(message);
    field.Activate();
}

void EmailLoginPanel::ClearErrors() {
    for (const auto& field : {emailInput, passwordInput}) field->SetWrong(false);
    for (const auto& label : {emailError, passwordError}) label->SetText("");
}

void EmailLoginPanel::ShowTrouble(const ApiError& error) {
    const auto onAnswer = [this](bool isRetry) {
        if (isRetry) {
            // Starts over with a new captcha, whichever request of the chain has failed.
            RequestCaptcha();
        } else {
            SelectLoginButton();
        }
    };
    // Naming "Cancel" as the other choice replaces "Exit", so the player returns to the panel, and
    // the back key may close the popup.
    TroublePopup::Show(error, {this, onAnswer}, LocText::Cancel());
}

void EmailLoginPanel::SelectLoginButton() {
    EventSystem::Select(btnLogin);
}
