#pragma once

#include <string_view>

namespace TrustedAddresses {

/// Whether responses from this address can't be tampered with on the way: it uses TLS or is on this device.
bool IsSafe(std::string_view address);

/// Whether tokens and keys may be sent to this address. It has to be safe, and to belong to a battle server
/// or to a server that is configured for the game's requests. Requests, streams and sockets all check this
/// before they add a token.
bool MayReceiveTokens(std::string_view address);

/// Trusts a battle server that a response or event names as its "connection". Call this before connecting to
/// it. `namedBy` is the address from which the response came, such as action->apiUrl: the battle server is
/// only trusted if that address is configured and safe itself.
void AddBattleServer(std::string_view address, std::string_view namedBy);

} // namespace TrustedAddresses
