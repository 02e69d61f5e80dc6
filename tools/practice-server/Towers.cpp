#include "Creatures.h"
#include "Page.h"
#include "Standings.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

namespace {

/// A floor names its creatures; clients get their genes.
json::object ShowFloor(World& world, const json::object& floor) {
    json::object shown = floor;
    json::array fighters;
    for (const json::value& id : floor.at("creatures").as_array())
        fighters.push_back({{"id", id}, {"genes", Creatures::Genes(*Creatures::Find(world, id.as_int64()))}});
    shown.erase("creatures");
    shown["scenes"] = {{{"teamID", "1"}, {"fighters", fighters}}};
    return shown;
}

} // namespace

void AddTowers(Routes& routes, World& world) {
    const auto towers = [&]() -> const json::array& { return world["towers"].at("items").as_array(); };
    routes.On("GET", "/v1/towers", [=](const Request& request) {
        json::array list;
        for (json::value tower : towers()) {
            if (request.Query("isWeb2") == "true" && tower.at("paysTokens").as_bool()) continue;
            tower.as_object().erase("floors");
            list.push_back(tower);
        }
        return Json({{"items", list}});
    });
    routes.On("GET", "/v1/towers/*", [=, &world](const Request& request) {
        for (json::value tower : towers()) {
            if (tower.at("id") != json::value(request.parts[0])) continue;
            for (json::value& floor : tower.at("floors").as_array())
                floor = ShowFloor(world, floor.as_object());
            return Json(tower);
        }
        throw GameError(404, 404282, "Nobody has built this tower yet.");
    });
    const Visits visits(routes, world);
    visits.OnGet("/v1/user-towers", [](const Visit& visit) {
        return Json(
            {{"items", Pick(visit.player.at("towers").as_array(), "towerID", visit.request, "towerID")}});
    });
}

void Standings::CountTower(World&, const BattleRecord&, json::object&) {}
