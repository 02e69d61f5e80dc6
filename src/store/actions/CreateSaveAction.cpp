#include "store/actions/CreateSaveAction.h"

#include "app/util/FormatUtil.h"
#include "models/creatures/TeamData.h"
#include "store/actions/TeamActions.h"

ActionPtr StoreActions::CreateSaveAction(const TeamData& team) {
    SaveTeamPayload payload{.artifact = team.artifact, .name = team.name, .members = {}};
    for (const TeamMemberData& fighter : team.fighters) {
        payload.members.push_back({.position = fighter.position,
                                   .fighterID = FormatUtil::ParseInt(fighter.fighterId),
                                   .gearType = fighter.gearType,
                                   .gearPriority = fighter.gearPriority,
                                   .partOptions = fighter.partOptions});
    }
    return team.id.empty() ? CreateTeam(payload) : UpdateTeam(team.id, payload);
}
