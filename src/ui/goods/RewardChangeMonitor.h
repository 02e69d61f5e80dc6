#pragma once

#include "ui/goods/RewardPopupData.h"

/// Finds out what the player has won where an answer doesn't say it, by what he had before:
///
///     RewardChangeMonitor::Snapshot();
///     …the change, once the slices know it…
///     UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = RewardChangeMonitor::EndMonitor()});
///
/// Only one change is watched at a time.
namespace RewardChangeMonitor {

/// What is known now. False before both balances and artifacts have been read: then `change` begins with
/// StoreActions::GetCurrencies and Artifact_GetList.
bool Snapshot();
/// The currencies and artifacts that there are more of since then.
RewardPopupData EndMonitor();

} // namespace RewardChangeMonitor
