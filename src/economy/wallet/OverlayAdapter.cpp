#include "economy/wallet/OverlayAdapter.h"

#include "economy/wallet/Keldrift.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Log.h"
#include "engine/net/Address.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int brokenCode = 1006;
constexpr int firstPause = 3;
constexpr int mostDoublings = 4;
/// More than enough on the same device.
constexpr double connectTimeout = 5;

/// The answer to a message that can't be sent. The sign-in and the wallet's requests look for their error at
/// different places.
std::string MakeAnswer(const Json& message) {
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
    unsent.push_back(message);
    if (openTime != never) return SendAll();
    if (nextTry == 0) return;
    // The player may just have started the hub.
    Later::Cancel(nextTry);
    Connect();
}

void OverlayAdapter::SendAll() {
    for (const Json& message : std::exchange(unsent, {})) {
        socket->SendText(message.ToText(), [message, answer = onMessage](bool sent) {
            if (!sent) answer(MakeAnswer(message));
        });
    }
}

void OverlayAdapter::Connect() {
    nextTry = 0;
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
    // A hub that accepts the line only to drop it counts as away.
    const bool hasHeld = Clock::RealTime() - std::exchange(openTime, never) >= firstPause;
    if (hasHeld) retryCount = 0;
    const bool isAtOnce = hasHeld && code == brokenCode;
    const int pause = isAtOnce ? 0 : firstPause << std::min(retryCount++, mostDoublings);
    Log::Warning("[Keldrift] Not connected to Zembo Hub: {}. Retrying after {} seconds...", reason, pause);
    nextTry = Later::Call(UnscaledSeconds(pause), Callback<>(this, &OverlayAdapter::Connect));
    // Last, since who hears this may take the adapter down.
    const Callback<const std::string&> answer = onMessage;
    for (const Json& message : std::exchange(unsent, {})) answer(MakeAnswer(message));
}
