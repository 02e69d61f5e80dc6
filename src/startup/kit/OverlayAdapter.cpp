/*
 * Keeps a WebSocket to a local port open by reconnecting from its own close handler. OnOpen notes
 * the time, and OnClose uses it to tell a line that held from one that dropped early, which
 * decides the pause before Connect replaces the socket.
 */
#include "startup/kit/OverlayAdapter.h"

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

} // namespace

OverlayAdapter::OverlayAdapter(const KeldriftSettings& settings, Callback<const std::string&> onMessage)
    : address("ws://127.0.0.1:" + std::to_string(settings.zemboHubPort) + "/?" +
              Address::Query({{"sessionId", settings.zemboHubSessionID}}))
    , onMessage(std::move(onMessage)) {
    Connect();
}

void OverlayAdapter::Send(const Json& message) {
    socket->SendText(message.ToText(), [](bool sent) {
        if (!sent) Log::Error("[Keldrift] Not connected to Zembo Hub.");
    });
}

void OverlayAdapter::Connect() {
    socket = std::make_unique<WebSocket>(*this);
    socket->Connect(address);
}

void OverlayAdapter::OnOpen() {
    openTime = Clock::RealTime();
}

void OverlayAdapter::OnText(std::string text) {
    onMessage(text);
}

// If the line never opened, `openTime` is infinite and the difference is minus infinity, so it
// hasn't held.
void OverlayAdapter::OnClose(int code, const std::string& reason) {
    // A hub that accepts the line only to drop it counts as away.
    const bool hasHeld = Clock::RealTime() - std::exchange(openTime, never) >= firstPause;
    if (hasHeld) retryCount = 0;
    const bool isAtOnce = hasHeld && code == brokenCode;
    // The pauses are 3, 6, 12, 24 and 48 seconds, then stay at 48. An immediate retry leaves the
    // count alone, so if it fails, the next pause is 3 seconds.
    const int pause = isAtOnce ? 0 : firstPause << std::min(retryCount++, mostDoublings);
    Log::Warning("[Keldrift] Not connected to Zembo Hub: {}. Retrying after {} seconds...", reason, pause);
    Later::Call(UnscaledSeconds(pause), Callback<>(this, &OverlayAdapter::Connect));
}
