#pragma once

#include <string>

/// Short messages that disappear by themselves and don't interrupt the game.
namespace ToastHelper {

void Show(const std::string& message);
/// Shows the toast at the top of the screen, where it covers nothing that the player is working on.
void ShowTop(const std::string& message);

} // namespace ToastHelper
