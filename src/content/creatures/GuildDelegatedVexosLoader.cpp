/*
 * Connects the paged loading in LentVexosLoader to the store slice and the request for the
 * creatures a guild can assign.
 */
#include "content/creatures/GuildDelegatedVexosLoader.h"

#include "engine/core/Reflect.h"
#include "store/actions/GuildActions.h"
#include "store/slices/GuildDelegatedVexosReducer.h"

REFLECT(GuildDelegatedVexosLoader, Component) {}

std::string GuildDelegatedVexosLoader::GetSliceName() const {
    return GuildDelegatedVexosReducer::Name();
}

ActionPtr GuildDelegatedVexosLoader::FluxAction(int offset, int limit) {
    return StoreActions::Guild_GetDelegatedVexos(offset, limit);
}
