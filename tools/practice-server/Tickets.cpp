/*
 * Turns a ticket's mode and options into the sides of a battle. MakeSide picks and checks the
 * player's team, builds a side from it and then takes away what the rules forbid; MakeScenes
 * builds the opponents from a tower floor, a sandbox team or an adventure stage. Both read the
 * same options through the same helpers, so in a tower the player's side and the opponents get the
 * same floor. Choices that can't be met end in a thrown GameError.
 */
#include "Tickets.h"

#include "Adventure.h"
#include "Creatures.h"
#include "Http.h"
#include "Sides.h"
#include "Teams.h"
#include "Tournaments.h"
#include "World.h"

#include <boost/json.hpp>

#include <algorithm>

namespace {

// Only `name` is unique here: "sandbox" starts as "pvp" does, and three modes share the history
// type "tournament". That is why GetMode searches by name.
constexpr BattleMode modes[] = {
    {.name = "pvp", .startType = "pvp", .historyType = "arena"},
    {.name = "challenge", .startType = "challenge", .historyType = "challenge"},
    {.name = "new-arena", .startType = "colosseum", .historyType = "colosseum"},
    {.name = "tournaments", .startType = "tournament", .historyType = "tournament"},
    {.name = "mini-tournament", .startType = "tournament", .historyType = "tournament"},
    {.name = "bracket", .startType = "bracket", .historyType = "tournament"},
    {.name = "pve", .startType = "pve", .historyType = "pve", .isPvE = true},
    {.name = "tower", .startType = "tower", .historyType = "tower", .isPvE = true},
    {.name = "sandbox", .startType = "pvp", .historyType = "sandbox", .isPvE = true},
};

/// Returns an id as text. Clients may send it as a number.
std::string ReadId(const json::value& id) {
    // Serializing a string would add quotes, so only other values are serialized: 12 and "12" both
    // become 12.
    return id.is_string() ? std::string(id.get_string()) : json::serialize(id);
}

json::value GetOption(const json::object& options, std::string_view name) {
    // A missing option and an explicit null look the same to callers, and both mean that nothing
    // was chosen.
    const json::value* value = options.if_contains(name);
    return value ? *value : nullptr;
}

/// Returns the entry whose `member` is `wanted`; the first one if `wanted` is null.
const json::value& Choose(const json::array& list, std::string_view member, const json::value& wanted) {
    const auto found = std::ranges::find_if(list, [&](const json::value& one) {
        // Compares as text, so an index 3 in the list matches "3" from a client. Even a null
        // choice throws if the list is empty.
        return wanted.is_null() || ReadId(one.at(member)) == ReadId(wanted);
    });
    if (found == list.end()) throw GameError(404, 404010, "Nobody waits there");
    return *found;
}

const json::value& ChooseTower(World& world, const json::object& options) {
    return Choose(world["towers"].at("items").as_array(), "id", GetOption(options, "towerID"));
}

const json::value& ChooseFloor(World& world, const json::object& options) {
    // An index counts within the chosen tower; without a towerID, that is the first tower.
    return Choose(ChooseTower(world, options).at("floors").as_array(), "index",
                  GetOption(options, "floorIndex"));
}

Side OfTower(World& world, const json::object& options) {
    const json::value difficulty = GetOption(options, "difficulty");
    return Sides::OfTower(world, ChooseTower(world, options), ChooseFloor(world, options),
                          difficulty.is_null() ? 1 : difficulty.to_number<double>());
}

} // namespace

const BattleMode& Tickets::GetMode(std::string_view name) {
    const auto found = std::ranges::find(modes, name, &BattleMode::name);
    if (found == std::end(modes)) throw GameError(404, 404009, "There are no such battles");
    return *found;
}

Side Tickets::MakeSide(World& world, const std::string& player, std::string_view mode,
                       const json::object& options) {
    // The sandbox and the coliseum return before the rules are applied. The sandbox takes its team
    // from the options, the coliseum from the player's record.
    if (mode == "sandbox") return Sides::OfSandbox(world, player, options.at("team"));
    json::object& owner = world.Player(player);
    if (mode == "new-arena") return Sides::OfColiseum(world, player, owner.at("coliseum").as_object());

    if (mode == "tournaments") Tournaments::CheckEntry(world, player, GetOption(options, "tournamentID"));

    json::array& teams = owner.at("teams").as_array();
    json::value id = GetOption(options, "teamID");
    // A player without teams keeps a null id here, and Teams::Find then throws because the list is
    // empty.
    if (id.is_null() && !teams.empty()) id = teams[0].at("id");
    const json::value& team = Teams::Find(teams, ReadId(id));
    Teams::DescribeUsable(world, player, team); // throws if it can't be used
    Side side = Sides::OfPlayer(world, player, team, GetOption(options, "artifactID"));
    // Must follow OfPlayer, since it removes things from a finished side.
    ApplyRules(world, side, mode, options);
    if (mode == "tower") Sides::ApplyFloorEffects(side, ChooseFloor(world, options));
    return side;
}

void Tickets::ApplyRules(World& world, Side& side, std::string_view mode, const json::object& options) {
    // A tournament sets its own rules, so limits in the ticket don't count there. In other modes
    // the ticket's options are the rules.
    const json::object& rules =
        mode == "tournaments" ? Tournaments::GetRules(world, GetOption(options, "tournamentID")) : options;
    const json::value highest = GetOption(rules, "artifactLevel");
    // The limit itself is allowed: with an artifactLevel of 3, an artifact of level 3 stays and
    // one of level 4 goes. Null means no limit.
    if (side.artifact && !highest.is_null() && side.artifact->level > highest.as_int64())
        side.artifact.reset();
    // Only an explicit false forbids second cards; a missing option allows them.
    const bool areSecondCardsAllowed = GetOption(rules, "evolutionPartEnabled") != json::value(false);
    // The loop below needs every creature to exist in the world. For MakeSide, DescribeUsable has
    // checked that.
    if (areSecondCardsAllowed) return;
    // Without the player's options, each part has its first card.
    for (Creature& creature : side.creatures)
        creature.cards = Creatures::Cards(*Creatures::Find(world, creature.fighter.id));
}

std::vector<Side> Tickets::MakeScenes(World& world, const std::string& player, std::string_view mode,
                                      const json::object& options) {
    // If no opponents were chosen, the sandbox takes those of a tower.
    const bool hasOpponent = options.contains("bot_team");
    // A sandbox ticket without bot_team, towerID, floorIndex and difficulty gets the first floor
    // of the first tower at difficulty 1.
    if (mode == "tower" || (mode == "sandbox" && !hasOpponent)) return {OfTower(world, options)};
    // Uses only the first of the opposing teams, and throws if the list is empty.
    if (mode == "sandbox") return {Sides::OfSandbox(world, "sandbox", options.at("bot_team").at(0))};
    return Adventure::MakeScenes(world, player, GetOption(options, "stageID"));
}
