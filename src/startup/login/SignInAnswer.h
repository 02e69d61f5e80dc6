#pragma once

#include <string>
#include <string_view>

/// The Zembo hub's answer to a request to sign in
struct SignInAnswer {
    std::string errorCode; ///< Empty if the player has signed in
    std::string idToken;
    // The addresses of the player's wallet. Each may be empty.
    std::string identity;
    std::string secondary;

    /// The result always has a token or an error code.
    static SignInAnswer Parse(std::string_view json);
};
