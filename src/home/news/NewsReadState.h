#pragma once

#include "store/config/WikiConfig.h"

/// Remembers on this device which news the player has read.
namespace NewsReadState {

inline constexpr const char* tabId = "news";

/// Only looks at the tab "news". News without an id never count as unread.
bool HasUnread(const WikiConfig& wiki);
void MarkAsRead(const WikiConfig::SubTab& news);

} // namespace NewsReadState
