#pragma once

#include "FaultInjector.h"
#include "battle/flow/PlayerPhase.h"
#include "engine/core/Object.h"

#include <chrono>
#include <string>

class PracticeServer;

/// Watches battles, and throws at the first visible bug: an endless wait, an error in the log, or a
/// difference between the screen and the server.
class BattleChecker : public Object {
public:
    BattleChecker(const PracticeServer& server, const FaultInjector& faults);
    ~BattleChecker() override;

    /// Called once per frame.
    void Check();

    /// Returns how many battles have begun.
    int GetBattleCount() const { return battleCount; }
    /// Returns how often the screen was compared with the server.
    int GetComparisonCount() const { return comparisons; }
    /// Returns where the player is.
    std::string Describe() const;

private:
    void OnSceneLoaded(const std::string& name);
    /// Returns how long the situation may stay the same, in game seconds.
    double GetTimeout() const;
    void CheckWait();
    void CompareWithServer();

    const PracticeServer& server;
    const FaultInjector& faults;
    int logSink;
    std::string error; ///< The first error in the log
    int battleCount = 0;
    PlayerPhase phase = PlayerPhase::None;
    bool isOver = false;
    int played = 0;          ///< How often cards have been played
    std::size_t attacks = 0; ///< How many turns are being played

    std::string situation;     ///< Where the player is
    double situationSince = 0; ///< When that last changed
    std::string differences;
    int differenceCount = 0; ///< How many comparisons in a row have found the same `differences`
    int comparisons = 0;
    double nextComparison = 0;
    /// When the `differences` were found. This is real time, because the server needs some of it to respond,
    /// however fast the game runs.
    std::chrono::steady_clock::time_point differencesSince;
};
