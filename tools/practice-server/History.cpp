/*
 * Keeps finished battles in one JSON array of the world's "history", oldest first, each entry
 * pairing a summary with the battle's messages encoded as text. Adding works at the back and drops
 * from the front when the array is full. Both lists share one filter over the summaries, which
 * reverses the order, while a replay finds its entry by UUID and decodes the messages.
 */
#include "History.h"

#include "BattleJson.h"
#include "Http.h"
#include "World.h"
#include "battle/BattleRecord.h"
#include "battle/Hex.h"

#include <boost/json.hpp>

#include <algorithm>

namespace {

constexpr std::size_t limit = 50; // battles are large, since they contain all messages

json::array& Battles(World& world) {
    return world["history"].at("battles").as_array();
}

json::array List(World& world, const std::string& player, std::string_view pveType) {
    json::array list;
    const auto isOwn = [&](const json::value& team) { return team.at("owner") == json::value(player); };
    for (const json::value& battle : Battles(world)) {
        const json::value& summary = battle.at("summary");
        if (summary.at("pveType") != json::value(pveType)) continue;
        // A battle is listed once, however many members of the team the player owns.
        const bool tookPart = std::ranges::any_of(summary.at("team").as_array(), isOwn);
        if (tookPart) list.insert(list.begin(), summary); // the latest first
    }
    return list;
}

} // namespace

void History::Add(World& world, const BattleRecord& battle) {
    json::array& battles = Battles(world);
    // Index 0 is the oldest battle. At 50 entries it goes first, so the append below brings the
    // count back to 50.
    if (battles.size() == limit) battles.erase(battles.begin());
    battles.push_back({{"summary", BattleJson::Summary(battle)},
                       {"messages", json::value(Hex::Encode(battle.log.Replay()))}});
    world.Keep("history");
}

json::array History::ListPvP(World& world, const std::string& player) {
    return List(world, player, "");
}

json::array History::ListTowers(World& world, const std::string& player) {
    return List(world, player, "tower");
}

std::string History::Replay(World& world, const std::string& uuid) {
    for (const json::value& battle : Battles(world)) {
        if (battle.at("summary").at("uuid") == json::value(uuid))
            return Hex::Decode(battle.at("messages").as_string());
    }
    throw GameError(404, 404008, "No such battle");
}
