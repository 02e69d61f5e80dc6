#pragma once

#include "FaultInjector.h"
#include "battle/flow/PlayerPhase.h"
#include "engine/core/Object.h"

#include <chrono>
#include <string>

class PracticeServer;

/// Watches battles and throws at the first thing that no player should see: a wait without an end, an error
/// in the log, or something else on the screen than the server has.
class BattleChecker : public Object {
public:
    BattleChecker(const PracticeServer& server, const FaultInjector& faults);
    ~BattleChecker() override;

    /// Once a frame.
    void Check();

    /// How many battles have begun.
    int GetBattleCount() const { return battleCount; }
    /// How often screen and server were compared.
    int GetComparisonCount() const { return comparisons; }
    /// Where the player is.
    std::string Describe() const;

private:
    void OnSceneLoaded(const std::string& name);
    /// How long all may stay as it is, in seconds of the game.
    double GetTimeout() const;
    void CheckWait();
    void CompareWithServer();

    const PracticeServer& server;
    const FaultInjector& faults;
    int logSink;
    std::string error; ///< the first in the log
    int battleCount = 0;
    PlayerPhase phase = PlayerPhase::None;
    bool isOver = false;
    int played = 0;          ///< How often somebody has begun to play his cards,
    std::size_t attacks = 0; ///< and how many at last.

    std::string situation;     ///< where the player is
    double situationSince = 0; ///< when that changed last
    std::string differences;
    int differenceCount = 0; ///< comparisons in a row that found the same `differences`
    int comparisons = 0;
    double nextComparison = 0;
    /// When the `differences` were found. In real time: the server needs its own, however fast the game runs.
    std::chrono::steady_clock::time_point differencesSince;
};
