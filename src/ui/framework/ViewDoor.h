#pragma once

#include "ui/framework/UIManager.h"

#include <string>

/// The door for links and other names from outside, which may mean a screen that this client doesn't have.
/// Only layouts whose root is a BaseUIView are screens.
namespace ViewDoor {

/// Shows the view. When there is none yet, the result is false, and the player is told that it opens soon.
bool Open(const std::string& viewName, const ShowOptions& options = {}, bool showsToastIfMissing = true);
/// The same for a page: it has a background of its own, and all others wait until it is closed.
bool OpenPage(const std::string& viewName, Any data = {});

} // namespace ViewDoor
