/*
 * Registers the setting for reflection and reads the account type from the player's data in the
 * store.
 */
#include "store/config/AccountMode.h"

#include "engine/core/Reflect.h"
#include "models/PlayerStatData.h"
#include "store/GameServerAPI.h"

REFLECT(AccountMode) {
    FIELDS(suggestFreeTeamNumber);
}

bool AccountMode::IsWeb2Mode() {
    return GameServerAPI::Store()->GetPlayerStat()->isWeb2Mode;
}
