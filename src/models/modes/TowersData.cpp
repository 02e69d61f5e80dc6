/*
 * Maps towers, floors and rewards to the keys of the server's data, fills gaps in a floor and
 * finds a tower by id. Complete changes only lists that are empty, so whatever the server sent
 * stays.
 */
#include "models/modes/TowersData.h"

#include "engine/core/Reflect.h"

REFLECT(TowerFloor::Fighter) {
    FIELDS(id, genes);
}
REFLECT(TowerFloor::SceneTeam) {
    FIELDS(teamID, fighters);
}
REFLECT(TowerFloor::StatMultiplier) {
    FIELDS(hp, speed, morale, skill);
}
REFLECT(TowerFloor::Debuff) {
    FIELDS(effectID, target, stack, roundDuration);
    // The key in the data differs from the member's name, so FIELDS can't match it.
    FIELD(statMultiplier).Key("statMultipiler");
}
REFLECT(TowerFloor::DifficultyRewards) {
    FIELDS(difficulty, rewards);
}
REFLECT(TowerFloor) {
    FIELDS(index, scenes, debuffs, difficulties, defaultRewards, firstWinBonuses);
}
REFLECT(Tower) {
    FIELDS(id, name, tickerRequired, startTime, endTime, floors);
}
REFLECT(TowersData) {
    FIELDS(items);
}

void TowerFloor::Complete() {
    if (scenes.empty()) scenes = {{.teamID = "1", .fighters = {}}};
    // If rewards are missing too, both defaults run 1, 1.5, 2, so an index means the same
    // difficulty in each.
    if (difficulties.empty()) difficulties = {1, 1.5, 2};
    if (defaultRewards.empty()) defaultRewards = {{1, {}}, {1.5, {}}, {2, {}}};
}

std::shared_ptr<const Tower> TowersData::Find(std::string_view id) const {
    // Each tower is dereferenced to compare ids, so items must not hold null pointers.
    const auto found = std::ranges::find(items, id, [](const auto& tower) { return tower->id; });
    return found == items.end() ? nullptr : *found;
}
