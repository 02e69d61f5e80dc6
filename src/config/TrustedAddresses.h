#pragma once

#include <string_view>

namespace TrustedAddresses {

/// Whether nobody on the way can change what comes from there: over TLS or from within this device.
bool IsSafe(std::string_view address);

/// Whether a token or key may go there: to a server that the configuration names for the game's calls, or to
/// a battle server, over TLS or within this device. Requests, streams and sockets all ask this before they
/// add one.
bool MayReceiveTokens(std::string_view address);

/// Whoever reads an answer or event that names a battle server, as its "connection", tells it here before he
/// goes there, with the address that he asked (action->apiUrl, say). The server counts only when that one is
/// configured and safe itself.
void AddBattleServer(std::string_view address, std::string_view namedBy);

} // namespace TrustedAddresses
