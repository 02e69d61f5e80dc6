#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"

#include <string>

/// Signs the player in with a stored token: a game token, or else one of the hub, or else one of the
/// player's account. If there is none, or the server refuses them all, shows the login panel. It is a part
/// of the splash scene.
class TokenLogin : public Component {
public:
    /// Calls back when there is a valid game token. A developer can pass an account token, which
    /// is tried first.
    void LogIn(std::string accountToken, Callback<> onLoggedIn);

private:
    /// A stored token, and the request that checks whether it is valid
    struct Attempt {
        const char* tokenName = "";
        ActionPtr action;
    };
    /// Returns an attempt with the next token to try. Its `action` is null if there is none.
    Attempt MakeAttempt() const;

    void TryLogin();
    void OnResult(const std::string& tokenName, const ActionPtr& action);
    /// Handles errors that don't concern the token, which is kept.
    void OnServerFailure(const ApiError& error);

    void ShowEmailLogin();
    void OnSignedIn();

    Callback<> onLoggedIn;
    std::string givenToken;
    int silentRetriesLeft = 0;
    double attemptStartTime = 0;
    /// Why the player has to sign in again; shown in the login panel
    std::string refusal;
    bool hasSignedIn = false; ///< Whether the player has just used the login panel, so that the token is new
};
