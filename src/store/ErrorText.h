#pragma once

#include <string>

struct ApiError;

/// The message for the player: a server's refusal in its own words, and any other error in
/// the player's language.
std::string ErrorText(const ApiError& error);

/// Whether a retry may succeed. Refusals are final, except for "too many requests".
bool IsRetryable(const ApiError& error);
