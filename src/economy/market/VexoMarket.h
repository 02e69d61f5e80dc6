#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"
#include "models/economy/MarketOrder.h"

#include <map>
#include <optional>
#include <string>

/// What the market knows of Vexos. It is asked for each at most once a minute, and anew when the player's own
/// trade has changed something.
class VexoMarket : public SingletonComponent<VexoMarket> {
public:
    /// None when the market doesn't answer. A Vexo that it doesn't know has no id.
    Task<std::optional<VexoBrief>> GetMarketVexo(std::string id);

    /// What was told before may be wrong now.
    Event<> onOutdated;

protected:
    void InitManager() override;

private:
    struct CachedVexo {
        VexoBrief vexo;
        double updatedAt = 0; ///< In real seconds.
    };
    void ClearCache();

    std::map<std::string, CachedVexo> cache;
    /// Counts how often they were forgotten: an answer may be older than that.
    int cacheGeneration = 0;
};
