#include "Rewards.h"

#include "Adventure.h"
#include "Dates.h"
#include "Diary.h"
#include "Guilds.h"
#include "Purse.h"
#include "Standings.h"
#include "World.h"
#include "battle/Battle.h"

#include <boost/json.hpp>

#include <algorithm>

namespace {

constexpr std::int64_t score = 12; // from the loser to the winner
constexpr std::int64_t gold = 25;
constexpr std::int64_t zlt = 2; // out of a chest

/// Adds an amount to what the player has, and describes it.
json::object Give(json::object& player, const char* currency, std::int64_t amount, const char* source) {
    Purse::Give(player, currency, amount);
    return {{"itemType", "currency"}, {"itemId", currency}, {"amount", amount}, {"source", source}};
}

/// A chest for the first free slot, if there is one.
void GiveChest(json::object& winner) {
    json::array& chests = winner.at("chests").as_array();
    for (int slot = 0; slot < 4; slot++) {
        if (std::ranges::any_of(chests, [&](const json::value& chest) { return chest.at("index") == slot; }))
            continue;
        chests.push_back({{"index", slot},
                          {"chestType", "gold-chest"},
                          {"chestId", slot},
                          {"lockTime", "3h"},
                          {"locked_until", Dates::In(3 * 3600)}});
        return;
    }
}

json::array GiveItems(json::object& winner, const char* chest) {
    Diary::Count(winner, "wins");
    GiveChest(winner);
    return {Give(winner, "gold", gold, "battle"), Give(winner, "zlt", zlt, chest)};
}

/// Every third victory a stage gives something on top.
void GiveExtra(json::object& winner, json::array& items) {
    if (Diary::Get(winner.at("counts").as_object(), "wins") % 3 != 0) return;
    items.push_back(Give(winner, "zlt", 3, "extra"));
    items.push_back(Give(winner, "gold", 100, "extra"));
}

/// What one player takes home from a battle against another: a new score, and things if it was won.
json::object GiveResult(json::object& player, int team, int winner, bool isArena) {
    json::value &ranking = player.at("stats").at("ranking"), &now = ranking.at("score");
    const std::int64_t before = now.as_int64();
    if (isArena && winner != Battle::Draw)
        now = std::max<std::int64_t>(before + (winner == team ? score : -score), 0);
    ranking.at("best") = std::max({ranking.at("best").as_int64(), before, now.as_int64()});
    return {{"old_score", before},
            {"new_score", now},
            {"items", winner == team ? GiveItems(player, "zlt_chest_normal") : json::array()}};
}

struct Standing {
    std::string_view mode;
    void (*count)(World& world, const BattleRecord& battle, json::object& rewards);
};
constexpr Standing standings[] = {{"tower", &Standings::CountTower},
                                  {"tournaments", &Standings::CountTournament},
                                  {"mini-tournament", &Standings::CountMiniTournament},
                                  {"new-arena", &Standings::CountColiseum},
                                  {"bracket", &Standings::CountBracket}};

} // namespace

json::object GiveRewards(World& world, const BattleRecord& battle) {
    // Among friends, and to try something out, nothing is at stake.
    const bool isFree = battle.mode == "challenge" || battle.mode == "sandbox";
    const int winner = isFree ? Battle::Draw : *battle.log.state.winner;
    json::object rewards;
    if (battle.stage) {
        Adventure::GiveStars(world, battle);
        json::object& player = world.Player(battle.sides[0].player);
        json::array items;
        if (winner == Battle::FirstWins) {
            items = GiveItems(player, "zlt_chest_jackpot");
            GiveExtra(player, items);
        }
        rewards["items"] = items;
    } else {
        json::array results;
        for (const int team : {0, 1}) {
            const std::string& player = battle.sides[team].player;
            results.push_back(GiveResult(world.Player(player), team, winner, battle.mode == "pvp"));
            if (winner == team) Guilds::AddPoints(world, player, "battle", 1);
        }
        world.Keep("guilds");
        rewards["eloAndItem"] = results;
    }
    for (const Standing& standing : standings) {
        if (standing.mode == battle.mode) standing.count(world, battle, rewards);
    }
    world.Keep("players");
    return rewards;
}
