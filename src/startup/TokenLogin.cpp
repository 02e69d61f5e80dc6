#include "startup/TokenLogin.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "config/TextKeys.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "startup/TroublePopup.h"
#include "startup/login/LoginPanelData.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/UIManager.h"

REFLECT(TokenLogin, Component) {}

/// Whether the server has banned the player, and says why.
static bool IsBanned(const ApiError& error) {
    return error.status == 403 && error.isExplained;
}

/// Whether the server refused the token itself. Other errors may be temporary. That includes a 403 without an
/// explanation, which comes from a proxy or network in between.
static bool IsRejected(const ApiError& error) {
    return error.status == 401 || IsBanned(error);
}

void TokenLogin::LogIn(std::string accountToken, Callback<> whenLoggedIn) {
    givenToken = std::move(accountToken);
    onLoggedIn = std::move(whenLoggedIn);
    silentRetriesLeft = 2;
    TryLogin();
}

TokenLogin::Attempt TokenLogin::MakeAttempt() const {
    using namespace StoreActions;
    const auto login = GameServerAPI::Store()->GetLoginData();
    if (!givenToken.empty()) return {.action = LoginByAccountToken(givenToken)};
    // Any request can check whether the game token is still valid.
    if (!login->gameToken.empty()) return {.tokenName = "gameToken", .action = GetPlayerStats()};
    if (!login->zemboToken.empty())
        return {.tokenName = "zemboToken", .action = LoginByZemboToken(login->zemboToken)};
    if (!login->accountToken.empty())
        return {.tokenName = "accountToken", .action = LoginByAccountToken(login->accountToken)};
    return {};
}

void TokenLogin::TryLogin() {
    const Attempt attempt = MakeAttempt();
    if (!attempt.action) return ShowEmailLogin();
    const std::string name = attempt.tokenName;
    const auto onResult = [this, name](const ActionPtr& action) { OnResult(name, action); };
    attemptStartTime = Clock::RealTime();
    GameServerAPI::Dispatch(attempt.action, {this, onResult});
}

void TokenLogin::OnResult(const std::string& tokenName, const ActionPtr& action) {
    if (!action->error) return onLoggedIn();
    const ApiError& error = *action->error;
    if (!IsRejected(error)) return OnServerFailure(error);

    // Players needn't know why an old token was refused, except if they're banned.
    const bool hasReason = IsBanned(error) || (hasSignedIn && error.IsRefusal());
    if (hasReason) refusal = error.errorMessage;
    if (refusal.empty()) refusal = LocText::Get(TextKeys::Message::MessageUnauthorized);
    // The next attempt must use another token. `givenToken` is tried first, so it is the refused one or
    // already empty. It isn't stored, so it has no name, and CleanupToken then deletes nothing.
    givenToken.clear();
    GameServerAPI::Dispatch(StoreActions::CleanupToken(tokenName), {this, &TokenLogin::TryLogin});
}

void TokenLogin::OnServerFailure(const ApiError& error) {
    // After a long wait, the player gets a choice instead of another silent retry.
    constexpr double longWait = 5;
    const bool wasQuick = Clock::RealTime() - attemptStartTime < longWait;
    if (silentRetriesLeft > 0 && wasQuick) {
        --silentRetriesLeft;
        Later::Call(1, {this, &TokenLogin::TryLogin});
        return;
    }
    const auto onAnswer = [this](bool isRetry) {
        if (isRetry) {
            TryLogin();
        } else {
            ShowEmailLogin();
        }
    };
    TroublePopup::Show(error, {this, onAnswer}, LocText::Get(TextKeys::ChangeAccount, "Switch account"));
}

void TokenLogin::ShowEmailLogin() {
    Log::Info("Showing the login screen after {:.2f} s", Clock::RealTime());
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:email-login"));
    const std::string notice = std::exchange(refusal, {});
    const LoginPanelData data{.onLoggedIn = {this, &TokenLogin::OnSignedIn}, .notice = notice};
    UIManager::Instance()->Show(ViewNames::LoginPanel,
                                {.initData = data, .faderAlpha = 0.4f, .tapFaderToClose = false});
}

void TokenLogin::OnSignedIn() {
    hasSignedIn = true;
    UIManager::Instance()->Hide(ViewNames::LoginPanel);
    // The old tokens may belong to another player.
    givenToken.clear();
    GameServerAPI::Dispatch(StoreActions::CleanupToken("gameToken"), {this, &TokenLogin::TryLogin});
}
