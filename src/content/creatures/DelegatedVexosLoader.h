#pragma once

#include "content/creatures/LentVexosLoader.h"
#include "models/creatures/ItemListState.h"

/// Loads the Vexos that others have lent to the player.
class DelegatedVexosLoader : public LentVexosLoader<DelegatedVexosLoader, ItemListState, &DelegatedVexo::id> {
protected:
    std::string GetSliceName() const override;
    ActionPtr FluxAction(int offset, int limit) override;
};
