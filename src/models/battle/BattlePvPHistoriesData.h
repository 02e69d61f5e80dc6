#pragma once

#include "engine/core/OrderedMap.h"
#include "models/ResponseData.h"
#include "models/battle/BattleGameInfo.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Json;

/// The data of a fighter that the server keeps after a battle.
struct HistoryEmbeddedFighterData {
    int fighterID = 0;
    std::string genes512;
    int gearType = 0;
    int gearLevel = 0;
};

/// A past battle of the player.
struct PvPHistoryData : BattleGameInfo {
    std::string pvpType;
    std::string pveType;
    /// Whether this device recorded the battle when it ended, because the server doesn't list it yet.
    bool isLocal = false;
    /// Whether the battle took place in a tower. The server has a separate list for these.
    bool isOfTower = false;
    // The artifacts that the teams brought, such as "plant_lv2", and whether they used them.
    std::string firstTeamartifactSpriteName;
    bool firstTeamIsUsedArtifact = false;
    std::string secondTeamartifactSpriteName;
    bool secondTeamIsUsedArtifact = false;
    /// 0 for the first team, 1 for the second, 2 for neither.
    int winner = 2;
    std::int64_t createdAt = 0; ///< in Unix milliseconds
    OrderedMap<int, HistoryEmbeddedFighterData> embeddedDataMap;

    static PvPHistoryData FromLocal(const BattleGameInfo& info, int result);
    /// The id of the player who fought against the player `myId`.
    const std::string& GetOpponentId(std::string_view myId) const;
};

/// The last hundred battles, the newest first.
class BattlePvPHistoriesData : public ResponseData {
public:
    using Battle = std::shared_ptr<const PvPHistoryData>;

    std::string_view GetName() const override { return "BattlePvPHistoriesData"; }

    std::vector<Battle> battles;

    /// Converts the server's list, whose battles have another format. Null if the response can't be read.
    /// Battles that lack one of the two teams are left out.
    static std::shared_ptr<BattlePvPHistoriesData> FromJson(const Json& answer, bool areOfTowers = false);
    /// Adds the battles that this device recorded and the server doesn't list yet.
    void MergeOld(const BattlePvPHistoriesData& old);
    /// Sorts the battles, newest first, and removes the oldest if there are more than a hundred.
    void SortAndTrim();
    /// Null for an unknown battle.
    Battle GetBattleHistotyState(std::string_view uuid) const;
};
