#pragma once

#include "engine/core/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

struct SkeletonData;

/// The figures of a battle's creatures.
struct FetchedBattleData {
    /// By creature id; null until the figure has been loaded.
    OrderedMap<std::string, std::shared_ptr<const SkeletonData>> linkedVexoFigureMap;

    /// Does nothing if the creature isn't in the battle.
    void SetVexoFigure(const std::string& vexoId, std::shared_ptr<const SkeletonData> figure);
};

/// The team whose figures are loaded before a battle is found.
struct PreloadMyTeamData : FetchedBattleData {
    std::string teamId;
    std::vector<std::string> members;

    /// Changes the team, but keeps the figures of creatures that are in both teams. Does nothing if the team
    /// is the same.
    void AssignTeam(const std::string& newTeamId, const std::vector<std::string>& newMembers);
};
