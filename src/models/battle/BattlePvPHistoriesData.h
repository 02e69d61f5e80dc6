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

/// What the server keeps of a creature that fought.
struct HistoryEmbeddedFighterData {
    int fighterID = 0;
    std::string genes512;
    int gearType = 0;
    int gearLevel = 0;
};

/// A battle that the player fought.
struct PvPHistoryData : BattleGameInfo {
    std::string pvpType;
    std::string pveType;
    /// Noted by this device when the battle ended; the server's list doesn't have it yet.
    bool isLocal = false;
    /// The server lists those in towers apart.
    bool isOfTower = false;
    // The artifacts that the teams brought, such as "plant_lv2", and whether they used them.
    std::string firstTeamartifactSpriteName;
    bool firstTeamIsUsedArtifact = false;
    std::string secondTeamartifactSpriteName;
    bool secondTeamIsUsedArtifact = false;
    /// 0 or 1 for a team, 2 for neither.
    int winner = 2;
    std::int64_t createdAt = 0; ///< Unix milliseconds.
    OrderedMap<int, HistoryEmbeddedFighterData> embeddedDataMap;

    static PvPHistoryData FromLocal(const BattleGameInfo& info, int result);
    /// Who played against the player of that id.
    const std::string& GetOpponentId(std::string_view myId) const;
};

/// The last hundred battles, the newest first.
class BattlePvPHistoriesData : public ResponseData {
public:
    using Battle = std::shared_ptr<const PvPHistoryData>;

    std::string_view GetName() const override { return "BattlePvPHistoriesData"; }

    std::vector<Battle> battles;

    /// Of the server's answer, which knows battles in another form; none when it isn't one. A battle without
    /// one of its two teams is left out.
    static std::shared_ptr<BattlePvPHistoriesData> FromJson(const Json& answer, bool areOfTowers = false);
    /// Keeps what only this device knows so far.
    void MergeOld(const BattlePvPHistoriesData& old);
    /// The newest first, and no more than there may be.
    void SortAndCut();
    /// None for an unknown battle.
    Battle GetBattleHistotyState(std::string_view uuid) const;
};
