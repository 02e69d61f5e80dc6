#pragma once

#include <cstdint>
#include <string>

/// Messages that the system shows beside the game. On Linux they appear while the client runs.
namespace Notifications {

/// Shows a message at a time given in UTC milliseconds, or at once when that has passed. It replaces a
/// waiting one of the same id.
void Schedule(int id, std::string title, std::string body, std::int64_t utcMilliseconds);
void Cancel(int id);

/// Shows what is due. The frame calls this.
void Update();

} // namespace Notifications
