/*
 * Sends one store request per job and waits for its answer. The genes job ignores the outcome,
 * while the profile job records whether the action came back without an error.
 */
#include "content/creatures/FetchFightersJobs.h"

#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/actions/CreatureActions.h"

Routine FetchFightersGenesJob::ExecuteCoroutine() {
    const auto fetching = GameServerAPI::DispatchReducedAsync(StoreActions::GetVexosGenes(toQueryGenes));
    co_await fetching;
}

Routine FetchFightersDataJob::ExecuteCoroutine() {
    const auto fetching = GameServerAPI::DispatchReducedAsync(StoreActions::GetGameProfiles(clientIds));
    const ActionPtr action = co_await fetching;
    hasData = !action->error;
}
