#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Json.h"

#include <string>
#include <string_view>

/// Deep links, with which the system opens the client, such as "vexo://open?f=prf&q=0x12". Don't trust them,
/// because anybody can create one. Don't log them, because some are responses of the hub and contain tokens.
namespace Deeplinks {

/// The link that started the client; empty if it was started without one.
extern std::string launchAddress;
/// Raised when a link is opened while the client is running.
extern Event<const std::string&> onActivated;

/// Returns the link's query as an object of strings, in order. Absent if there is no query, if a part of it
/// has no "=", or if a key occurs twice.
Json ParseQuery(std::string_view link);

} // namespace Deeplinks
