#pragma once

#include <string>
#include <string_view>

/// Tokens and keys with which anyone could act as the player. Each is written at once, to a file that only
/// the player can read. They are never logged.
namespace Secrets {

/// Returns an empty text if there is no such secret.
std::string Get(std::string_view key);

/// An empty text deletes the secret.
void Set(std::string_view key, std::string_view secret);

} // namespace Secrets
