/*
 * Turns a BattleRecord into the JSON objects that clients and tests read, without changing the
 * record. Header describes a battle at its start and includes RoundInfo, which can also be
 * requested alone. Summary condenses the record for history lists, and FullState extends the log's
 * own JSON with details that are kept outside the log. Teams are listed in the order of
 * battle.sides, so a side's position there doubles as its team index and as the meaning of the
 * winner's number.
 */
#include "BattleJson.h"

#include "Dates.h"
#include "Tickets.h"
#include "battle/Battle.h"

#include <boost/json.hpp>

/// The boss is the king of slimes, whom clients recognize by this id.
static bool IsBoss(const Creature& creature) {
    // The shift drops the id's lowest four bits, so sixteen neighbouring ids count as the king: (1
    // << 26) + 6 is 67108870, which covers 1073741920 to 1073741935.
    constexpr int king = (1 << 26) + 6;
    return creature.fighter.id >> 4 == king;
}

static json::object Describe(const Creature& creature) {
    const Stats& stats = creature.fighter.stats;
    return {{"fighter_id", std::to_string(creature.fighter.id)},
            {"fighter_class", creature.kind},
            {"level", creature.fighter.level},
            {"stats",
             {{"hp", stats.hp}, {"speed", stats.speed}, {"skill", stats.skill}, {"morale", stats.morale}}}};
}

json::object BattleJson::RoundInfo(const BattleRecord& battle) {
    return {{"round_index", battle.log.state.rounds},
            {"first_team_cards", battle.handSizes[0]},
            {"second_team_cards", battle.handSizes[1]}};
}

json::object BattleJson::Header(const BattleRecord& battle) {
    json::array teams;
    for (const Side& side : battle.sides) {
        json::array fighters;
        for (const Creature& creature : side.creatures) fighters.push_back(Describe(creature));
        teams.push_back({{"client_id", side.player},
                         {"team_id", side.teamId},
                         {"name", side.teamName},
                         {"fighters", fighters}});
    }
    // With three scenes, this adds the boss in scenes 0 and 1, but not in scene 2, which is the
    // last. The signed size matters: without scenes the test is 1 < 0 for scene 0, so back() is
    // never called on an empty list.
    if (battle.scene + 1 < std::ssize(battle.scenes)) { // clients show the boss from the first wave on
        for (const Creature& creature : battle.scenes.back().creatures) {
            // The boss joins the last team, which is the opponents' side, after the creatures
            // already listed there.
            if (IsBoss(creature)) teams.back().at("fighters").as_array().push_back(Describe(creature));
        }
    }
    json::object header{
        {"battle_uuid", battle.uuid}, {"teams", teams}, {"round_starting", RoundInfo(battle)}};
    if (battle.stage) {
        // Clients know only the adventure's stages, and would mistake a tower's floor for one of them.
        header["pve_info"] = {{"stage_id", battle.mode == "pve" ? *battle.stage : 0},
                              {"total_scene", battle.scenes.size()},
                              {"scene_index", battle.scene}};
    }
    return header;
}

json::object BattleJson::Summary(const BattleRecord& battle) {
    json::array teams, genes;
    for (const Side& side : battle.sides) {
        json::array fighters, gears, brought, used;
        for (const Creature& creature : side.creatures) {
            const Fighter& fighter = creature.fighter;
            constexpr const char* gearTypes[] = {"", "hp", "speed"};
            fighters.push_back(fighter.id);
            // The gear type is an index into the table above, so it has to be 0, 1 or 2. A new
            // type needs its name there first.
            gears.push_back({{"fighterID", fighter.id},
                             {"gearType", gearTypes[fighter.gearType]},
                             {"gearLevel", fighter.gearLevel}});
            genes.push_back({{"fighterID", fighter.id}, {"genes512", creature.genes}});
        }
        // The side hasn't been added to teams yet, so the size is its own index: 0 for the first
        // side and 1 for the second. The artifacts of both teams share one list and are told apart
        // by this number.
        const int team = static_cast<int>(teams.size());
        for (const Artifact& artifact : battle.log.state.artifacts) {
            if (artifact.team != team) continue;
            const std::string_view kind = Battle::classes.at(static_cast<std::size_t>(artifact.kind));
            brought.push_back({{"cursedType", kind}, {"level", artifact.level}});
            if (artifact.used) used.emplace_back(kind);
        }
        teams.push_back({{"id", side.teamId},
                         {"name", side.teamName},
                         {"owner", side.player},
                         {"index", team},
                         {"fighterIDs", fighters},
                         {"gearInfoMaps", gears},
                         {"broughtArtifacts", brought},
                         {"usedArtifacts", used}});
    }
    const BattleMode& mode = Tickets::GetMode(battle.mode);
    // A battle without a result counts as a draw. The unsigned cast turns a negative number into a
    // huge one, so anything that isn't an index into the sides fails the range check below and
    // leaves the winner's name empty.
    const auto winner = static_cast<std::size_t>(battle.log.state.winner.value_or(Battle::Draw));
    const bool hasWinner = winner < std::size(battle.sides);
    return {{"uuid", battle.uuid},
            {"winner", hasWinner ? battle.sides[winner].player : ""},
            {"pvpType", mode.isPvE ? "" : mode.historyType},
            {"pveType", mode.isPvE ? mode.historyType : ""},
            {"team", teams},
            {"genesMap", genes},
            {"createdAt", Dates::Format(battle.began)}};
}

json::object BattleJson::FullState(const BattleRecord& battle) {
    json::object view = battle.log.StateToJson().as_object();
    view["uuid"] = battle.uuid;
    view["players"] = {battle.sides[0].player, battle.sides[1].player};
    view["messages"] = battle.log.Size();
    view["mode"] = battle.mode;
    view["scene"] = battle.scene;
    for (const int team : {0, 1}) { // the sizes that clients show for the piles
        // The log's JSON must already contain both teams as objects. For a missing key, the
        // brackets would insert a null, and as_object would throw.
        json::object& shown = view[team == 0 ? "firstTeam" : "secondTeam"].as_object();
        shown["deckCount"] = battle.sides[team].deck.size();
        shown["discardCount"] = battle.log.state.teams[team].discards.size();
    }
    return view;
}
