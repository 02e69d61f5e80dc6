/*
 * Decides which stages a player may enter and records the stars won there. The stages come from
 * the first item of the world's live_worlds table, and progress lives in the player's "stars"
 * array, which ties the functions together: MakeScenes reads it to see whether the road is open,
 * while GiveStars and ClearStages write it through KeepStars. A victory thereby opens the next
 * stage, and the route returns the same entries to the client.
 */
#include "Adventure.h"

#include "Http.h"
#include "PlayerRoutes.h"
#include "Sides.h"
#include "Topics.h"
#include "World.h"
#include "battle/Battle.h"

#include <boost/json.hpp>

#include <algorithm>

namespace {

constexpr std::int64_t mostStars = 3;

/// There is only one world so far.
const json::object& Morvale(World& world) {
    return world["live_worlds"].at("items").at(0).as_object();
}

const json::array& Stages(World& world) {
    return Morvale(world).at("stages").as_array();
}

/// Returns the player's entry for a stage; null if there is none yet.
json::object* FindStars(json::object& player, const json::value& stageId) {
    // The result points into the player's own array, so callers can change the entry through it.
    // Adding another entry may move the array's elements and leave the pointer dangling.
    for (json::value& entry : player.at("stars").as_array()) {
        if (entry.at("stageID") == stageId) return &entry.as_object();
    }
    return nullptr;
}

bool IsCleared(json::object& player, const json::value& stageId) {
    const json::object* entry = FindStars(player, stageId);
    return entry && entry->at("starPoint").as_int64() > 0;
}

void KeepStars(World& world, json::object& player, const json::value& stageId, std::int64_t stars) {
    json::object* entry = FindStars(player, stageId);
    // A new entry starts at zero, so the maximum below works for first and repeated victories
    // alike, and a worse result never lowers the score.
    if (!entry) {
        json::array& all = player.at("stars").as_array();
        entry = &all.emplace_back(json::object{{"worldID", Morvale(world).at("id")},
                                               {"stageID", stageId},
                                               {"starPoint", 0}})
                     .as_object();
    }
    json::value& best = entry->at("starPoint");
    best = std::max(best.as_int64(), stars);
}

} // namespace

std::vector<Side> Adventure::MakeScenes(World& world, const std::string& player, const json::value& stageId) {
    const json::array& stages = Stages(world);
    const auto* stage =
        std::ranges::find(stages, stageId, [](const json::value& one) { return one.at("id"); });
    if (stage == stages.end()) throw GameError(404, 404010, "Nobody waits there.");
    // The order of the table is the order of the road. The first stage has no predecessor, and the
    // short circuit keeps stage - 1 from pointing before the array.
    const bool isOpen = stage == stages.begin() || IsCleared(world.Player(player), (stage - 1)->at("id"));
    if (!isOpen)
        throw GameError(403, 403290, "The road there is still closed. Clear the stage before it first.");
    std::vector<Side> scenes;
    for (const json::value& scene : stage->at("scenes").as_array())
        scenes.push_back(Sides::OfChimeras(world, scene.at("chimera_members").as_array(),
                                           std::to_string(stageId.to_number<int>())));
    return scenes;
}

void Adventure::GiveStars(World& world, const BattleRecord& battle) {
    const BattleState& state = battle.log.state;
    // A tower battle has a stage too, but its mode differs, so it ends here.
    if (battle.mode != "pve" || state.winner != Battle::FirstWins) return;
    const auto fallen =
        std::ranges::count_if(state.teams[0].fighters, [](const Fighter& one) { return !one.Stands(); });
    // Each fallen creature costs a star, but a victory is always worth one.
    const auto stars = std::max<std::int64_t>(mostStars - fallen, 1);
    KeepStars(world, world.Player(battle.sides[0].player), *battle.stage, stars);
}

void Adventure::ClearStages(World& world, json::object& player, std::size_t stages) {
    const json::array& all = Stages(world);
    // Asking for more stages than exist clears them all. Stages 0, 1 and 2 get 3, 2 and 1 stars,
    // and stage 3 starts again with 3.
    for (std::size_t i = 0; i < std::min(stages, all.size()); ++i)
        KeepStars(world, player, all[i].at("id"), mostStars - static_cast<std::int64_t>(i % 3));
}

void AddAdventure(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world);
    playerRoutes.OnGet("/v1/players/me/worlds/*/best-scores", [](const PlayerCall& call) {
        json::array stars;
        for (const json::value& stage : call.player.at("stars").as_array()) {
            // The path parameter is text, so the numeric id is converted before comparing.
            if (std::to_string(stage.at("worldID").as_int64()) == call.PathParameter())
                stars.push_back(stage);
        }
        return Json({{"_items", stars}});
    });
}
