#pragma once

#include "economy/wallet/KeldriftSettings.h"
#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "engine/data/Json.h"

#include <string>

/// The connection to the player's account and wallet. Both are in the Zembo hub, a separate application in
/// which the player signs in and confirms transactions. Each request returns its ID at once. The response
/// follows once the player has decided. If the hub can't be reached, the response is the error `hubIsAway`:
///
///     const std::string id = Keldrift::Authorize();
///     const Task<std::string> answered = Keldrift::WaitForZemboIdResponse(id);
///     const std::string data = co_await answered; // SignInAnswer reads it
///
/// The response to Authorize contains a token, so never log it.
namespace Keldrift {

/// The error code if the hub can't be reached. Wallets use the same code for a lost connection.
constexpr int hubIsAway = 4900;

/// Throws std::logic_error if it's already set up.
void SetUp(const KeldriftSettings& settings);
/// Can be called at any time.
void CleanUp();

// The requests throw std::logic_error if Keldrift isn't set up. Amounts are in the coin's smallest unit, as
// hex strings with "0x". `from` is the player's address. Empty strings are sent as null.

/// Asks the player to sign in.
std::string Authorize();
/// `typedData` is a JSON document as defined by EIP-712.
std::string SignTypedData(const std::string& typedData, const std::string& from);
std::string SendTransaction(const std::string& address, const std::string& data, const std::string& value,
                            const std::string& from);
std::string SendNativeToken(const std::string& receiverAddress, const std::string& value,
                            const std::string& from);
/// Calls a function of a contract. See ABI for the format of the function and its parameters, and for the
/// exceptions if they don't match.
std::string WriteContract(const std::string& contractAddress, const std::string& humanReadableABI,
                          const Json& functionParameters, const std::string& value, const std::string& from);

/// Called for every response, with the request's ID and the data as JSON.
extern Event<const std::string&, const std::string&> ResponseReceived;

/// Returns the data of the response to this request, however late it comes.
Task<std::string> WaitForZemboIdResponse(std::string id);

} // namespace Keldrift
