#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <vector>

/// Starts other programs for dialogs and notifications, which are functions of the system on phones.
/// Arguments are passed unchanged, without a shell.
namespace Programs {

/// Returns the first of these programs that is installed; empty if none is.
std::string FindFirst(const std::vector<std::string>& names);

/// Starts a program. `command` is its name and its arguments. `ended` is called on the main thread. Its
/// arguments are whether the program has succeeded, and what it has printed.
void Start(std::vector<std::string> command, Callback<bool, std::string> ended = {});

} // namespace Programs
