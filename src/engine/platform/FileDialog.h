#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Lets the player choose a file or folder in the system's own dialog, while the game goes on.
namespace FileDialog {

enum class Kind { Open, Save, Folder };

/// `chosen` gets the path later, on the main thread; an empty one when the player cancels or no dialog is
/// installed. The dialog begins at `start`, a folder or a file that need not exist.
void Show(Kind kind, const std::string& title, const std::string& start, Callback<std::string> chosen);

} // namespace FileDialog
