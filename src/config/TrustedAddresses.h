#pragma once

#include <string_view>

namespace TrustedAddresses {

/// Whether a token or key may go there: to a server that the configuration names for the game's calls, over
/// TLS or within this device. Requests, streams and sockets all ask this before they add one.
bool MayReceiveTokens(std::string_view address);

} // namespace TrustedAddresses
