#pragma once

#include <string>
#include <string_view>

/// What the Zembo hub answers when the player was asked to sign in.
struct SignInAnswer {
    std::string errorCode; ///< Empty when the player has signed in.
    std::string idToken;
    // The addresses of the player's wallet; each may be empty.
    std::string identity;
    std::string secondary;

    /// An answer without a token has an error code, whatever else is in it.
    static SignInAnswer Parse(std::string_view json);
};
