#pragma once

#include <string>
#include <string_view>

/// Tokens and keys that let their owner act as the player. Each lies in a file that only the player can read,
/// and is written at once. None is ever logged.
namespace Secrets {

/// Empty when there is none.
std::string Get(std::string_view key);

/// An empty text deletes the secret.
void Set(std::string_view key, std::string_view secret);

} // namespace Secrets
