/*
 * Looks up the profile's active team by its id in the teams that the store holds at the moment.
 */
#include "ui/creatures/DefaultTeam.h"

#include "models/LocalPlayerProfile.h"
#include "store/GameServerAPI.h"

std::shared_ptr<const TeamData> DefaultTeam::Get() {
    return GameServerAPI::Store()->GetTeams()->GetTeamState(
        LocalPlayerProfile::Instance()->GetCommonData().activeTeam);
}
