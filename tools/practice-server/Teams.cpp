#include "Teams.h"

#include "Creatures.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Topics.h"
#include "World.h"

#include <algorithm>
#include <fstream>
#include <iterator>

namespace {

bool IsFree(const json::value& team) {
    return team.as_object().contains("freeTeam");
}

/// Converts a team from the format in which players save it to that of responses. If `mustBeUsable` is set,
/// throws if the player may not use one of its creatures.
json::object DescribeTeam(World& world, const std::string& player, const json::value& team,
                          bool mustBeUsable) {
    json::array fighters;
    for (const json::value& member : team.at("members").as_array()) {
        const std::int64_t id = member.at("fighterID").as_int64();
        const json::object* creature = Creatures::Find(world, id);
        const bool isValid = creature && (IsFree(team) || Creatures::MayUse(world, player, *creature));
        if (mustBeUsable && !isValid) {
            RequestError error = GameError(400, 400048, "This creature isn't yours");
            // Clients mark the creature named in the details. They are added in place of the closing brace.
            std::string& body = error.response.body;
            body.pop_back();
            body += ",\"_errorDetails\":" + std::to_string(id) + "}";
            throw error;
        }
        const json::object* options = creature ? member.at("partOptions").if_object() : nullptr;
        fighters.push_back({{"fighter_id", std::to_string(id)},
                            {"initial_position", member.at("position")},
                            {"exp", creature ? creature->at("exp") : 0},
                            {"genes_512", creature ? Creatures::Genes(*creature) : ""},
                            {"applied_genes_512", options ? Creatures::Genes(*creature, options) : ""},
                            {"gear_type", member.at("gearType")},
                            {"gear_priority", member.at("gearPriority")},
                            {"part_options", member.at("partOptions")},
                            {"isValid", isValid}});
    }
    if (fighters.size() != 3) throw GameError(400, 400049, "A team has three creatures");
    return {{"id", team.at("id")},      {"owner", player},
            {"name", team.at("name")},  {"artifact", team.at("artifact")},
            {"freeTeam", IsFree(team)}, {"fighters", fighters}};
}

} // namespace

json::object Teams::DescribeUsable(World& world, const std::string& player, const json::value& team) {
    constexpr bool mustBeUsable = true;
    return DescribeTeam(world, player, team, mustBeUsable);
}

json::object Teams::Describe(World& world, const std::string& player, const json::value& team) {
    constexpr bool mustBeUsable = false;
    return DescribeTeam(world, player, team, mustBeUsable);
}

json::value& Teams::Find(json::array& teams, const std::string& id) {
    const auto found = std::ranges::find_if(
        teams, [&](const json::value& team) { return team.at("id") == json::value(id); });
    if (found == teams.end()) throw GameError(404, 404003, "No such team");
    return *found;
}

namespace {

using Teams::Describe;
using Teams::DescribeUsable;
using Teams::Find;

/// Throws if a creature of the team is banned. Clients get this error when they request a single team; lists
/// of teams don't show it.
void RefuseBanned(World& world, const json::value& team) {
    for (const json::value& member : team.at("members").as_array()) {
        const json::object* creature = Creatures::Find(world, member.at("fighterID").as_int64());
        const json::value* banned = creature ? creature->if_contains("banned") : nullptr;
        if (banned && banned->as_bool()) throw GameError(400, 400047, "This creature is banned");
    }
}

/// Throws if an artifact or gear has an empty name. Clients have to send null if there is
/// no artifact or gear.
void RefuseUnnamed(const JsonBody& team) {
    const json::value unnamed("");
    const auto hasUnnamedGear = [&](const json::value& member) { return member.at("gearType") == unnamed; };
    if (team.at("artifact") == unnamed || std::ranges::any_of(team.at("members").as_array(), hasUnnamedGear))
        throw std::runtime_error("Nothing has an empty name");
}

std::string FreeId(const json::array& teams) {
    std::int64_t id = 0;
    for (const json::value& team : teams)
        id = std::max<std::int64_t>(id, std::stoll(std::string(team.at("id").as_string())));
    return std::to_string(id + 1);
}

/// Returns the teams that computer players lend to others, except those with a creature that no longer
/// exists. `freeTeam` is the id that a team has at its lender.
json::array FreeTeams(World& world) {
    const auto exists = [&](const json::value& member) {
        return Creatures::Find(world, member.at("fighterID").as_int64()) != nullptr;
    };
    json::array teams;
    for (const auto& [id, player] : world["players"]) {
        if (!player.at("isComputer").as_bool()) continue;
        for (json::value team : player.at("teams").as_array()) {
            if (!std::ranges::all_of(team.at("members").as_array(), exists)) continue;
            const json::value number = team.at("id"); // a copy: a new member moves the others
            team.as_object()["freeTeam"] = number;
            teams.push_back(std::move(team));
        }
    }
    return teams;
}

/// Replaces the members of a computer player's saved team with those in the data folder. Does the same for
/// copies that other players have borrowed and not changed.
void RenewFreeTeam(World& world, json::value& old, const json::value& fresh) {
    const json::value before = std::exchange(old.at("members"), fresh.at("members"));
    for (auto& [player, record] : world["players"]) {
        for (json::value& own : record.at("teams").as_array()) {
            const bool isBorrowed = IsFree(own) && own.at("freeTeam") == fresh.at("id");
            if (isBorrowed && own.at("members") == before) own.at("members") = fresh.at("members");
        }
    }
}

/// Updates the computer players' teams in a saved world to those in the data folder. Nobody edits these
/// teams, but older servers may have saved other versions.
void RenewFreeTeams(World& world) {
    if (!world.IsKept()) return; // only a saved world can have old teams
    std::ifstream file(world.dataFolder / "players.json");
    const json::value data = json::parse(std::string(std::istreambuf_iterator<char>(file), {}));
    for (const auto& [lender, fresh] : data.as_object()) {
        if (!world.Player(lender).at("isComputer").as_bool()) continue;
        json::array& known = world.Player(lender).at("teams").as_array();
        for (const json::value& team : fresh.at("teams").as_array()) {
            const auto old =
                std::ranges::find(known, team.at("id"), [](const json::value& one) { return one.at("id"); });
            if (old != known.end()) RenewFreeTeam(world, *old, team);
        }
    }
}

/// Whether a creature of the team has one of the classes in the query's "tags". True if there are no tags.
bool HasAnyClass(World& world, const json::value& team, const Request& request) {
    const auto [first, last] = request.query.equal_range("tags");
    if (first == last) return true; // any class will do
    for (const json::value& member : team.at("members").as_array()) {
        // The creature exists, since FreeTeams leaves out all other teams.
        const json::value& own = Creatures::Find(world, member.at("fighterID").as_int64())->at("class");
        const auto isOwn = [&](const auto& tag) { return own == json::value(tag.second); };
        if (std::any_of(first, last, isOwn)) return true;
    }
    return false;
}

void AddFreeTeams(const PlayerRoutes& playerRoutes, World& world) {
    playerRoutes.OnGet("/v1/web2-teams", [&](const PlayerCall& call) {
        json::array teams;
        for (const json::value& team : FreeTeams(world)) {
            if (HasAnyClass(world, team, call.request)) teams.push_back(DescribeUsable(world, call.id, team));
        }
        return Json(Page(teams, call.request));
    });
    playerRoutes.OnChange("PUT", "/v1/web2-teams/take-team", [&](const PlayerCall& call) {
        json::array free = FreeTeams(world);
        json::object& team = Find(free, json::serialize(call.body.at("teamID"))).as_object();
        json::array& own = call.player.at("teams").as_array();
        const auto isTaken = [&](const json::value& one) {
            return IsFree(one) && one.at("freeTeam") == team.at("freeTeam");
        };
        if (std::ranges::any_of(own, isTaken))
            throw GameError(409, 409300, "This team plays for you already.");
        team["id"] = FreeId(own);
        return Json(DescribeUsable(world, call.id, own.emplace_back(team)));
    });
}

} // namespace

void AddTeams(Routes& routes, World& world) {
    RenewFreeTeams(world);
    const PlayerRoutes playerRoutes(routes, world);
    const std::string path = "/v1/players/me/teams";
    const auto teamsOf = [](const PlayerCall& call) -> json::array& {
        return call.player.at("teams").as_array();
    };
    playerRoutes.OnGet(path, [&world, teamsOf](const PlayerCall& call) {
        json::array items;
        for (const json::value& team : teamsOf(call)) items.push_back(Describe(world, call.id, team));
        return Json(Page(items, call.request));
    });
    playerRoutes.OnGet(path + "/*", [&world, teamsOf](const PlayerCall& call) {
        const json::value& team = Find(teamsOf(call), call.PathParameter());
        RefuseBanned(world, team);
        return Json(DescribeUsable(world, call.id, team));
    });
    playerRoutes.OnChange("POST", path, [&world, teamsOf](const PlayerCall& call) {
        RefuseUnnamed(call.body);
        json::object team = call.body;
        team["id"] = FreeId(teamsOf(call));
        return Json(DescribeUsable(world, call.id, teamsOf(call).emplace_back(std::move(team))));
    });
    playerRoutes.OnChange("PUT", path + "/*", [&world, teamsOf](const PlayerCall& call) {
        RefuseUnnamed(call.body);
        json::value& team = Find(teamsOf(call), call.PathParameter());
        for (const auto& [member, value] : call.body) team.as_object()[member] = value;
        return Json(DescribeUsable(world, call.id, team));
    });
    playerRoutes.OnChange("DELETE", path + "/*", [teamsOf](const PlayerCall& call) {
        teamsOf(call).erase(&Find(teamsOf(call), call.PathParameter()));
        return Json({{"success", true}});
    });
    AddFreeTeams(playerRoutes, world);
}
