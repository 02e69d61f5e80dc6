/*
 * Copies a team into the payload of a save request; an empty id leads to a creation, any other to
 * an update.
 */
#include "home/CreateSaveAction.h"

#include "app/util/FormatUtil.h"
#include "models/creatures/TeamData.h"
#include "store/actions/TeamActions.h"

ActionPtr CreateSaveAction(const TeamData& team) {
    SaveTeamPayload payload{.artifact = team.artifact, .name = team.name, .members = {}};
    for (const TeamMemberData& fighter : team.fighters) {
        // The payload wants numeric ids, while the team holds them as text.
        payload.members.push_back({fighter.position, FormatUtil::ParseInt(fighter.fighterId),
                                   fighter.gearType, fighter.gearPriority, fighter.partOptions});
    }
    return team.id.empty() ? StoreActions::CreateTeam(payload) : StoreActions::UpdateTeam(team.id, payload);
}
