#pragma once

#include "models/battle/FighterSnapShot.h"

#include <optional>
#include <string>
#include <vector>

class Json;

enum class BattleType { Undefined, PvP, PvE };

/// The index of a round, and the number of cards that each team had at its start.
struct RoundStartingInfo {
    int roundIndex = 0;
    int firstTeamCards = 0;
    int secondTeamCards = 0;

    /// Reads the member "round_starting". Empty if it is missing.
    static std::optional<RoundStartingInfo> FromJson(const Json& data);
};

/// Who fights whom in a current or past battle.
struct BattleGameInfo {
    std::string uuid;
    std::string firstClientId;
    std::string firstTeamId;
    std::string firstTeamName;
    std::string secondClientId;
    std::string secondTeamId;
    std::string secondTeamName;
    BattleType battleType = BattleType::Undefined;
    /// The fighters of the first team, then those of the second.
    std::vector<FighterSnapShot> fighters;
    // Only for battles of type PvE; otherwise -1.
    int stageId = -1;
    int sceneIndex = -1;
    int totalScene = -1;
    std::optional<RoundStartingInfo> roundStarting;

    /// Reads the battle's description as the battle server sends it. Missing fields keep their defaults.
    static BattleGameInfo FromJson(const Json& data);
};
