#pragma once

#include <random>

class PracticeServer;

/// What goes wrong between players and their server, now and then: lines that break or fall silent, requests
/// that fail. It also lets the dice bring what is rare.
class FaultInjector {
public:
    FaultInjector(const PracticeServer& server, unsigned seed);

    /// Before the player signs in: each table of the content gets lost once.
    void BreakContentRequests() const;

    /// Once a frame.
    void Step();

    /// Whether the client may not know yet that it hears nothing.
    bool MayBeDisconnected() const;

private:
    const PracticeServer& server;
    std::mt19937 random;
    double nextTime;
    double silentSince = -1000;
};
