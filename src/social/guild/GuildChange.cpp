/*
 * Sends a guild action through ServerChange with the rereading that guild changes need: the
 * player's guild, its delegated creatures and the currencies.
 */
#include "social/guild/GuildChange.h"

#include "content/creatures/GuildDelegatedVexosLoader.h"
#include "social/guild/GuildService.h"
#include "store/actions/ShopActions.h"

// Starts the guild reloads itself and returns only the currencies request to ServerChange.
static ActionPtr Reread() {
    GuildService::ReloadMyGuild();
    // Quietly, since the player already gets a message about the change itself.
    if (GuildService::MyGuild().HasGuild()) GuildDelegatedVexosLoader::Instance()->FetchQuietly();
    return StoreActions::GetCurrencies();
}

void GuildChange::Send(const ActionPtr& action, Callback<const ActionPtr&> onDone,
                       std::function<Task<bool>()> rereadMore) {
    // onBusyChanged is passed along at each call, so it has to be set before Send.
    ServerChange::Send({action}, std::move(onDone),
                       {.reread = &Reread,
                        .rereadMore = std::move(rereadMore),
                        .rereadsAfterRefusal = true,
                        .onBusyChanged = onBusyChanged});
}
