#pragma once

#include <string>

/// The system's clipboard. It needs the game's window.
namespace Clipboard {

std::string Get();
bool Set(const std::string& text);

} // namespace Clipboard
