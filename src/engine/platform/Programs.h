#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <vector>

/// Starts programs of the system that do for us what a phone's services would: dialogs and notifications.
/// They get their arguments as they are; no shell reads them.
namespace Programs {

/// The first of the named programs that is installed; empty when none is.
std::string FindFirst(const std::vector<std::string>& names);

/// Starts a program, named first, with its arguments. `ended` is told on the main thread whether it succeeded
/// and what it printed.
void Start(std::vector<std::string> command, Callback<bool, std::string> ended = {});

} // namespace Programs
