#pragma once

#include <string>

/// The system's clipboard. It only works while the game has a window.
namespace Clipboard {

std::string Get();
bool Set(const std::string& text);

} // namespace Clipboard
