#pragma once

#include "ui/framework/UIManager.h"

#include <string>

/// Opens views whose names come from outside, for example from links. This client may not have a view with
/// that name. Only layouts whose root is a BaseUIView are accepted.
namespace ViewDoor {

/// Shows the view. If this client doesn't have it, returns false and, by default, shows a toast about that.
bool Open(const std::string& viewName, const ShowOptions& options = {}, bool showsToastIfMissing = true);
/// The same for a page: it gets its own background, and all others are frozen until it closes.
bool OpenPage(const std::string& viewName, Any data = {});

} // namespace ViewDoor
