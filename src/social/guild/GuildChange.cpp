#include "social/guild/GuildChange.h"

#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"

static ActionPtr Reread() {
    GuildService::CheckMyGuild({}, true);
    GuildService::GetDelegatedVexos({}, true);
    return StoreActions::GetCurrencies();
}

void GuildChange::Send(const ActionPtr& action, Callback<const ActionPtr&> onDone,
                       std::function<Task<bool>()> rereadMore) {
    const auto onFailed = [rereadMore](const ActionPtr& failed) {
        if (!failed->error->IsRefusal()) return;
        GameServerAPI::DispatchNoWait(Reread());
        if (rereadMore) rereadMore();
    };
    ServerChange::Send({action}, std::move(onDone),
                       {.reread = &Reread,
                        .rereadMore = std::move(rereadMore),
                        .onBusyChanged = onBusyChanged,
                        .onFailed = {this, onFailed}});
}
