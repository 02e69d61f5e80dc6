#pragma once

#include <cstdint>
#include <string>

/// Messages that the system shows outside the game. On Linux, they only appear while the client is running.
namespace Notifications {

/// Shows a message at this time, or at once if it has passed. Replaces a waiting message with the same id.
void Schedule(int id, std::string title, std::string body, std::int64_t utcMilliseconds);
void Cancel(int id);

/// Shows the messages that are due. Called each frame.
void Update();

} // namespace Notifications
