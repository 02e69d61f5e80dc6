#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <map>
#include <optional>
#include <string>

/// Caches the market's data about Vexos for a minute, or until the player has traded something.
class VexoMarket : public SingletonComponent<VexoMarket> {
public:
    /// Returns nothing if the market doesn't respond. If it doesn't know the Vexo, the result has no ID.
    Task<std::optional<VexoBrief>> GetMarketVexo(std::string id);

    /// The cache has been cleared, so data from before may be wrong.
    Event<> onOutdated;

protected:
    void InitManager() override;

private:
    struct CachedVexo {
        VexoBrief vexo;
        double updatedAt = 0; ///< see Clock::UnscaledTime
    };
    void ClearCache();

    std::map<std::string, CachedVexo> cache;
    /// Incremented when the cache is cleared, so that responses to earlier requests aren't cached.
    int cacheGeneration = 0;
};
