#pragma once

#include <random>

class PracticeServer;

/// Disturbs the game at random: connections drop or fall silent, requests fail, and rare events happen.
class FaultInjector {
public:
    FaultInjector(const PracticeServer& server, unsigned seed);

    /// Lets the first request for each content table fail. Call this before the sign-in.
    void BreakContentRequests() const;

    /// Called once per frame.
    void Step();

    /// Whether the server may be silent without the client having noticed.
    bool MayBeDisconnected() const;

private:
    const PracticeServer& server;
    std::mt19937 random;
    double nextTime;
    double silentSince = -1000;
};
