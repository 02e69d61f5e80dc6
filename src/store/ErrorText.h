#pragma once

#include <string>

struct ApiError;

/// What the player is told of a failure: a server's refusal in its own words, anything else in his language.
std::string ErrorText(const ApiError& error);

/// Whether asking again may help. A refusal stays, but for who has only asked too often.
bool IsRetryable(const ApiError& error);
