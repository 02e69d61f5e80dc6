#include "economy/wallet/OverlayAdapter.h"

#include "economy/wallet/Keldrift.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Log.h"
#include "engine/net/Address.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int abnormalClosure = 1006;
constexpr int firstDelay = 3;
constexpr int maxDoublings = 4;
/// In seconds. More than enough on the same device.
constexpr double connectTimeout = 5;

/// Creates the response to a message that can't be sent. Sign-ins and wallet requests expect the error in
/// different fields, so it contains both.
std::string MakeHubAwayAnswer(const Json& message) {
    const Json error{{"code", Keldrift::hubIsAway}, {"message", "Not connected to Zembo Hub."}};
    return Json{{"state", message["state"]},
                {"data", Json{{"errorCode", Keldrift::hubIsAway}, {"error", error}}}}
        .ToText();
}

} // namespace

OverlayAdapter::OverlayAdapter(const KeldriftSettings& settings, Callback<const std::string&> onMessage)
    : address("ws://127.0.0.1:" + std::to_string(settings.zemboHubPort) + "/?" +
              Address::Query({{"sessionId", settings.zemboHubSessionID}}))
    , onMessage(std::move(onMessage)) {
    Connect();
}

void OverlayAdapter::Send(const Json& message) {
    unsentMessages.push_back(message);
    const bool isConnected = openTime != never;
    if (isConnected) return SendAll();
    // Connect resets `pendingReconnect` when an attempt starts.
    const bool isConnecting = pendingReconnect == 0;
    if (isConnecting) return; // OnOpen sends the message
    // Don't wait for the next attempt, since the player may just have started the hub.
    Later::Cancel(pendingReconnect);
    Connect();
}

void OverlayAdapter::SendAll() {
    const std::vector<Json> messages = std::exchange(unsentMessages, {});
    for (const Json& message : messages) {
        const auto onSent = [message, answer = onMessage](bool isSent) {
            if (!isSent) answer(MakeHubAwayAnswer(message));
        };
        socket->SendText(message.ToText(), onSent);
    }
}

void OverlayAdapter::Connect() {
    pendingReconnect = 0;
    socket = std::make_unique<WebSocket>(*this);
    socket->timeout = connectTimeout;
    socket->Connect(address);
}

void OverlayAdapter::OnOpen() {
    openTime = Clock::RealTime();
    SendAll();
}

void OverlayAdapter::OnText(std::string text) {
    onMessage(text);
}

void OverlayAdapter::OnClose(int code, const std::string& reason) {
    // If the hub accepts the connection but closes it right away, treat the hub as unreachable.
    const bool wasStable = openTime != never && Clock::RealTime() - openTime >= firstDelay;
    openTime = never;
    if (wasStable) retryCount = 0;
    // If a stable connection breaks, reconnect at once. Otherwise, wait longer after each attempt.
    const bool reconnectsAtOnce = wasStable && code == abnormalClosure;
    int delay = 0;
    if (!reconnectsAtOnce) {
        delay = firstDelay << std::min(retryCount, maxDoublings);
        ++retryCount;
    }
    Log::Warning("[Keldrift] Not connected to Zembo Hub: {}. Retrying after {} seconds...", reason, delay);
    pendingReconnect = Later::Call(UnscaledSeconds(delay), Callback<>(this, &OverlayAdapter::Connect));
    // This must come last, since a callback may destroy the adapter.
    const Callback<const std::string&> answer = onMessage;
    const std::vector<Json> messages = std::exchange(unsentMessages, {});
    for (const Json& message : messages) answer(MakeHubAwayAnswer(message));
}
