#include "ui/goods/RewardChangeMonitor.h"

#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"

namespace {

std::shared_ptr<const CurrencyData> oldCurrencies;
std::shared_ptr<const ArtifactsData> oldArtifacts;

} // namespace

bool RewardChangeMonitor::Send(ServerChange& change, const ActionPtr& claim,
                               Callback<const ActionPtr&> onDone, ServerChange::Options options) {
    const auto store = GameServerAPI::Store();
    std::vector<ActionPtr> unread;
    if (!store->GetCurrencies()->updatedAt.IsSet()) unread.push_back(StoreActions::GetCurrencies());
    if (!store->GetArtifacts()->updatedAt.IsSet()) unread.push_back(StoreActions::Artifact_GetList());
    const auto send = [&change, claim, onDone, options] {
        Snapshot();
        return change.Send({claim}, onDone, options);
    };
    if (unread.empty()) return !change.IsBusy() && send();
    return change.Send(std::move(unread), {&change, [send](const ActionPtr&) { send(); }});
}

void RewardChangeMonitor::Snapshot() {
    oldCurrencies = GameServerAPI::Store()->GetCurrencies();
    oldArtifacts = GameServerAPI::Store()->GetArtifacts();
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
