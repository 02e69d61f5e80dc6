/*
 * Serves repeated lookups of a Vexo from memory and passes the rest on to VexoTrade. When
 * TransactionHelper reports a transaction, the cache is emptied and the generation raised before
 * onOutdated fires, so a listener that asks again at once causes a new request.
 */
#include "economy/market/VexoMarket.h"

#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/VexoTrade.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"

REFLECT(VexoMarket, Component) {}

void VexoMarket::InitManager() {
    TransactionHelper::onTransacted.Add(this, &VexoMarket::ClearCache);
}

void VexoMarket::ClearCache() {
    cache.clear();
    ++cacheGeneration;
    onOutdated();
}

Task<std::optional<VexoBrief>> VexoMarket::GetMarketVexo(std::string id) {
    constexpr double lifetime = 60;
    const auto known = cache.find(id);
    if (known != cache.end() && Clock::UnscaledTime() - known->second.updatedAt < lifetime)
        co_return known->second.vexo;

    const int generation = cacheGeneration;
    const Task<std::optional<VexoBrief>> looking = VexoTrade::FetchVexo(id);
    std::optional<VexoBrief> vexo = co_await looking;
    const bool isUpToDate = generation == cacheGeneration; // no transaction since the request
    // An answer that fails these checks still goes to the caller, but the next lookup asks the
    // market again.
    if (vexo && !vexo->vexoId.empty() && isUpToDate)
        cache[id] = {.vexo = *vexo, .updatedAt = Clock::UnscaledTime()};
    co_return vexo;
}
