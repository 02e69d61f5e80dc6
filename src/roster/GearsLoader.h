#pragma once

#include "models/economy/GearsData.h"
#include "store/PaginationLoader.h"

/// Loads all of the player's gears: GearsLoader::Instance()->Fetch().
class GearsLoader : public PaginationLoader<GearsLoader, GearsData> {
protected:
    std::string GetSliceName() const override;
    ActionPtr FluxAction(int offset, int limit) override;
};
