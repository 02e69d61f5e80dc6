#pragma once

#include "models/battle/FighterSnapShot.h"

#include <optional>
#include <string>
#include <vector>

class Json;

enum class BattleType { Undefined, PvP, PvE };

/// How a round began.
struct RoundStartingInfo {
    int roundIndex = 0;
    int firstTeamCards = 0;
    int secondTeamCards = 0;

    /// Of the member "round_starting"; none without it.
    static std::optional<RoundStartingInfo> FromJson(const Json& data);
};

/// Who fights whom: the header of a battle, and the same of a battle long past.
struct BattleGameInfo {
    std::string uuid;
    std::string firstClientId;
    std::string firstTeamId;
    std::string firstTeamName;
    std::string secondClientId;
    std::string secondTeamId;
    std::string secondTeamName;
    BattleType battleType = BattleType::Undefined;
    /// The first team's come first.
    std::vector<FighterSnapShot> fighters;
    // -1 unless the computer plays a stage.
    int stageId = -1;
    int sceneIndex = -1;
    int totalScene = -1;
    std::optional<RoundStartingInfo> roundStarting;

    /// From the battle server's description; what it lacks stays empty.
    static BattleGameInfo FromJson(const Json& data);
};
