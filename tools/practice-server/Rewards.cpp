#include "Rewards.h"

#include "World.h"
#include "battle/Battle.h"

#include <boost/json.hpp>

#include <algorithm>

namespace {

constexpr std::int64_t score = 12; // from the loser to the winner
constexpr std::int64_t gold = 25;
constexpr std::int64_t zlt = 2; // out of a chest

/// Adds an amount to what the player has, and describes it.
json::object Give(json::object& player, const char* purse, const char* currency, std::int64_t amount,
                  const char* source) {
    json::value& owned = player.at("currencies").at(purse);
    owned = owned.as_int64() + amount;
    return {{"itemType", "currency"}, {"itemId", currency}, {"amount", amount}, {"source", source}};
}

json::array GiveItems(json::object& winner, const char* chest) {
    return {Give(winner, "gold", "gold", gold, "battle"), Give(winner, "zlt_in", "zlt", zlt, chest)};
}

/// What one player takes home from a battle against another: a new score, and things if it was won.
json::object GiveResult(json::object& player, int team, int winner) {
    json::value& now = player.at("stats").at("ranking").at("score");
    const std::int64_t before = now.as_int64();
    if (winner != Battle::Draw) now = std::max<std::int64_t>(before + (winner == team ? score : -score), 0);
    return {{"old_score", before},
            {"new_score", now},
            {"items", winner == team ? GiveItems(player, "zlt_chest_normal") : json::array()}};
}

} // namespace

json::object GiveRewards(World& world, const BattleRecord& battle) {
    const int winner = *battle.log.state.winner;
    json::object rewards;
    if (battle.stage) {
        json::object& player = world.Player(battle.sides[0].player);
        rewards["items"] =
            winner == Battle::FirstWins ? GiveItems(player, "zlt_chest_jackpot") : json::array();
    } else {
        json::array results;
        for (const int team : {0, 1}) {
            results.push_back(GiveResult(world.Player(battle.sides[team].player), team, winner));
        }
        rewards["eloAndItem"] = results;
    }
    world.Keep("players");
    return rewards;
}
