#pragma once

#include "economy/wallet/KeldriftSettings.h"
#include "engine/core/Callback.h"
#include "engine/data/Json.h"
#include "engine/net/WebSocket.h"

#include <limits>
#include <memory>
#include <string>
#include <vector>

/// Keldrift's line to the Zembo hub on this device. It is kept up for as long as the adapter lives: when it
/// closes, another is opened, after longer and longer pauses while the hub is away.
class OverlayAdapter : public Object, public WebSocket::Listener {
public:
    OverlayAdapter(const KeldriftSettings& settings, Callback<const std::string&> onMessage);

    /// When the hub can't be reached, the adapter soon answers in its place, with the error
    /// Keldrift::hubIsAway.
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
    std::vector<Json> unsentMessages; ///< Messages for the line that is just coming up.
    double openTime = never;          ///< Since when there is a line, in real seconds.
    int retryCount = 0;
    int pendingReconnect = 0; ///< Its number for Later; 0 while there is a line or one is coming up.
};
