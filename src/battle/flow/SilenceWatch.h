#pragma once

#include <optional>

/// Disconnects from a battle server that has been silent for too long, so that no wait is endless. In a
/// battle, ReconnectPopup then lets the player decide. Answers to pings and refusals don't end the silence.
class SilenceWatch {
public:
    /// Called once per frame. `timeout` is how many seconds the server may be silent in the current
    /// situation; empty if nothing is expected from it.
    void Step(std::optional<double> timeout);
    /// Starts counting from zero.
    void Reset() { silence = 0; }

private:
    double silence = 0; ///< In seconds, not counting time during which the device slept
    double lastMessageTime = 0;
    std::optional<double> lastTimeout;
};
