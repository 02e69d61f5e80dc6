#pragma once

#include "Mishaps.h"
#include "battle/flow/PlayerPhase.h"
#include "engine/core/Object.h"

#include <chrono>
#include <string>

class PracticeServer;

/// Watches battles and throws at the first thing that no player should see: a wait without an end, an error
/// in the log, or something else on the screen than the server has.
class Referee : public Object {
public:
    Referee(const PracticeServer& server, const Mishaps& mishaps);
    ~Referee() override;

    /// Once a frame.
    void Watch();

    /// How many battles have begun.
    int GetBattle() const { return battle; }
    /// How often screen and server were compared.
    int GetLooks() const { return allLooks; }
    /// Where the player is.
    std::string Describe() const;

private:
    void OnSceneLoaded(const std::string& name);
    /// How long all may stay as it is, in seconds of the game.
    double GetPatience() const;
    void CheckWait();
    void CompareWithServer();

    const PracticeServer& server;
    const Mishaps& mishaps;
    int outlet;
    std::string error; ///< the first in the log
    int battle = 0;
    PlayerPhase phase = PlayerPhase::None;
    bool isOver = false;
    int played = 0;          ///< How often somebody has begun to play his cards,
    std::size_t attacks = 0; ///< and how many at last.

    std::string state; ///< where the player is
    double since = 0;  ///< when that changed last
    std::string differences;
    int looks = 0; ///< at the same differences
    int allLooks = 0;
    double nextLook = 0;
    std::chrono::steady_clock::time_point
        lookSince; ///< The server needs its time, however fast the game runs.
};
