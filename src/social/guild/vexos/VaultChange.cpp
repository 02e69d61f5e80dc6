/*
 * Sends a change to the vault and has everything it may affect read anew when needed.
 */
#include "social/guild/vexos/VaultChange.h"

#include "models/LoginData.h"
#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/actions/ShopActions.h"

/// What is left to be asked.
static ActionPtr Reread() {
    // These three requests are started here; the last action is returned for the caller to
    // dispatch.
    GuildService::GetVexos({}, true);
    GuildService::GetDelegatedVexos({}, true);
    GameServerAPI::DispatchNoWait(StoreActions::GetCurrencies());
    return StoreActions::Guild_CheckUserGuild(GameServerAPI::Store()->GetLoginData()->userId);
}

void VaultChange::Send(const ActionPtr& action, Callback<const ActionPtr&> onDone) {
    const auto onFailed = [](const ActionPtr& failed) {
        // Other errors, which aren't the server's refusal, don't cause a reread here.
        if (failed->error->IsRefusal()) GameServerAPI::DispatchNoWait(Reread());
    };
    ServerChange::Send({action}, std::move(onDone), {.reread = &Reread, .onFailed = onFailed});
}
