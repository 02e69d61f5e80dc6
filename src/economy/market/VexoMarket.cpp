#include "economy/market/VexoMarket.h"

#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/VexoTrade.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"

REFLECT(VexoMarket, Component) {}

void VexoMarket::InitManager() {
    TransactionHelper::onTransacted.Add(this, &VexoMarket::Forget);
}

void VexoMarket::Forget() {
    prices.clear();
    ++age;
    onOutdated();
}

Task<std::optional<VexoBrief>> VexoMarket::GetMarketVexo(std::string id) {
    constexpr double lifetime = 60;
    const auto known = prices.find(id);
    if (known != prices.end() && Clock::UnscaledTime() - known->second.updatedAt < lifetime)
        co_return known->second.vexo;

    const int askedAt = age;
    const Task<std::optional<VexoBrief>> looking = VexoTrade::Look(id);
    std::optional<VexoBrief> vexo = co_await looking;
    if (vexo && !vexo->vexoId.empty() && askedAt == age) prices[id] = {*vexo, Clock::UnscaledTime()};
    co_return vexo;
}
