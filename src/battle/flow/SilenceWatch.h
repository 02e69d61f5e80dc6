#pragma once

#include <optional>

/// Ends every wait for a battle server: one that says nothing for too long loses the line, and in battle the
/// ReconnectPopup then lets the player decide. A server that only answers pings is silent, too.
class SilenceWatch {
public:
    /// Once a frame, with the seconds for which it may be silent right now; none while nobody waits.
    void Step(std::optional<double> timeout);
    /// Another wait begins.
    void Reset() { silence = 0; }

private:
    double silence = 0; ///< Seconds in which somebody listened: not those for which the device slept.
    double lastMessageTime = 0;
    std::optional<double> lastTimeout;
};
