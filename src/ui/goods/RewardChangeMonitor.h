#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/goods/RewardPopupData.h"

/// Finds out what the player has won if the server's response doesn't say so. Compares the balances and
/// artifacts before and after a change:
///
///     RewardChangeMonitor::Send(change, StoreActions::ClaimChest(…), {this, &HomeChestInfoView::OnOpened});
///     …in OnOpened:
///     UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = RewardChangeMonitor::EndMonitor()});
///
/// Only one change can be monitored at a time.
namespace RewardChangeMonitor {

/// Takes a snapshot, and then sends `claim`, which brings the rewards. Balances and artifacts that have never
/// been loaded are loaded first, since otherwise everything that the player owns would count as won. If that
/// fails, they are left out of the gains.
bool Send(ServerChange& change, const ActionPtr& claim, Callback<const ActionPtr&> onDone,
          ServerChange::Options options = {});

/// Remembers the current balances and artifacts.
void Snapshot();
/// Returns the currencies and artifacts that have increased since the snapshot.
RewardPopupData EndMonitor();

} // namespace RewardChangeMonitor
