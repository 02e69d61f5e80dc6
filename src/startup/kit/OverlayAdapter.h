#pragma once

#include "engine/core/Callback.h"
#include "engine/data/Json.h"
#include "engine/net/WebSocket.h"
#include "startup/kit/KeldriftSettings.h"

#include <limits>
#include <memory>
#include <string>

/// Keldrift's line to the Zembo hub on this device. It is kept up for as long as the adapter lives: when it
/// closes, another is opened, after longer and longer pauses while the hub is away.
class OverlayAdapter : public Object, public WebSocket::Listener {
public:
    OverlayAdapter(const KeldriftSettings& settings, Callback<const std::string&> onMessage);

    /// Without a line the message is lost, which is logged.
    void Send(const Json& message);

private:
    static constexpr double never = std::numeric_limits<double>::infinity();

    void Connect();

    void OnOpen() override;
    void OnText(std::string text) override;
    void OnClose(int code, const std::string& reason) override;

    const std::string address;
    const Callback<const std::string&> onMessage;
    std::unique_ptr<WebSocket> socket;
    double openTime = never; ///< Since when there is a line, in real seconds.
    int retryCount = 0;
};
