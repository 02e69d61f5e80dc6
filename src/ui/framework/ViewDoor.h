#pragma once

#include "ui/framework/UIManager.h"

#include <string>

/// Opens views by names from outside, such as those in links. This client may lack such a view. Only layouts
/// whose root is a BaseUIView are accepted.
namespace ViewDoor {

/// Shows the view. If this client doesn't have it, returns false and, by default, shows a toast about that.
bool Open(const std::string& viewName, const ShowOptions& options = {}, bool showsToastIfMissing = true);
/// The same for a page: it gets its own background, and all others are frozen until it closes.
bool OpenPage(const std::string& viewName, Any data = {});

} // namespace ViewDoor
