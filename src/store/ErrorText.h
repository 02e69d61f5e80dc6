#pragma once

#include <string>

struct ApiError;

/// Returns the message for the player, in the player's language. Only refusals that have no translation are
/// shown in the server's own words.
std::string ErrorText(const ApiError& error);

/// Whether a retry may succeed. Refusals are final, except for "too many requests".
bool IsRetryable(const ApiError& error);
