/*
 * Pairs keys with English fallbacks for artifacts and gears; calling a constant returns the
 * table's text if there is one.
 */
#pragma once

#include "localization/LocText.h"

/// Texts about artifacts.
namespace LocText::Artifact {
inline constexpr Text Description{"artifact.desc",
                                  "Take it along with your team. You use it while you choose your cards."};
// Needs an argument: in English, UpgradeTo({5}) gives "Towards level 5", while UpgradeTo() leaves
// {N} in the text.
inline constexpr Text UpgradeTo{"artifact.upgrade_to", "Towards level {N}"};
inline constexpr Text UpgradeSuccess{"artifact.upgrade_success", "Your artifact has become stronger!"};
inline constexpr Text RechargeSuccess{"artifact.recharge_success", "Your artifact is charged again!"};
inline constexpr Text ConfirmRechargeTitle{"artifact.confirm_recharge_tit", "Recharge"};
inline constexpr Text ConfirmRechargeMessage{"artifact.confirm_recharge_msg",
                                             "Do you want to recharge this artifact?"};
} // namespace LocText::Artifact

/// Texts about gears.
namespace LocText::Gear {
// The key lacks the "locid." prefix, so a label would show it untranslated. Code has to call the
// constant.
inline constexpr Text Description{"gear.desc",
                                  "Members of your team wear the best gear of the type they ask for."};
inline constexpr Text MaybeNextTime{"gear.maybe_next_time", "Not this time. Better luck next time!"};
} // namespace LocText::Gear
