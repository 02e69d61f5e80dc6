#pragma once

#include "economy/wallet/KeldriftSettings.h"
#include "engine/core/Callback.h"
#include "engine/data/Json.h"
#include "engine/net/WebSocket.h"

#include <limits>
#include <memory>
#include <string>
#include <vector>

/// Keldrift's connection to the Zembo hub on this device. It reconnects for as long as the adapter lives,
/// with growing delays while the hub is away.
class OverlayAdapter : public Object, public WebSocket::Listener {
public:
    OverlayAdapter(const KeldriftSettings& settings, Callback<const std::string&> onMessage);

    /// If the hub can't be reached, the adapter itself soon responds with the error Keldrift::hubIsAway.
    void Send(const Json& message);

private:
    static constexpr double never = std::numeric_limits<double>::infinity();

    void Connect();
    void SendAll();

    void OnOpen() override;
    void OnText(std::string text) override;
    void OnClose(int code, const std::string& reason) override;

    const std::string address;
    const Callback<const std::string&> onMessage;
    std::unique_ptr<WebSocket> socket;
    std::vector<Json> unsentMessages; ///< sent once the connection is open
    double openTime = never;          ///< when the connection was opened; see Clock::RealTime
    int retryCount = 0;
    int pendingReconnect = 0; ///< ID of the delayed call; 0 while connected or connecting
};
