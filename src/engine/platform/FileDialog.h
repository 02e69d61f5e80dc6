#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Lets the player choose a file or folder in a dialog of the system, while the game continues.
namespace FileDialog {

enum class Kind { Open, Save, Folder };

/// Calls `chosen` on the main thread with the chosen path. The path is empty if the player cancels or no
/// dialog is installed. The dialog opens at `start`, a folder or a file that needn't exist.
void Show(Kind kind, const std::string& title, const std::string& start, Callback<std::string> chosen);

} // namespace FileDialog
