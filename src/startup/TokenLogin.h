#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"

#include <string>

/// Signs the player in with what he used before: a game token, else one of the hub, else one of his account.
/// When the server refuses them, or there is none, he signs in anew. The splash scene has one.
class TokenLogin : public Component {
public:
    /// Calls back when there is a game token that works. A developer may give an account's token, which then
    /// comes first.
    void LogIn(std::string accountToken, Callback<> onLoggedIn);

private:
    /// A token that the player has, and the request that shows whether it is good.
    struct Attempt {
        const char* tokenName = "";
        ActionPtr action;
    };
    /// With the best token; empty when there is none.
    Attempt MakeAttempt() const;

    void TryLogin();
    void OnResult(const std::string& tokenName, const ActionPtr& action);
    /// The server didn't get to judge the token, which is kept.
    void OnServerFailure(const ApiError& error);

    void ShowEmailLogin();
    void OnSignedIn();

    Callback<> onLoggedIn;
    std::string givenToken;
    /// Failures that the player isn't told of.
    int silentRetriesLeft = 0;
    double attemptStartTime = 0; ///< When the last attempt began.
    /// Why he has to sign in again.
    std::string refusal;
    bool hasSignedIn = false; ///< just now, so that the token can't be old
};
