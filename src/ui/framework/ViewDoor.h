#pragma once

#include "ui/framework/UIManager.h"

#include <string>

/// The door to screens that may still be missing, for buttons, links and whoever leads somewhere. A screen
/// can be opened as soon as its layout is there. Only layouts whose root is a BaseUIView are screens.
namespace ViewDoor {

/// Shows the view. When there is none yet, the result is false, and the player is told that it opens soon.
bool Open(const std::string& viewName, const ShowOptions& options = {}, bool tellsWhenMissing = true);
/// The same for a page: it has a background of its own, and all others wait until it is closed.
bool OpenPage(const std::string& viewName, Any data = {});

} // namespace ViewDoor
