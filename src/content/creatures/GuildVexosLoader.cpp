/*
 * Supplies LentVexosLoader with the slice and request for guild creatures.
 */
#include "content/creatures/GuildVexosLoader.h"

#include "engine/core/Reflect.h"
#include "store/actions/GuildActions.h"
#include "store/slices/GuildVexosStateReducer.h"

#include <utility>

REFLECT(GuildVexosLoader, Component) {}

std::string GuildVexosLoader::GetSliceName() const {
    return GuildVexosStateReducer::Name();
}

ActionPtr GuildVexosLoader::FluxAction(int offset, int limit) {
    return StoreActions::Guild_GetAllVexos(offset, limit);
}

// Reads and clears the flag in one go, so each time it is set causes one restart at most.
bool GuildVexosLoader::MustRestart() {
    return std::exchange(GuildVexosStateReducer::isGuildVexosDirty, false);
}
