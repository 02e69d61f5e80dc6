#pragma once

#include <random>

class PracticeServer;

/// What goes wrong between players and their server, now and then: lines that break or fall silent, requests
/// that fail. It also lets the dice bring what is rare.
class Mishaps {
public:
    Mishaps(const PracticeServer& server, unsigned seed);

    /// Before the player signs in: each table of the content gets lost once.
    void LoseContent() const;

    /// Once a frame.
    void Step();

    /// Whether the client may not know yet that it hears nothing.
    bool IsLineInDoubt() const;

private:
    const PracticeServer& server;
    std::mt19937 chance;
    double next;
    double silentSince = -1000;
};
