#include "ui/goods/RewardChangeMonitor.h"

#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"

namespace {

std::shared_ptr<const CurrencyData> oldCurrencies;
std::shared_ptr<const ArtifactsData> oldArtifacts;

} // namespace

bool RewardChangeMonitor::Snapshot() {
    oldCurrencies = GameServerAPI::Store()->GetCurrencies();
    oldArtifacts = GameServerAPI::Store()->GetArtifacts();
    return oldCurrencies->updatedAt.IsSet() && oldArtifacts->updatedAt.IsSet();
}

RewardPopupData RewardChangeMonitor::EndMonitor() {
    RewardPopupData gains;
    if (!oldCurrencies || !oldArtifacts) return gains;
    for (const auto& [id, amount] : GameServerAPI::Store()->GetCurrencies()->entries) {
        const double* before = oldCurrencies->entries.Find(id);
        const double gain = amount - (before ? *before : 0);
        if (gain > 0) gains.currencies.push_back({id, gain});
    }
    for (ArtifactItem item : GameServerAPI::Store()->GetArtifacts()->items) {
        const ArtifactItem* before = oldArtifacts->Get(item.id);
        item.amount -= before ? before->amount : 0;
        if (item.amount > 0) gains.artifacts.push_back(std::move(item));
    }
    return gains;
}
