#include "social/guild/GuildChange.h"

#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"

void GuildChange::Send(const ActionPtr& action, Callback<const ActionPtr&> onDone, Callback<> alsoRead) {
    const auto reread = [alsoRead = std::move(alsoRead)] {
        GuildService::CheckMyGuild({}, true);
        GuildService::GetDelegatedVexos({}, true);
        alsoRead();
        return StoreActions::GetCurrencies();
    };
    const auto onFailed = [reread](const ActionPtr& failed) {
        if (failed->error->IsRefusal()) GameServerAPI::DispatchNoWait(reread());
    };
    ServerChange::Send({action}, std::move(onDone),
                       {.reread = reread, .onBusyChanged = onBusyChanged, .onFailed = onFailed});
}
