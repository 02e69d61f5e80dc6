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

constexpr BattleMode modes[] = {
    {"pvp", "pvp", "arena"},
    {"challenge", "challenge", "challenge"},
    {"new-arena", "colosseum", "colosseum"},
    {"tournaments", "tournament", "tournament"},
    {"mini-tournament", "tournament", "tournament"},
    {"bracket", "bracket", "tournament"},
    {"pve", "pve", "pve", true},
    {"tower", "tower", "tower", true},
    {"sandbox", "pvp", "sandbox", true},
};

/// Clients write ids as numbers, the world has them as texts.
std::string ReadId(const json::value& id) {
    return id.is_string() ? std::string(id.get_string()) : json::serialize(id);
}

json::value Read(const json::object& wish, std::string_view name) {
    const json::value* value = wish.if_contains(name);
    return value ? *value : nullptr;
}

/// The entry whose member is the wanted one, or the first when none is wanted.
const json::value& Choose(const json::array& list, std::string_view member, const json::value& wanted) {
    const auto found = std::ranges::find_if(list, [&](const json::value& one) {
        return wanted.is_null() || ReadId(one.at(member)) == ReadId(wanted);
    });
    if (found == list.end()) throw GameError(404, 404010, "Nobody waits there");
    return *found;
}

const json::value& ChooseTower(World& world, const json::object& wish) {
    return Choose(world["towers"].at("items").as_array(), "id", Read(wish, "towerID"));
}

const json::value& ChooseFloor(World& world, const json::object& wish) {
    return Choose(ChooseTower(world, wish).at("floors").as_array(), "index", Read(wish, "floorIndex"));
}

Side OfTower(World& world, const json::object& wish) {
    const json::value difficulty = Read(wish, "difficulty");
    return Sides::OfTower(world, ChooseTower(world, wish), ChooseFloor(world, wish),
                          difficulty.is_null() ? 1 : difficulty.to_number<double>());
}

} // namespace

const BattleMode& Tickets::GetMode(std::string_view name) {
    const auto found = std::ranges::find(modes, name, &BattleMode::name);
    if (found == std::end(modes)) throw GameError(404, 404009, "There are no such battles");
    return *found;
}

Side Tickets::MakeSide(World& world, const std::string& player, std::string_view mode,
                       const json::object& wish) {
    if (mode == "sandbox") return Sides::OfSandbox(world, player, wish.at("team"));
    json::object& owner = world.Player(player);
    if (mode == "new-arena") return Sides::OfColiseum(world, player, owner.at("coliseum").as_object());

    if (mode == "tournaments") Tournaments::CheckEntry(world, player, Read(wish, "tournamentID"));

    json::array& teams = owner.at("teams").as_array();
    json::value id = Read(wish, "teamID");
    if (id.is_null() && !teams.empty()) id = teams[0].at("id");
    const json::value& team = Teams::Find(teams, ReadId(id));
    Teams::Show(world, player, team);
    Side side = Sides::OfPlayer(world, player, team, Read(wish, "artifactID"));
    ApplyRules(world, side, mode, wish);
    if (mode == "tower") Sides::SufferFloor(side, ChooseFloor(world, wish));
    return side;
}

void Tickets::ApplyRules(World& world, Side& side, std::string_view mode, const json::object& wish) {
    const json::object& rules =
        mode == "tournaments" ? Tournaments::GetRules(world, Read(wish, "tournamentID")) : wish;
    const json::value highest = Read(rules, "artifactLevel");
    if (side.artifact && !highest.is_null() && side.artifact->level > highest.as_int64())
        side.artifact.reset();
    if (Read(rules, "evolutionPartEnabled") != json::value(false)) return;
    for (Creature& creature : side.creatures)
        creature.cards = Creatures::Cards(*Creatures::Find(world, creature.fighter.id));
}

std::vector<Side> Tickets::MakeScenes(World& world, const std::string& player, std::string_view mode,
                                      const json::object& wish) {
    // The sandbox chooses for who wants no particular opponent.
    if (mode == "tower" || (mode == "sandbox" && !wish.contains("bot_team"))) return {OfTower(world, wish)};
    if (mode == "sandbox") return {Sides::OfSandbox(world, "sandbox", wish.at("bot_team").at(0))};
    return Adventure::MakeScenes(world, player, Read(wish, "stageID"));
}
