#include "Dates.h"
#include "Guilds.h"
#include "Page.h"
#include "Purse.h"
#include "Standings.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

#include <algorithm>

namespace {

json::array& Tournaments(World& world) {
    return world["tournaments"].at("items").as_array();
}

json::object& GetTournament(World& world, const json::value& id) {
    for (json::value& one : Tournaments(world)) {
        if (one.at("id") == id) return one.as_object();
    }
    throw GameError(404, 404280, "This tournament is over and forgotten.");
}

json::object& GetTournament(World& world, const std::string& id) {
    return GetTournament(world, json::value(std::atoll(id.c_str())));
}

json::value* FindPlayer(json::object& tournament, const std::string& id) {
    return std::ranges::find_if(tournament.at("players").as_array(), [&](const json::value& player) {
        return player.at("clientId") == json::value(id);
    });
}

bool HasPlayer(json::object& tournament, const std::string& id) {
    return FindPlayer(tournament, id) != tournament.at("players").as_array().end();
}

/// Without its password and its players.
json::object Show(const json::object& tournament) {
    json::object shown = tournament;
    shown["currentPlayers"] = tournament.at("players").as_array().size();
    shown.erase("players");
    shown.erase("password");
    return shown;
}

/// Those of one guild are only for its members.
bool IsOpenTo(World& world, const std::string& player, const json::object& tournament) {
    if (tournament.at("type") != "guild_only") return true;
    const json::value guild = Guilds::GetBadge(world, player);
    return guild.is_object() && guild.at("id") == tournament.at("guildId");
}

Answer ShowList(World& world, auto passes) {
    json::array list;
    for (json::value& one : Tournaments(world)) {
        if (passes(one.as_object())) list.push_back(Show(one.as_object()));
    }
    return Json({{"userCreatedTournaments", list}});
}

Answer ShowDetail(const json::object& tournament) {
    json::array players = tournament.at("players").as_array();
    std::ranges::stable_sort(players, [](const json::value& a, const json::value& b) {
        return a.at("elo").as_int64() > b.at("elo").as_int64();
    });
    int rank = 0;
    for (json::value& player : players) player.as_object()["rank"] = ++rank;
    return Json({{"tournamentInfo", Show(tournament)}, {"players", players}});
}

json::object MakePlayer(const std::string& id) {
    return {{"clientId", id}, {"elo", 1200}, {"wins", 0}, {"totalBattles", 0}};
}

json::object Create(World& world, const Visit& visit) {
    json::object tournament = visit.wish;
    if (tournament.at("name").as_string().empty()) throw GameError(400, 400280, "A tournament needs a name.");
    Purse::Pay(visit.player, tournament.at("totalReward"));
    const std::int64_t registration = tournament.at("registrationDuration").as_int64();
    std::int64_t id = 0;
    for (const json::value& known : Tournaments(world)) id = std::max(id, known.at("id").as_int64());
    tournament["id"] = id + 1;
    tournament["owner"] = visit.id;
    tournament["startAt"] = Dates::In(registration);
    tournament["endAt"] = Dates::In(registration + tournament.at("battleDuration").as_int64());
    tournament["players"] = json::array{MakePlayer(visit.id)};
    if (tournament.at("type") == "guild_only")
        tournament["guildId"] = Guilds::GetBadge(world, visit.id).at("id");
    return Tournaments(world).emplace_back(std::move(tournament)).as_object();
}

void Register(World& world, const std::string& player, json::object& tournament,
              const json::value& password) {
    json::array& players = tournament.at("players").as_array();
    const json::value* secret = tournament.if_contains("password");
    if (tournament.at("isCancelled").as_bool() ||
        Dates::SecondsUntil(tournament.at("startAt").as_string()) < 0)
        throw GameError(409, 409280, "The doors are closed.");
    if (!IsOpenTo(world, player, tournament)) throw GameError(403, 403280, "This one is for a guild.");
    if (tournament.at("type") == "private" && secret && *secret != password)
        throw GameError(403, 403281, "Knock again, with the right password.");
    if (HasPlayer(tournament, player)) throw GameError(409, 409281, "You are on the list already.");
    if (std::ssize(players) >= tournament.at("maxPlayers").as_int64())
        throw GameError(409, 409282, "It's full.");
    players.push_back(MakePlayer(player));
}

json::object& GetOwn(World& world, const Visit& visit) {
    json::object& tournament = GetTournament(world, visit.Part());
    if (tournament.at("owner") != json::value(visit.id))
        throw GameError(403, 403282, "Only the host may do that.");
    return tournament;
}

} // namespace

void AddTournaments(Routes& routes, World& world) {
    const Visits visits(routes, world, {"tournaments"});
    visits.OnGet("/v1/tournaments", [&](const Visit& visit) {
        return ShowList(world, [&](json::object& one) { return IsOpenTo(world, visit.id, one); });
    });
    visits.OnGet("/v1/players/*/tournaments", [&](const Visit& visit) {
        return ShowList(world, [&](json::object& one) { return HasPlayer(one, visit.Part()); });
    });
    visits.OnGet("/v1/user-created-tournaments/*",
                 [&](const Visit& visit) { return ShowDetail(GetTournament(world, visit.Part())); });
    visits.OnChange("POST", "/v1/user-created-tournaments", [&](const Visit& visit) {
        return Json(
            {{"tournament", Show(Create(world, visit))}, {"currencies", Purse::Balances(visit.player)}});
    });
    visits.OnChange("POST", "/v1/players/me/tournament-registrations", [&](const Visit& visit) {
        json::object& tournament = GetTournament(world, visit.wish.at("tournamentID"));
        Register(world, visit.id, tournament, visit.wish.at("password"));
        return Json({{"totalRegistered", tournament.at("players").as_array().size()}});
    });
    visits.OnChange("PUT", "/v1/user-created-tournaments/*/cancel", [&](const Visit& visit) {
        json::object& tournament = GetOwn(world, visit);
        if (std::exchange(tournament.at("isCancelled"), true) == true)
            throw GameError(409, 409283, "It was cancelled before.");
        const json::value& reward = tournament.at("totalReward");
        Purse::Give(visit.player, reward.at("id").as_string(), reward.at("amount").to_number<std::int64_t>());
        return Json({{"success", true}, {"currencies", Purse::Balances(visit.player)}});
    });
    visits.OnChange("DELETE", "/v1/user-created-tournaments/*/members/*", [&](const Visit& visit) {
        json::object& tournament = GetOwn(world, visit);
        if (!HasPlayer(tournament, visit.request.parts.at(1)))
            throw GameError(404, 404281, "Nobody of that name takes part.");
        tournament.at("players").as_array().erase(FindPlayer(tournament, visit.request.parts.at(1)));
        return Json({{"success", true}});
    });
    visits.OnGet("/v1/user-mini-tournament", [&](const Visit& visit) {
        json::object tournament = world["tournaments"].at("mini").as_object();
        tournament["playerData"] = visit.player.at("miniTournament");
        return Json(tournament);
    });
}

void Standings::CountTournament(World&, const BattleRecord&, json::object&) {}

void Standings::CountMiniTournament(World&, const BattleRecord&, json::object&) {}
