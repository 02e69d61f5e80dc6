#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Ensures that only one instance of the program works with the same data. A second one passes its message to
/// the first and exits:
///
///     if (!FirstInstance::Claim(DataFolder::File("running"), link, {&OnLink})) return EXIT_SUCCESS;
namespace FirstInstance {

/// Returns true if no other instance has claimed this path. `onMessage` is then called, on the main thread,
/// with the message of each later instance. Returns false once the first instance has taken `message`. If the
/// first instance is exiting, waits until it has exited. If it can't be reached for five seconds, returns
/// true, but `onMessage` is never called.
bool Claim(const std::string& path, const std::string& message, Callback<const std::string&> onMessage);

} // namespace FirstInstance
