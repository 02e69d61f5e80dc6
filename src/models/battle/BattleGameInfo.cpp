/*
 * Turns the battle server's JSON into a BattleGameInfo. BattleGameInfo::FromJson reads both teams
 * and hands each fighter to ReadFighter, together with the index and id of its team. It then takes
 * the stage and the start of the round from the same object. No step makes the whole call fail, so
 * the caller gets a description even from an incomplete answer.
 */
#include "models/battle/BattleGameInfo.h"

#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"

REFLECT(FighterSnapShot) {
    FIELDS(teamIndex, teamId, id, customGenes, characterClass, characterLevel, baseHp, baseSpeed, baseSkill,
           baseMorale, gearType, gearLevel);
}
REFLECT(BattleType) {
    VALUES(Undefined, PvP, PvE);
}
REFLECT(RoundStartingInfo) {
    FIELDS(roundIndex, firstTeamCards, secondTeamCards);
}
REFLECT(BattleGameInfo) {
    FIELDS(uuid, firstClientId, firstTeamId, firstTeamName, secondClientId, secondTeamId, secondTeamName,
           battleType, fighters, stageId, sceneIndex, totalScene, roundStarting);
}

// The team's index and id come from the caller and aren't read from the fighter's JSON. The genes
// and the gear keep their defaults here.
static FighterSnapShot ReadFighter(const Json& json, int teamIndex, const std::string& teamId) {
    FighterSnapShot fighter;
    fighter.teamIndex = teamIndex;
    fighter.teamId = teamId;
    fighter.id = JsonUtil::GetString(json, "fighter_id");
    fighter.characterClass = CharacterClass::beast; // the default if the class is unknown
    TypeOf<CharacterClass>().FromText(&fighter.characterClass, JsonUtil::GetString(json, "fighter_class"));
    fighter.characterLevel = JsonUtil::GetInt(json, "level");
    const Json& stats = json["stats"];
    fighter.baseHp = JsonUtil::GetInt(stats, "hp");
    fighter.baseSpeed = JsonUtil::GetInt(stats, "speed");
    fighter.baseSkill = JsonUtil::GetInt(stats, "skill");
    fighter.baseMorale = JsonUtil::GetInt(stats, "morale");
    return fighter;
}

std::optional<RoundStartingInfo> RoundStartingInfo::FromJson(const Json& data) {
    const Json& round = data["round_starting"];
    // An empty result differs from a round 0 in which both teams have 0 cards.
    if (!round.IsObject()) return std::nullopt;
    return RoundStartingInfo{JsonUtil::GetInt(round, "round_index"),
                             JsonUtil::GetInt(round, "first_team_cards"),
                             JsonUtil::GetInt(round, "second_team_cards")};
}

BattleGameInfo BattleGameInfo::FromJson(const Json& data) {
    BattleGameInfo info;
    info.uuid = JsonUtil::GetString(data, "battle_uuid");
    // Teams are read only as a pair. With one or three of them, the ids, names and fighters stay
    // empty, but the stage and the round below are still read.
    if (const Json& teams = data["teams"]; teams.IsList() && teams.Count() == 2) {
        const Json& first = teams[std::size_t(0)];
        info.firstClientId = JsonUtil::GetString(first, "client_id");
        info.firstTeamId = JsonUtil::GetString(first, "team_id");
        info.firstTeamName = JsonUtil::GetString(first, "name");
        // These have to be added before the second team's fighters, because both teams share one
        // list in that order.
        for (const Json& fighter : first["fighters"].Items())
            info.fighters.push_back(ReadFighter(fighter, 0, info.firstTeamId));

        const Json& second = teams[std::size_t(1)];
        info.secondClientId = JsonUtil::GetString(second, "client_id");
        info.secondTeamId = JsonUtil::GetString(second, "team_id");
        info.secondTeamName = JsonUtil::GetString(second, "name");
        for (const Json& fighter : second["fighters"].Items())
            info.fighters.push_back(ReadFighter(fighter, 1, info.secondTeamId));
    }
    const Json& stage = data["pve_info"];
    // The object "pve_info" alone decides the type: without it the battle counts as PvP, even if
    // the teams are missing too.
    info.battleType = stage.IsObject() ? BattleType::PvE : BattleType::PvP;
    constexpr int unknown = -1;
    info.stageId = JsonUtil::GetInt(stage, "stage_id", unknown);
    info.totalScene = JsonUtil::GetInt(stage, "total_scene", unknown);
    info.sceneIndex = JsonUtil::GetInt(stage, "scene_index", unknown);
    info.roundStarting = RoundStartingInfo::FromJson(data);
    return info;
}
