/*
 * Keeps one figure slot per team member, so that a figure which finishes loading late is dropped
 * if its creature has left the team meanwhile.
 */
#include "models/creatures/PreloadMyTeamData.h"

#include <utility>

void FetchedBattleData::SetVexoFigure(const std::string& vexoId, std::shared_ptr<const SkeletonData> figure) {
    if (auto* known = linkedVexoFigureMap.Find(vexoId)) *known = std::move(figure);
}

void PreloadMyTeamData::AssignTeam(const std::string& newTeamId, const std::vector<std::string>& newMembers) {
    if (newTeamId == teamId) return;
    teamId = newTeamId;
    members = newMembers;
    // Taken out first, because the new map may hold only the new members.
    const auto oldFigures = std::exchange(linkedVexoFigureMap, {});
    for (const std::string& id : members) {
        const auto* figure = oldFigures.Find(id);
        linkedVexoFigureMap[id] = figure ? *figure : nullptr;
    }
}
