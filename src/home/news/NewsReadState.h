#pragma once

#include "store/config/WikiConfig.h"

/// Which news the player has read, on this device.
namespace NewsReadState {

inline constexpr const char* tabId = "news";

/// Of all tabs only that of the news counts, and what has no id is never unread.
bool HasUnread(const WikiConfig& wiki);
void MarkAsRead(const WikiConfig::SubTab& news);

} // namespace NewsReadState
