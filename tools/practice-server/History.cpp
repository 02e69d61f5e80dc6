#include "History.h"

#include "BattleTexts.h"
#include "Http.h"
#include "World.h"
#include "battle/BattleRecord.h"
#include "battle/Hex.h"

#include <boost/json.hpp>

#include <algorithm>

namespace {

constexpr std::size_t limit = 50; // with its messages a battle is long

json::array& Battles(World& world) {
    return world["history"].at("battles").as_array();
}

} // namespace

void History::Add(World& world, const BattleRecord& battle) {
    json::array& battles = Battles(world);
    if (battles.size() == limit) battles.erase(battles.begin());
    battles.push_back({{"summary", BattleTexts::Summary(battle)},
                       {"messages", json::value(Hex::Write(battle.log.Replay()))}});
    world.Keep("history");
}

json::array History::List(World& world, const std::string& player, bool ofTowers) {
    json::array list;
    for (const json::value& battle : Battles(world)) {
        const json::value& summary = battle.at("summary");
        if (summary.at("pveType") != (ofTowers ? "tower" : "")) continue;
        const json::array& teams = summary.at("team").as_array();
        if (std::ranges::any_of(
                teams, [&](const json::value& team) { return team.at("owner") == json::value(player); }))
            list.insert(list.begin(), summary);
    }
    return list;
}

std::string History::Replay(World& world, const std::string& uuid) {
    for (const json::value& battle : Battles(world)) {
        if (battle.at("summary").at("uuid") == json::value(uuid))
            return Hex::Read(battle.at("messages").as_string());
    }
    throw GameError(404, 404008, "No such battle");
}
