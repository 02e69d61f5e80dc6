/*
 * Works out rewards as the difference between two states of the store. Send makes ReadAndNote the
 * preparation of the change, which ends in Snapshot; once the claim is done, EndMonitor compares
 * the store with that snapshot. The snapshot is shared by all callers, so a second Send replaces
 * the first one's.
 */
#include "ui/goods/RewardChangeMonitor.h"

#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"

namespace {

// These share the store's objects instead of copying them. That works only as long as an update
// puts a new object into the store and leaves this one unchanged.
std::shared_ptr<const CurrencyData> oldCurrencies;
std::shared_ptr<const ArtifactsData> oldArtifacts;

} // namespace

/// Loads what hasn't been loaded yet, and takes the snapshot. The claim follows even if the loading fails,
/// since the player has earned the reward.
static Task<> ReadAndNote() {
    const auto store = GameServerAPI::Store();
    std::vector<ActionPtr> unread;
    if (!store->GetCurrencies()->updatedAt.IsSet()) unread.push_back(StoreActions::GetCurrencies());
    if (!store->GetArtifacts()->updatedAt.IsSet()) unread.push_back(StoreActions::Artifact_GetList());
    const auto reading = GameServerAPI::DispatchListAsync(unread);
    co_await reading;
    RewardChangeMonitor::Snapshot();
}

bool RewardChangeMonitor::Send(ServerChange& change, const ActionPtr& claim,
                               Callback<const ActionPtr&> onDone, ServerChange::Options options) {
    // Replaces any `prepare` that the caller has put into the options.
    options.prepare = &ReadAndNote;
    return change.Send({claim}, std::move(onDone), std::move(options));
}

void RewardChangeMonitor::Snapshot() {
    oldCurrencies = GameServerAPI::Store()->GetCurrencies();
    oldArtifacts = GameServerAPI::Store()->GetArtifacts();
}

RewardPopupData RewardChangeMonitor::EndMonitor() {
    // False if no snapshot was taken, or if it holds data that was never loaded.
    const auto isKnown = [](const auto& old) { return old && old->updatedAt.IsSet(); };
    RewardPopupData gains;
    if (isKnown(oldCurrencies)) {
        for (const auto& [id, amount] : GameServerAPI::Store()->GetCurrencies()->entries) {
            const double* before = oldCurrencies->entries.Find(id);
            // An id that is new counts from 0. With 30 before and 50 now, the gain is 20; a
            // balance that fell is left out.
            const double gain = amount - (before ? *before : 0);
            if (gain > 0) gains.currencies.push_back({id, gain});
        }
    }
    if (isKnown(oldArtifacts)) {
        // Each item is copied on purpose: its amount is cut down to the gain, and the store's item
        // must keep the full one.
        for (ArtifactItem item : GameServerAPI::Store()->GetArtifacts()->items) {
            const ArtifactItem* before = oldArtifacts->Get(item.id);
            item.amount -= before ? before->amount : 0;
            if (item.amount > 0) gains.artifacts.push_back(std::move(item));
        }
    }
    return gains;
}
