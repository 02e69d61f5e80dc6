/*
 * Sends requests for sign-in, signatures and transactions to the hub through a single
 * OverlayAdapter, and publishes the responses. Each request carries a new state, which is returned
 * to the caller as the request's ID. The response comes back through the connection or as a link
 * to the game, and both ways end in ResponseReceived, where the state tells which request it
 * answers. SetUp has to run before the first request, since Send throws without an adapter.
 */
#include "economy/wallet/Keldrift.h"

#include "app/chain/ABI.h"
#include "app/kit/Deeplinks.h"
#include "app/util/Guid.h"
#include "economy/wallet/OverlayAdapter.h"

#include <memory>
#include <optional>
#include <stdexcept>

namespace Keldrift {

Event<const std::string&, const std::string&> ResponseReceived;

namespace {

std::unique_ptr<OverlayAdapter> adapter;

/// Handles a response that the hub sends through the connection.
void OnOverlayResponse(const std::string& text) {
    const Json message = Json::Parse(text);
    const Json &state = message["state"], &data = message["data"];
    // Messages that lack a state or data can't be matched to a request or hold no answer, so they
    // are ignored.
    if (state.IsText() && !data.IsAbsent()) ResponseReceived(state.Text(), data.ToText());
}

/// Handles a response that the hub sends as a link to the game. Other links have no "state".
void OnDeepLinkActivated(const std::string& url) {
    const Json answer = Deeplinks::ParseQuery(url);
    // In a link, the values stand beside "state" and not under "data", so the whole query is
    // passed on.
    if (answer["state"].IsText()) ResponseReceived(answer["state"].Text(), answer.ToText());
}

// One shared object, since CleanUp has to remove the same listener that SetUp has set.
const Callback<const std::string&> linkListener(&OnDeepLinkActivated);

Json NullIfEmpty(const std::string& text) {
    // Turns an argument that was left empty into a default Json, as for the `data` of
    // SendNativeToken.
    return text.empty() ? Json() : Json(text);
}

std::string Send(const char* eventName, Json data = {}, Json from = {}) {
    if (!adapter) throw std::logic_error("Keldrift isn't set up");
    std::string state = NewGuid(); // random, so that nobody can forge a response
    adapter->Send(
        {{"eventName", eventName}, {"state", state}, {"data", std::move(data)}, {"from", std::move(from)}});
    return state;
}

std::string SendWalletRequest(const char* method, Json params, const std::string& from) {
    return Send("provider:request", {{"method", method}, {"params", std::move(params)}}, NullIfEmpty(from));
}

} // namespace

void SetUp(const KeldriftSettings& settings) {
    if (adapter) {
        throw std::logic_error("Keldrift is already initialized. Consider calling Keldrift.CleanUp() before "
                               "setting up again.");
    }
    adapter = std::make_unique<OverlayAdapter>(settings, &OnOverlayResponse);
    Deeplinks::onActivated.Set(linkListener);
}

void CleanUp() {
    Deeplinks::onActivated.Remove(linkListener);
    adapter.reset();
}

std::string Authorize() {
    return Send("id:token:request");
}

std::string SignTypedData(const std::string& typedData, const std::string& from) {
    return SendWalletRequest("eth_signTypedData_v4", typedData, from);
}

std::string SendTransaction(const std::string& address, const std::string& data, const std::string& value,
                            const std::string& from) {
    return SendWalletRequest("eth_sendTransaction",
                             {{"to", address},
                              {"value", NullIfEmpty(value)},
                              {"data", NullIfEmpty(data)},
                              {"from", NullIfEmpty(from)}},
                             from);
}

std::string SendNativeToken(const std::string& receiverAddress, const std::string& value,
                            const std::string& from) {
    return SendTransaction(receiverAddress, "", value, from);
}

std::string WriteContract(const std::string& contractAddress, const std::string& humanReadableABI,
                          const Json& functionParameters, const std::string& value, const std::string& from) {
    // A contract call is an ordinary transaction whose data holds the encoded function and its
    // arguments.
    const std::string data = ABI::EncodeFunctionData(humanReadableABI, functionParameters);
    return SendTransaction(contractAddress, data, value, from);
}

// Takes `id` by value, since the coroutine can outlive the caller's string. Start it right after
// sending the request: a response that comes before the listener is added isn't kept. There is no
// time limit.
Task<std::string> WaitForZemboIdResponse(std::string id) {
    struct Waiter : Object {
        std::optional<std::string> answer;
    } waiter; // stops listening when it is destroyed
    ResponseReceived.Add(&waiter, [&](const std::string& state, const std::string& data) {
        // Responses to other requests arrive through the same event and are skipped.
        if (state == id) waiter.answer = data;
    });
    const Wait answered = Until([&] { return waiter.answer.has_value(); });
    co_await answered;
    co_return *waiter.answer;
}

} // namespace Keldrift
