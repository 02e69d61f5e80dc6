#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/goods/RewardPopupData.h"

/// Finds out what the player has won where an answer doesn't say it, by what he had before:
///
///     RewardChangeMonitor::Send(change, StoreActions::ClaimChest(…), {this, &HomeChestInfoView::OnOpened});
///     …in OnOpened:
///     UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = RewardChangeMonitor::EndMonitor()});
///
/// Only one change is watched at a time.
namespace RewardChangeMonitor {

/// Sends what brings the rewards, with the balances and artifacts noted right before it. Those that were
/// never read are read first, or else all that the player owns would count as won. What
/// can't be read then shows no gains.
bool Send(ServerChange& change, const ActionPtr& claim, Callback<const ActionPtr&> onDone,
          ServerChange::Options options = {});

void Snapshot();
/// The currencies and artifacts that there are more of since then.
RewardPopupData EndMonitor();

} // namespace RewardChangeMonitor
