#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Json.h"

#include <string>
#include <string_view>

/// Links by which the system opens the client, such as "vexo://open?f=prf&q=0x12". Anybody can make one, and
/// some carry the hub's answers with tokens in them: trust none and log none.
namespace Deeplinks {

/// The link that started the client; empty when none did.
extern std::string launchAddress;
/// A link was opened while the client runs.
extern Event<const std::string&> onActivated;

/// The link's query as an object of texts, in its order. Absent when there is none, when a part of it has no
/// "=", or when a key comes twice.
Json ParseQuery(std::string_view link);

} // namespace Deeplinks
