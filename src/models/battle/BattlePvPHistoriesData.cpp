/*
 * Builds the list of past battles from two sources: the server's answer and the battles that this
 * device recorded. FromJson reads the answer into the Listed types, which have the server's
 * layout, and Convert turns each battle into a PvPHistoryData. FromLocal makes the same kind of
 * record from a battle's description and its result. MergeOld then brings the local records of an
 * older list into a new one and calls SortAndTrim, whereas FromJson keeps the order of the server.
 */
#include "models/battle/BattlePvPHistoriesData.h"

#include "engine/core/Reflect.h"
#include "engine/data/Date.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

// Applied only in SortAndTrim, so a list that comes straight from FromJson may be longer.
constexpr std::size_t maxBattles = 100;

// A battle as the server lists it.
struct GearInfo {
    std::string gearType;
    int gearLevel = 0;
    int fighterID = 0;
};
struct BroughtArtifact {
    std::string cursedType;
    int level = 0;
};
struct ListedTeam {
    std::string id;
    std::string name;
    std::string owner;
    std::vector<int> fighterIDs;
    std::vector<GearInfo> gearInfoMaps;
    std::vector<std::string> usedArtifacts;
    std::vector<BroughtArtifact> broughtArtifacts;
    // 0 for the first team, 1 for the second. Convert finds the teams by this number, not by their
    // place in the list.
    int index = 0;
};
struct ListedBattle {
    std::string uuid;
    // The client id of the winning team's owner, not a team id.
    std::string winner;
    std::string pvpType;
    std::string pveType;
    std::vector<ListedTeam> team;
    // Becomes PvPHistoryData::embeddedDataMap, with the fighter's id as the key.
    std::vector<HistoryEmbeddedFighterData> genesMap;
    Date createdAt;
};
struct ListedPage {
    std::vector<ListedBattle> items;
};

} // namespace

REFLECT(HistoryEmbeddedFighterData) {
    FIELDS(fighterID, genes512, gearType, gearLevel);
}
REFLECT(PvPHistoryData, BattleGameInfo) {
    FIELDS(pvpType, pveType, isLocal, isOfTower, firstTeamartifactSpriteName, firstTeamIsUsedArtifact,
           secondTeamartifactSpriteName, secondTeamIsUsedArtifact, winner, createdAt, embeddedDataMap);
}
REFLECT(BattlePvPHistoriesData) {
    FIELDS(battles);
}
REFLECT(GearInfo) {
    FIELDS(gearType, gearLevel, fighterID);
}
REFLECT(BroughtArtifact) {
    FIELDS(cursedType, level);
}
REFLECT(ListedTeam) {
    FIELDS(id, name, owner, fighterIDs, gearInfoMaps, usedArtifacts, broughtArtifacts, index);
}
REFLECT(ListedBattle) {
    FIELDS(uuid, winner, pvpType, pveType, team, genesMap, createdAt);
}
REFLECT(ListedPage) {
    FIELDS(items);
}

/// Returns the number for FighterSnapShot::gearType.
static int GetGearTypeNumber(std::string_view type) {
    if (type == "hp") return 1;
    if (type == "speed") return 2;
    return 0;
}

// Needs embeddedDataMap to be filled already. Gear of a fighter that isn't in the map is dropped,
// and that fighter gets neither genes nor gear.
static void AddFighters(PvPHistoryData& battle, const ListedTeam& team) {
    // The gear goes into the map first, because the loop below copies it from there into the
    // snapshots.
    for (const GearInfo& gear : team.gearInfoMaps) {
        if (auto* fighter = battle.embeddedDataMap.Find(gear.fighterID)) {
            fighter->gearType = GetGearTypeNumber(gear.gearType);
            fighter->gearLevel = gear.gearLevel;
        }
    }
    for (const int id : team.fighterIDs) {
        FighterSnapShot fighter;
        fighter.teamIndex = team.index;
        fighter.teamId = team.id;
        fighter.id = std::to_string(id);
        // ListedTeam has no levels, so each fighter gets 1; class and stats keep their defaults.
        fighter.characterLevel = 1;
        if (const auto* known = battle.embeddedDataMap.Find(id)) {
            fighter.customGenes = known->genes512;
            fighter.gearType = known->gearType;
            fighter.gearLevel = known->gearLevel;
        }
        battle.fighters.push_back(std::move(fighter));
    }
}

// Only the first artifact counts: the type "plant" with level 2 gives "plant_lv2". A team that
// brought none leaves both outputs unchanged.
static void ReadArtifact(const ListedTeam& team, std::string& spriteName, bool& isUsed) {
    if (team.broughtArtifacts.empty()) return;
    const BroughtArtifact& brought = team.broughtArtifacts.front();
    spriteName = fmt::format("{}_lv{}", brought.cursedType, brought.level);
    // Compares the type alone, because the list of used artifacts has no levels.
    isUsed = std::ranges::find(team.usedArtifacts, brought.cursedType) != team.usedArtifacts.end();
}

/// Null if a team is missing.
static std::shared_ptr<PvPHistoryData> Convert(const ListedBattle& listed) {
    // Both indexes have to occur: teams numbered 1 and 2 give null, although there are two of
    // them.
    const auto first = std::ranges::find(listed.team, 0, &ListedTeam::index);
    const auto second = std::ranges::find(listed.team, 1, &ListedTeam::index);
    if (first == listed.team.end() || second == listed.team.end()) return nullptr;

    const auto battle = std::make_shared<PvPHistoryData>();
    battle->uuid = listed.uuid;
    battle->pvpType = listed.pvpType;
    battle->pveType = listed.pveType;
    battle->battleType = BattleType::PvP;
    battle->firstClientId = first->owner;
    battle->firstTeamId = first->id;
    battle->firstTeamName = first->name;
    battle->secondClientId = second->owner;
    battle->secondTeamId = second->id;
    battle->secondTeamName = second->name;
    battle->createdAt = listed.createdAt.milliseconds;
    ReadArtifact(*first, battle->firstTeamartifactSpriteName, battle->firstTeamIsUsedArtifact);
    ReadArtifact(*second, battle->secondTeamartifactSpriteName, battle->secondTeamIsUsedArtifact);
    // If a fighter's id occurs twice, the later entry replaces the earlier one.
    for (const auto& fighter : listed.genesMap) battle->embeddedDataMap[fighter.fighterID] = fighter;
    for (const ListedTeam& team : listed.team) AddFighters(*battle, team);
    // The id is translated into a team's index: if it belongs to the owner of team 1, the result
    // is 1. An id that no owner has gives 2.
    const auto winner = std::ranges::find(listed.team, listed.winner, &ListedTeam::owner);
    constexpr int neither = 2;
    battle->winner = winner == listed.team.end() ? neither : winner->index;
    return battle;
}

const std::string& PvPHistoryData::GetOpponentId(std::string_view myId) const {
    // Only a match with the first player leads to the second, so an id that belongs to neither
    // gives the first player's id.
    return Letters::EqualIgnoringCase(firstClientId, myId) ? secondClientId : firstClientId;
}

// `result` has the numbering of `winner`: 0, 1 or 2. Of each fighter, only the ids, the class and
// the level are kept, along with the side.
PvPHistoryData PvPHistoryData::FromLocal(const BattleGameInfo& info, int result) {
    PvPHistoryData battle;
    battle.isLocal = true;
    battle.uuid = info.uuid;
    battle.battleType = BattleType::PvP;
    battle.firstClientId = info.firstClientId;
    battle.firstTeamId = info.firstTeamId;
    battle.secondClientId = info.secondClientId;
    battle.secondTeamId = info.secondTeamId;
    battle.winner = result;
    // The moment of the call becomes the battle's time and thus its place in the sorted list.
    battle.createdAt = Date::Now().milliseconds;
    for (const FighterSnapShot& one : info.fighters) {
        // The side follows from the team's id, not from the fighter's own teamIndex. Any id other
        // than the first team's counts as the second team.
        const bool isFirst = Letters::EqualIgnoringCase(one.teamId, info.firstTeamId);
        FighterSnapShot fighter;
        fighter.teamIndex = isFirst ? 0 : 1;
        fighter.teamId = one.teamId;
        fighter.id = one.id;
        fighter.characterClass = one.characterClass;
        fighter.characterLevel = one.characterLevel;
        battle.fighters.push_back(std::move(fighter));
    }
    return battle;
}

std::shared_ptr<BattlePvPHistoriesData> BattlePvPHistoriesData::FromJson(const Json& answer,
                                                                         bool areOfTowers) {
    const auto page = JsonRecord::Read<ListedPage>(answer);
    if (!page) return nullptr;
    const auto histories = std::make_shared<BattlePvPHistoriesData>();
    for (const ListedBattle& one : page->items) {
        const auto battle = Convert(one);
        if (!battle) continue;
        battle->isOfTower = areOfTowers;
        histories->battles.push_back(battle);
    }
    return histories;
}

void BattlePvPHistoriesData::MergeOld(const BattlePvPHistoriesData& old) {
    for (const Battle& battle : old.battles) {
        // Old battles that came from the server are not carried over. Once the server lists a
        // uuid, its version replaces the local one. The search includes battles added in this
        // loop, so a uuid that `old` has twice is added once.
        if (battle->isLocal && !GetBattleHistotyState(battle->uuid)) battles.push_back(battle);
    }
    SortAndTrim();
}

void BattlePvPHistoriesData::SortAndTrim() {
    const auto creationTime = [](const Battle& battle) { return battle->createdAt; };
    // The sort is stable, so battles with the same time keep their order; after MergeOld, those of
    // the new list come before the added ones.
    std::ranges::stable_sort(battles, std::greater(), creationTime);
    // This has to follow the sorting, since resize cuts off the end: of 103 battles, the 3 oldest
    // go.
    if (battles.size() > maxBattles) battles.resize(maxBattles);
}

BattlePvPHistoriesData::Battle BattlePvPHistoriesData::GetBattleHistotyState(std::string_view uuid) const {
    // Upper and lower case count here, unlike in the comparisons of client and team ids above.
    const auto found = std::ranges::find(battles, uuid, [](const Battle& battle) { return battle->uuid; });
    return found == battles.end() ? nullptr : *found;
}
