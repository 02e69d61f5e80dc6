#include "Dates.h"
#include "Mails.h"
#include "Midnight.h"
#include "PlayerRoutes.h"
#include "Standings.h"
#include "Topics.h"
#include "World.h"
#include "battle/Battle.h"

#include <fmt/core.h>

#include <algorithm>

namespace {

json::object* FindMilestone(json::object& tournament, const json::value& wins) {
    for (json::value& milestone : tournament.at("milestoneCounters").as_array()) {
        if (milestone.at("points") == wins) return &milestone.as_object();
    }
    return nullptr;
}

/// Counts a win, and mails the reward for this number of wins, if any. Each milestone counts the players who
/// have exactly its number of wins, so the player moves from one counter to the next.
void CountWin(World& world, json::object& player) {
    json::object& tournament = world["tournaments"].at("mini").as_object();
    json::value& wins = player.at("miniTournament").at("totalWins");
    if (json::object* old = FindMilestone(tournament, wins))
        old->at("counter") = old->at("counter").as_int64() - 1;
    wins = wins.as_int64() + 1;
    if (json::object* next = FindMilestone(tournament, wins))
        next->at("counter") = next->at("counter").as_int64() + 1;
    world.Keep("tournaments");
    const std::string number = std::to_string(wins.as_int64());
    const json::value* rewards = world["tournaments"].at("miniRewards").as_object().if_contains(number);
    if (!rewards) return;
    Mails::Send(player, "The piggy is pleased",
                "{{wins}} wins in the mini tournament! It has shaken this out for you.", {{"wins", wins}},
                rewards->as_array());
}

} // namespace

/// Starts a new mini tournament every day.
void Midnight::ChangeMiniTournament(World& world) {
    json::object& tournament = world["tournaments"].at("mini").as_object();
    tournament.at("startAt") = Dates::Now();
    tournament.at("endAt") = Dates::FromNow(86400);
    tournament.at("id") = tournament.at("id").as_int64() + 1;
    for (auto& [id, player] : world["players"]) {
        json::value& wins = player.at("miniTournament").at("totalWins");
        if (json::object* old = FindMilestone(tournament, wins))
            old->at("counter") = old->at("counter").as_int64() - 1;
        wins = 0;
        player.at("miniTournament").at("totalBattles") = 0;
    }
}

/// The mini tournament: a few battles a day for everybody, with rewards at milestones.
void AddMiniTournament(Routes& routes, World& world) {
    PlayerRoutes(routes, world).OnGet("/v1/user-mini-tournament", [&](const PlayerCall& call) {
        json::object tournament = world["tournaments"].at("mini").as_object();
        json::string& end = tournament.at("endAt").as_string();
        // A world's first mini tournament starts during the day, but also ends at midnight.
        end = std::min(end, json::string(Dates::Format((Dates::Today() + 1) * 86400)));
        tournament["playerData"] = call.player.at("miniTournament");
        return Json(tournament);
    });
}

void Standings::CountMiniTournament(World& world, const BattleRecord& battle, json::object&) {
    const json::value& tournament = world["tournaments"].at("mini");
    if (Dates::SecondsUntil(tournament.at("endAt").as_string()) < 0) return;
    for (const int team : {0, 1}) {
        if (battle.sides[team].isComputer) continue;
        json::object& player = world.Player(battle.sides[team].player);
        json::value& battles = player.at("miniTournament").at("totalBattles");
        if (battles.as_int64() >= tournament.at("maxBattles").as_int64()) continue;
        battles = battles.as_int64() + 1;
        if (battle.log.state.winner == team) CountWin(world, player);
    }
}
