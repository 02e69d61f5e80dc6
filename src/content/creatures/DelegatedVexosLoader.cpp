/*
 * Connects the paged loading in LentVexosLoader to the store slice and the request for creatures
 * lent to the player.
 */
#include "content/creatures/DelegatedVexosLoader.h"

#include "engine/core/Reflect.h"
#include "store/actions/CreatureActions.h"
#include "store/slices/DelegatedVexosReducer.h"

REFLECT(DelegatedVexosLoader, Component) {}

std::string DelegatedVexosLoader::GetSliceName() const {
    return DelegatedVexosReducer::Name();
}

ActionPtr DelegatedVexosLoader::FluxAction(int offset, int limit) {
    return StoreActions::GetDelegatedVexos(offset, limit);
}
