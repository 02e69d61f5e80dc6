#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/StateModel.h"
#include "models/economy/RewardInfo.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A floor of a tower: a team to beat, at one of several difficulties.
struct TowerFloor {
    struct Fighter {
        int id = 0;
        std::string genes;
    };
    struct SceneTeam {
        std::string teamID;
        std::vector<Fighter> fighters;
    };
    /// The factors by which the stats of the player's creatures are multiplied.
    struct StatMultiplier {
        double hp = 1;
        double speed = 1;
        double morale = 1;
        double skill = 1;
    };
    struct Debuff {
        std::string effectID; ///< also the name of its icon; may be empty
        std::string target;
        int stack = 0;
        int roundDuration = 0;
        StatMultiplier statMultiplier;
    };
    struct DifficultyRewards {
        double difficulty = 0;
        std::vector<RewardInfo> rewards;
    };

    int index = 0;
    std::vector<SceneTeam> scenes; ///< screens show the last one
    std::vector<Debuff> debuffs;
    std::vector<double> difficulties;
    std::vector<DifficultyRewards> defaultRewards; ///< one for each difficulty, in the same order
    std::vector<RewardInfo> firstWinBonuses;

    /// Adds what screens need but the server may leave out: a team, difficulties and their rewards.
    void Complete();
};

struct Tower {
    std::string id;
    std::string name;
    bool tickerRequired = false;
    Date startTime;
    Date endTime = StateModel::Never();
    std::vector<TowerFloor> floors; ///< from the lowest up; empty until the player has opened the tower
};

/// The towers that players can climb.
class TowersData : public ResponseData {
public:
    std::string_view GetName() const override { return "TowersData"; }

    std::vector<std::shared_ptr<const Tower>> items;

    /// Null for an unknown tower.
    std::shared_ptr<const Tower> Find(std::string_view id) const;
};
