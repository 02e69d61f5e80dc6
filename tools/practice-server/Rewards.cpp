#include "Rewards.h"

#include "Adventure.h"
#include "Creatures.h"
#include "Diary.h"
#include "Guilds.h"
#include "Http.h"
#include "Purse.h"
#include "Season.h"
#include "Standings.h"
#include "World.h"
#include "battle/Battle.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>

namespace {

constexpr std::int64_t gold = 25;
constexpr std::int64_t zlt = 2; // from a chest
constexpr std::int64_t jackpot = 5;
constexpr std::int64_t mostReputation = 2000;

/// Gives the player an amount of a currency, and returns the item that describes it to clients.
json::object Give(json::object& player, const char* currency, std::int64_t amount, const char* source) {
    Purse::Give(player, currency, amount);
    return {{"itemType", "currency"}, {"itemId", currency}, {"amount", amount}, {"source", source}};
}

/// Whether the latest victory brings ZLT: always at the highest reputation, less often below.
bool FindsZlt(const json::object& winner) {
    const std::int64_t wins = Diary::Get(winner.at("counts").as_object(), "wins"),
                       reputation = winner.at("stats").at("reputation").as_int64();
    return wins * reputation / mostReputation > (wins - 1) * reputation / mostReputation;
}

/// Raises the player's reputation, up to its limit.
void AddReputation(json::object& player) {
    json::value& reputation = player.at("stats").at("reputation");
    if (reputation.as_int64() < mostReputation) reputation = reputation.as_int64() + 10;
}

json::array GiveItems(json::object& winner, bool hasJackpot = false) {
    constexpr const char* type = "gold-chest";
    Diary::Count(winner, "wins");
    constexpr int slots = 4;
    if (const auto slot = Purse::FindFreeChestSlot(winner, type, slots)) {
        const int chestId = *slot; // each slot has its own kind of chest
        Purse::GiveChest(winner, type, *slot, chestId);
    }
    json::array items{Give(winner, "gold", gold, "battle")};
    if (hasJackpot) {
        items.push_back(Give(winner, "zlt", jackpot, "zlt_chest_jackpot"));
    } else if (FindsZlt(winner)) {
        items.push_back(Give(winner, "zlt", zlt, "zlt_chest_normal"));
    }
    return items;
}

/// Gives the items for a victory in a stage. Every third victory also brings the jackpot and some extra gold.
json::array GiveStageItems(json::object& winner) {
    const bool isThird = Diary::Get(winner.at("counts").as_object(), "wins") % 3 == 2;
    json::array items = GiveItems(winner, isThird);
    if (isThird) items.push_back(Give(winner, "gold", 100, "extra"));
    return items;
}

/// The first arena victory and every third one after it bring an artifact, each time of the next class.
void GiveArtifact(json::object& winner, json::array& items) {
    constexpr const char* classes[] = {"beast", "bug", "bird", "plant", "aquatic", "reptile"};
    const std::int64_t winsBefore = Diary::Get(winner.at("counts").as_object(), "arenaWins");
    Diary::Add(winner.at("counts").as_object(), "arenaWins", 1);
    if (winsBefore % 3 != 0) return;
    const char* id = classes[winsBefore / 3 % std::ssize(classes)];
    Purse::Claim(winner, {{{"itemType", "artifact"}, {"itemID", id}, {"amount", 1}}});
    items.push_back({{"itemType", "artifact"}, {"itemId", id}, {"amount", 1}, {"source", "battle"}});
}

/// Gives experience to all creatures of the winner, except those that have reached the daily limit.
void Teach(World& world, const Side& side, json::array& items) {
    if (side.isComputer) return;
    std::int64_t most = 0; // all gain the same, unless they reach the daily limit
    for (const Creature& one : side.creatures)
        most = std::max(most, Creatures::GainExp(world, one.fighter.id));
    if (!most) return;
    world.Keep("creatures");
    items.push_back({{"itemType", "currency"}, {"itemId", "gxp"}, {"amount", most}, {"source", "battle"}});
}

/// Gives a player the result of a battle against another one: a new score and, after a victory, items.
json::object GiveResult(json::object& player, int team, int winner, bool isArena) {
    const json::value& score = player.at("stats").at("ranking").at("score"); // changed by UpdateScore
    const std::int64_t before = score.as_int64();
    // Computer players would only lose points here. Their own battles are simulated at midnight.
    if (isArena && winner != Battle::Draw && !player.at("isComputer").as_bool())
        Season::UpdateScore(player, winner == team);
    json::array items = winner == team ? GiveItems(player) : json::array();
    if (winner == team && isArena) GiveArtifact(player, items);
    return {{"old_score", before}, {"new_score", score}, {"items", items}};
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
    // Challenges between friends and battles in the sandbox change no scores and bring no items.
    const bool isFree = battle.mode == "challenge" || battle.mode == "sandbox";
    const int winner = isFree ? Battle::Draw : *battle.log.state.winner;
    json::object rewards;
    if (battle.stage) {
        Adventure::GiveStars(world, battle);
        json::object& player = world.Player(battle.sides[0].player);
        AddReputation(player);
        json::array items;
        if (winner == Battle::FirstWins) {
            items = GiveStageItems(player);
            Teach(world, battle.sides[0], items);
        }
        rewards["items"] = items;
    } else {
        json::array results;
        for (const int team : {0, 1}) {
            const std::string& player = battle.sides[team].player;
            if (!isFree) AddReputation(world.Player(player));
            results.push_back(GiveResult(world.Player(player), team, winner, battle.mode == "pvp"));
            if (winner != team) continue;
            Guilds::AddPoints(world, player, "battle", 1);
            Teach(world, battle.sides[team], results.back().at("items").as_array());
        }
        world.Keep("guilds");
        rewards["eloAndItem"] = results;
    }
    for (const Standing& standing : standings) {
        if (standing.mode != battle.mode) continue;
        try {
            standing.count(world, battle, rewards);
        } catch (const RequestError& error) {
            // For instance, the tournament was deleted while the battle was interrupted.
            fmt::print(stderr, "Can't count a battle for its event: {}\n", error.what());
        }
    }
    world.Keep("players");
    return rewards;
}
