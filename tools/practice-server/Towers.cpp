/*
 * Serves the towers, decides which floors a player may enter, and rewards wins there.
 * Towers::CheckTicket tests the choice before a battle, and Standings::CountTower records the
 * result and claims the prizes afterwards. The floors are in the world's "towers" items, while
 * wins are stored with each player, nested by tower, floor and difficulty. Midnight::ChangeTowers
 * may delete these wins between the two steps, so the counting can't assume that the entries from
 * the time of the ticket still exist.
 */
#include "Towers.h"

#include "Creatures.h"
#include "Midnight.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Standings.h"
#include "Topics.h"
#include "World.h"
#include "battle/Battle.h"

#include <algorithm>

namespace {

/// Returns a floor in the format of responses, with the genes of its creatures.
json::object ShowFloor(World& world, const json::object& floor) {
    json::object shown = floor;
    json::array fighters;
    for (const json::value& id : floor.at("creatures").as_array()) {
        // Ids without a creature are left out, so one missing creature doesn't make the whole
        // tower fail.
        if (const json::object* creature = Creatures::Find(world, id.as_int64()))
            fighters.push_back({{"id", id}, {"genes", Creatures::Genes(*creature)}});
    }
    shown.erase("creatures");
    shown["scenes"] = json::array{{{"teamID", "1"}, {"fighters", fighters}}};
    return shown;
}

/// Returns the entry whose `member` is `value`. If there is none, adds one with an empty list as `childList`.
json::object& FindOrAdd(json::array& list, const char* member, const json::value& value,
                        const char* childList) {
    const auto found = std::ranges::find(list, value, [&](const json::value& one) { return one.at(member); });
    if (found != list.end()) return found->as_object();
    // Adding may move the list's other entries, so earlier references to them become invalid.
    // CountWin only descends, from the tower to the floor, and never holds two entries of the same
    // list.
    return list.emplace_back(json::object{{member, value}, {childList, json::array()}}).as_object();
}

// Also used for floors, so a missing floor gives the same error as a missing tower.
const json::object& Find(const json::value& list, const char* member, const json::value& value) {
    for (const json::value& one : list.as_array()) {
        if (one.at(member) == value) return one.as_object();
    }
    throw GameError(404, 404282, "Nobody has built this tower yet.");
}

/// Returns how many difficulties of a floor the player has won.
std::ptrdiff_t CountWon(const json::object& player, const json::value& tower, const json::value& floor) {
    for (const json::value& known : player.at("towers").as_array()) {
        if (known.at("towerID") != tower) continue;
        for (const json::value& one : known.at("floors").as_array()) {
            if (one.at("index") == floor)
                return std::ranges::count_if(one.at("difficulties").as_array(), [](const json::value& won) {
                    // The entries can't just be counted, because CountWin also adds some with 0
                    // wins.
                    return won.at("wins").as_int64() > 0;
                });
        }
    }
    return 0;
}

// Returns the position in the floor's list, or the list's size if the difficulty isn't there. Both
// sides are converted to double, because JSON values of 1 and 1.0 wouldn't be equal.
std::ptrdiff_t FindDifficulty(const json::object& floor, const json::value& wanted) {
    const json::array& all = floor.at("difficulties").as_array();
    return std::ranges::find(all, wanted.to_number<double>(),
                             [](const json::value& one) { return one.to_number<double>(); }) -
           all.begin();
}

/// Counts a win, and returns whether it was the player's first one on this floor.
bool CountWin(json::object& player, const json::value& tower, const json::object& floor,
              std::size_t difficulty) {
    json::object& ownTower = FindOrAdd(player.at("towers").as_array(), "towerID", tower, "floors");
    json::array& ownFloors = ownTower.at("floors").as_array();
    json::object& ownFloor = FindOrAdd(ownFloors, "index", floor.at("index"), "difficulties");
    json::array& won = ownFloor.at("difficulties").as_array();
    // Has to be determined before the win is counted, or it would always be false. A win on any
    // difficulty counts, so each floor gives its bonus once until the tower restarts.
    const bool isFirst =
        std::ranges::none_of(won, [](const json::value& one) { return one.at("wins").as_int64() > 0; });
    const json::array& all = floor.at("difficulties").as_array();
    // Difficulties are won in order, but the tower may have restarted during the battle, which deletes the
    // wins. The easier ones then get entries without wins.
    while (won.size() <= difficulty) won.push_back({{"difficulty", all.at(won.size())}, {"wins", 0}});
    // The entry exists now: for position 2 and an empty list, the loop has added three entries
    // without wins, and only the third is raised to 1. The position must be within the floor's
    // difficulties, which CountTower checks beforehand.
    json::value& wins = won.at(difficulty).at("wins");
    wins = wins.as_int64() + 1;
    return isFirst;
}

} // namespace

void AddTowers(Routes& routes, World& world) {
    // Looks the list up anew for each request. The handlers have to copy this lambda, as it is
    // gone when AddTowers returns; the copies still refer to the world.
    const auto towers = [&]() -> const json::array& { return world["towers"].at("items").as_array(); };
    routes.On("GET", "/v1/towers", [=](const Request& request) {
        json::array list;
        // Each tower is copied, so erasing the floors only affects the response.
        for (json::value tower : towers()) {
            if (request.Query("isWeb2") == "true" && tower.at("paysTokens").as_bool()) continue;
            tower.as_object().erase("floors");
            list.push_back(tower);
        }
        return Json({{"items", list}});
    });
    routes.On("GET", "/v1/towers/*", [=, &world](const Request& request) {
        for (json::value tower : towers()) {
            if (tower.at("id") != json::value(request.pathParameters[0])) continue;
            for (json::value& floor : tower.at("floors").as_array())
                floor = ShowFloor(world, floor.as_object());
            return Json(tower);
        }
        throw GameError(404, 404282, "Nobody has built this tower yet.");
    });
    const PlayerRoutes playerRoutes(routes, world);
    playerRoutes.OnGet("/v1/user-towers", [](const PlayerCall& call) {
        return Json({{"items", FilterByQuery(call.player.at("towers").as_array(), "towerID", call.request,
                                             "towerID")}});
    });
}

/// Restarts the towers whose time is over, and deletes the players' wins there.
void Midnight::ChangeTowers(World& world) {
    for (json::value& tower : world["towers"].at("items").as_array()) {
        if (!RestartIfOver(tower.as_object(), "startTime", "endTime")) continue;
        for (auto& [id, player] : world["players"]) {
            json::array others;
            for (const json::value& won : player.at("towers").as_array()) {
                // Wins in other towers are kept; only those of the restarted one are dropped.
                if (won.at("towerID") != tower.at("id")) others.push_back(won);
            }
            player.at("towers") = std::move(others);
        }
    }
}

/// Gives the winner the rewards for the difficulty and, after the first win on a floor, its bonus.
void Standings::CountTower(World& world, const BattleRecord& battle, json::object& rewards) {
    // Only the first side can win a floor. Defeats, draws and battles without a winner bring
    // nothing.
    if (battle.log.state.winner != Battle::FirstWins) return;
    const json::value options = json::parse(battle.ticketOptions);
    if (!options.as_object().contains("towerID")) return; // no floor was chosen
    const json::object& tower = Find(world["towers"].at("items"), "id", options.at("towerID"));
    const json::object& floor = Find(tower.at("floors"), "index", options.at("floorIndex"));
    const json::array& difficulties = floor.at("difficulties").as_array();
    const auto difficulty = static_cast<std::size_t>(FindDifficulty(floor, options.at("difficulty")));
    // A difficulty that the floor doesn't have would be out of range below, so such a battle isn't
    // counted.
    if (difficulty == difficulties.size()) return;

    json::object& player = world.Player(battle.sides[0].player);
    // The rewards are listed in the same order as the difficulties, so one position serves for
    // both. This is a copy, because the bonuses are appended to it and mustn't end up in the floor
    // itself.
    json::array prizes = floor.at("defaultRewards").at(difficulty).at("rewards").as_array();
    const bool isFirstWin = CountWin(player, tower.at("id"), floor, difficulty);
    if (isFirstWin) {
        for (const json::value& bonus : floor.at("firstWinBonuses").as_array()) prizes.push_back(bonus);
    }
    const json::object claimed = Purse::Claim(player, prizes);
    for (const json::value& prize : claimed.at("rewards").as_array())
        rewards.at("items").as_array().push_back({{"itemType", prize.at("itemType")},
                                                  {"itemId", prize.at("itemID")},
                                                  {"amount", prize.at("amount")},
                                                  {"source", "tower"}});
}

void Towers::CheckTicket(World& world, const std::string& player, const json::object& options) {
    if (!options.contains("towerID")) return; // no floor was chosen
    const json::object& tower = Find(world["towers"].at("items"), "id", options.at("towerID"));
    const json::array& floors = tower.at("floors").as_array();
    const json::object& floor = Find(tower.at("floors"), "index", options.at("floorIndex"));
    // The count is also the position of the next difficulty: after one win, positions 0 and 1 are
    // open, and 2 is refused.
    const auto countWon = [&](const json::value& one) {
        return CountWon(world.Player(player), tower.at("id"), one.at("index"));
    };
    // A won floor unlocks all floors below it and the next one.
    const auto opensFloor = [&](const json::value& one) {
        // For floor 5, a win on floor 4 suffices, as 4 + 1 >= 5, and so does one on floor 6, but
        // not one on floor 3. One difficulty is enough.
        return one.at("index").as_int64() + 1 >= floor.at("index").as_int64() && countWon(one) > 0;
    };
    // Without this exception, nobody without wins could begin.
    const bool isLowest = floor.at("index") == floors.front().at("index");
    const bool isOpen = isLowest || std::ranges::any_of(floors, opensFloor);
    // A floor's difficulties must be won in order.
    if (!isOpen || FindDifficulty(floor, options.at("difficulty")) > countWon(floor))
        throw GameError(409, 409289, "Win the one before first.");
}

void Towers::AddFloors(World& world, int count) {
    json::array& floors = world["towers"].at("items").at(0).at("floors").as_array();
    // Stays fixed while the list grows. With 10 floors, the first new one copies position 0 and
    // the eleventh copies position 10, itself a copy of position 0. At least one floor has to
    // exist, or at() throws.
    const std::size_t height = floors.size();
    for (int i = 0; i < count; ++i) {
        json::object floor = floors.at(floors.size() - height).as_object(); // the floors repeat themselves
        // Number 10 gives the creatures 305, 306 and 302. The third is shifted by one more every
        // six floors, up to three, so it lies 2 to 5 places after the first and never meets the
        // first two. The combinations repeat after 24 floors.
        const auto number = static_cast<std::int64_t>(floors.size());
        floor["index"] = number + 1;
        // The floor gets three different creatures, with ids from 301 to 306.
        floor["creatures"] = {301 + number % 6, 301 + (number + 1) % 6,
                              301 + (number + 2 + number / 6 % 4) % 6};
        floors.push_back(floor);
    }
    world.Keep("towers");
}
