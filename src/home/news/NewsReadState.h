#pragma once

#include "store/config/WikiConfig.h"

/// Remembers on this device which news the player has read.
namespace NewsReadState {

inline constexpr const char* tabId = "news";

/// Only checks the tab "news", and ignores its items without an id.
bool HasUnread(const WikiConfig& wiki);
void MarkAsRead(const WikiConfig::SubTab& news);

} // namespace NewsReadState
