#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Keeps a second program from working on the same data. The second hands its message to the first and ends:
///
///     if (!FirstInstance::Claim(DataFolder::File("running"), link, {&OnLink})) return EXIT_SUCCESS;
namespace FirstInstance {

/// True when nobody has claimed the place, or nobody can; then `onMessage` is told of all who come later, in
/// the frames of the main thread. False once the first has taken the message. One that just ends is waited
/// for.
bool Claim(const std::string& path, const std::string& message, Callback<const std::string&> onMessage);

} // namespace FirstInstance
