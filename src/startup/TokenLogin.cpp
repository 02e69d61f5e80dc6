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

/// Whether the server shut this player out, and gave a reason.
static bool IsBarred(const ApiError& error) {
    return error.status == 403 && error.isExplained;
}

/// Whether the server refused the token itself. Anything else may be over in a moment, also a 403 without a
/// reason, which comes from a network on the way.
static bool IsRejected(const ApiError& error) {
    return error.status == 401 || IsBarred(error);
}

void TokenLogin::Begin(std::string accountToken, Callback<> whenLoggedIn) {
    givenToken = std::move(accountToken);
    onLoggedIn = std::move(whenLoggedIn);
    autoRetry = 2;
    TryLogin();
}

TokenLogin::Attempt TokenLogin::MakeAttempt() const {
    using namespace StoreActions;
    const auto login = GameServerAPI::Store()->GetLoginData();
    if (!givenToken.empty()) return {"", LoginByAccountToken(givenToken)};
    if (!login->gameToken.empty()) return {"gameToken", GetPlayerStats()};
    if (!login->zemboToken.empty()) return {"zemboToken", LoginByZemboToken(login->zemboToken)};
    if (!login->accountToken.empty()) return {"accountToken", LoginByAccountToken(login->accountToken)};
    return {};
}

void TokenLogin::TryLogin() {
    const Attempt attempt = MakeAttempt();
    if (!attempt.action) return ShowEmailLogin();
    const std::string name = attempt.tokenName;
    attemptTime = Clock::RealTime();
    GameServerAPI::Dispatch(attempt.action,
                            {this, [this, name](const ActionPtr& action) { OnResult(name, action); }});
}

void TokenLogin::OnResult(const std::string& tokenName, const ActionPtr& action) {
    if (!action->error) return onLoggedIn();
    const ApiError& error = *action->error;
    if (!IsRejected(error)) return OnNoAnswer(error);

    const bool isTold = IsBarred(error) || (hasSignedIn && error.IsRefusal());
    if (isTold) refusal = error.errorMessage;
    if (refusal.empty()) refusal = LocText::Get(TextKeys::Message::MessageUnauthorized);
    givenToken.clear();
    // The next attempt must not find it any more.
    GameServerAPI::Dispatch(StoreActions::CleanupToken(tokenName), {this, &TokenLogin::TryLogin});
}

void TokenLogin::OnNoAnswer(const ApiError& error) {
    // Whoever has looked at a silent screen for long wants to choose.
    const bool wasQuick = Clock::RealTime() - attemptTime < 5;
    if (autoRetry > 0 && wasQuick) {
        --autoRetry;
        Later::Call(1, {this, &TokenLogin::TryLogin});
        return;
    }
    const Callback<bool> answered(this, [this](bool isRetry) { isRetry ? TryLogin() : ShowEmailLogin(); });
    TroublePopup::Show(error, answered, LocText::Get(TextKeys::ChangeAccount, "Switch account"));
}

void TokenLogin::ShowEmailLogin() {
    Log::Info("The login screen comes after {:.2f} s", Clock::RealTime());
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:email-login"));
    const LoginPanelData data{{this, &TokenLogin::OnSignedIn}, std::exchange(refusal, {})};
    UIManager::Instance()->Show(ViewNames::LoginPanel,
                                {.initData = data, .faderAlpha = 0.4f, .tapFaderToClose = false});
}

void TokenLogin::OnSignedIn() {
    hasSignedIn = true;
    UIManager::Instance()->Hide(ViewNames::LoginPanel);
    // What is left of the last login may be another player's.
    givenToken.clear();
    GameServerAPI::Dispatch(StoreActions::CleanupToken("gameToken"), {this, &TokenLogin::TryLogin});
}
