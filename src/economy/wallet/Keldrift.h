#pragma once

#include "economy/wallet/KeldriftSettings.h"
#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "engine/data/Json.h"

#include <string>

/// The way to the player's account and wallet. Both are held by the Zembo hub, an application beside ours in
/// which the player signs in and confirms transactions. A request returns its id at once; the answer follows
/// under that id when the player has decided, or soon, as the error `hubIsAway`, when the hub can't be
/// reached:
///
///     const std::string id = Keldrift::Authorize();
///     const Task<std::string> answered = Keldrift::WaitForZemboIdResponse(id);
///     const std::string data = co_await answered; // SignInAnswer reads it
///
/// The answer to Authorize holds a token: never log it.
namespace Keldrift {

/// The error code of an answer that nobody gave. Wallets use it for this.
constexpr int hubIsAway = 4900;

/// Throws std::logic_error when it is set up already.
void SetUp(const KeldriftSettings& settings);
/// May be called at any time.
void CleanUp();

// The requests throw std::logic_error unless the kit is set up. Amounts are in the coin's smallest unit, as
// hexadecimal texts after "0x"; `from` is the player's address. An empty text counts as not given.

/// Asks the player to sign in.
std::string Authorize();
/// `typedData` is a document in the form of EIP-712.
std::string SignTypedData(const std::string& typedData, const std::string& from);
std::string SendTransaction(const std::string& address, const std::string& data, const std::string& value,
                            const std::string& from);
std::string SendNativeToken(const std::string& receiverAddress, const std::string& value,
                            const std::string& from);
/// Calls a function of a contract; ABI tells how to write it and its parameters, and what is thrown when they
/// don't fit.
std::string WriteContract(const std::string& contractAddress, const std::string& humanReadableABI,
                          const Json& functionParameters, const std::string& value, const std::string& from);

/// Every answer: the id of its request and its data as JSON.
extern Event<const std::string&, const std::string&> ResponseReceived;

/// The data of the answer to one request. Who no longer wants it drops the task.
Task<std::string> WaitForZemboIdResponse(std::string id);

} // namespace Keldrift
