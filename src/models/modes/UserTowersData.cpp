/*
 * Maps the player's tower progress to data, finds it by tower id and carries over older progress.
 * Where both copies have a tower, the entry already in items stays.
 */
#include "models/modes/UserTowersData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

REFLECT(UserTowerFloor::DifficultyWins) {
    FIELDS(difficulty, wins);
}
REFLECT(UserTowerFloor) {
    FIELDS(index, difficulties);
}
REFLECT(UserTower) {
    FIELDS(towerID, floors, updatedAt);
}
REFLECT(UserTowersData) {
    FIELDS(items);
}

bool UserTower::IsOutOfDate() const {
    // Each tower has its own updatedAt, so one can be out of date while others aren't.
    return StateModel::IsOutdated(updatedAt, 60);
}

const UserTower* UserTowersData::Find(const std::string& towerID) const {
    // The pointer leads into items, so it must not be kept across a MergeOld, which can move the
    // elements.
    return StateModel::FindById(items, towerID, &UserTower::towerID);
}

void UserTowersData::MergeOld(const UserTowersData& old) {
    StateModel::AddMissing(items, old.items, &UserTower::towerID);
}
