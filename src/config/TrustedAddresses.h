#pragma once

#include <string_view>

namespace TrustedAddresses {

/// Whether responses from this address can't be tampered with on the way: it uses TLS or is on this device.
bool IsSafe(std::string_view address);

/// Whether tokens and keys may be sent to this address. It has to be safe, and to belong to a battle server
/// or to a server that is configured for the game's requests. Requests, streams and sockets all check this
/// before they add a token.
bool MayReceiveTokens(std::string_view address);

/// Adds a trusted battle server. Call this before connecting to an address that a response or event contains
/// as "connection". `namedBy` is where that response came from, such as action->apiUrl. The battle server is
/// only trusted if `namedBy` is safe and configured.
void AddBattleServer(std::string_view address, std::string_view namedBy);

} // namespace TrustedAddresses
