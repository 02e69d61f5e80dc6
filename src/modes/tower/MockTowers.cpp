/*
 * Builds a tower, a player's progress in it and its battle requests from one table in the content.
 * Each function reads the table anew, and the floor's index links the three results. The tower
 * exists only in the "dev" profile, and its fights carry a complete payload for the sandbox host
 * instead of a tower ID.
 */
#include "modes/tower/MockTowers.h"

#include "app/constants/ContentConfigKeys.h"
#include "config/EnvironmentConfig.h"
#include "content/DataHub.h"
#include "matchmaking/views/SandboxTeams.h"
#include "models/modes/MockTower.h"

#include <algorithm>
#include <stdexcept>

namespace MockTowers {

// A missing table gives an empty list, which Get turns into null.
static std::vector<MockTower> ReadTable() {
    const auto table = DataHub::Get<DataHub::Text>(ContentConfigKeys::Tags::ConfigMockTowerBanners);
    return table ? MockTower::ReadList(*table) : std::vector<MockTower>();
}

std::shared_ptr<const Tower> Get() {
    if (EnvironmentConfig::Profile != "dev") return nullptr;
    const auto tower = std::make_shared<Tower>();
    tower->id = id;
    tower->name = "Sandbox";
    for (const MockTower& one : ReadTable()) {
        // The reference is valid only until the next floor is added, so each floor is completed
        // within its own pass.
        TowerFloor& floor = tower->floors.emplace_back();
        floor.index = one.index;
        TowerFloor::SceneTeam& team = floor.scenes.emplace_back();
        for (const MockTower::Fighter& fighter : one.fighters)
            team.fighters.push_back({.id = fighter.vexoId, .genes = fighter.genes});
        floor.Complete(); // adds the difficulties and their rewards
    }
    return tower->floors.empty() ? nullptr : tower;
}

UserTower GetProgress() {
    // A win in each difficulty opens all floors to developers.
    std::vector<UserTowerFloor::DifficultyWins> wins;
    // FloorEntry looks wins up by position, so they have to be in the same order as the floor's
    // difficulties.
    for (const double difficulty : {1.0, 1.5, 2.0}) wins.push_back({.difficulty = difficulty, .wins = 1});
    UserTower progress{.towerID = id, .floors = {}, .updatedAt = Date::Now()};
    for (const MockTower& one : ReadTable())
        progress.floors.push_back({.index = one.index, .difficulties = wins});
    return progress;
}

// The team ID is taken by value because the coroutine may still need it after the caller's string
// is gone.
Task<MMRequest> MakeRequest(std::string teamId, int floor, double difficulty) {
    const std::vector<MockTower> towers = ReadTable();
    const auto tower = std::ranges::find(towers, floor, &MockTower::index);
    // The caller gets this exception when it awaits the task.
    if (tower == towers.end()) throw std::runtime_error("there is no mock tower " + std::to_string(floor));
    // `tower` points into `towers`, which therefore has to live until the teams have been built.
    const auto building =
        SandboxTeams::CreateMockTowerQueueData(teamId, *tower, static_cast<float>(difficulty));
    const Json teams = co_await building;
    MMRequest request;
    request.matchMode = MMRequest::MatchMode::Sandbox;
    request.sandboxHost = EnvironmentConfig::SandboxUrl;
    request.sandboxPayload = teams.ToText();
    co_return request;
}

} // namespace MockTowers
