#pragma once

#include <string>

/// Short messages that come, are read and go, while the game goes on under them.
namespace ToastHelper {

void Show(const std::string& message);
/// At the upper edge, where a toast hides nothing that the player is working on.
void ShowTop(const std::string& message);

} // namespace ToastHelper
