#pragma once

#include "engine/core/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

struct SkeletonData;

/// The figures of a battle's creatures.
struct FetchedBattleData {
    /// By creature; none until it has been loaded.
    OrderedMap<std::string, std::shared_ptr<const SkeletonData>> linkedVexoFigureMap;

    /// Passed over for a creature that isn't in the battle.
    void SetVexoFigure(const std::string& vexoId, std::shared_ptr<const SkeletonData> figure);
};

/// The team whose figures are loaded before a battle is found.
struct PreloadMyTeamData : FetchedBattleData {
    std::string teamId;
    std::vector<std::string> members;

    /// Keeps the figures of creatures that were in the last team too. The same team is passed over.
    void AssignTeam(const std::string& newTeamId, const std::vector<std::string>& newMembers);
};
