/*
 * Pairs the keys of coliseum texts with English fallbacks, and declares helpers that fill in a
 * number or a day.
 */
#pragma once

#include "localization/LocText.h"

struct Date;

/// Texts of the coliseum.
namespace LocText::Coliseum {
inline constexpr Text FullChestMessage{
    "coliseum.full_chest_msg", "Your chest slots are full.\nOpen a chest to make room, then come in!"};
inline constexpr Text CanNotEnterMessage{"coliseum.can_not_enter_msg",
                                         "You can't enter the coliseum right now. Please try again later."};
// GpDateText replaces {d} and adds " UTC" to the day, so a translation that names the time zone
// itself would show it twice.
inline constexpr Text SessionGpDate{"coliseum.session_gp_date",
                                    "GP from this session counts for <color=accent-dark>{d}</color>."};
// ExtraRewardDescription(3) turns the English into "Win 3 battles in a row."
inline constexpr Text ExtraReward{"coliseum.extra_reward_desc", "Win {N} battles in a row."};
inline constexpr Text Rewards{"coliseum.rewards_at_wins", "Rewards at {N} wins"};
// A label can translate this key by itself because it starts with "locid."; keys without that
// prefix are shown as they are.
inline constexpr Text Teaser{"locid.button.coliseum7.teaser",
                             "Lift the curse, win 7 battles, take the gold!"};
inline constexpr Text PremiumTeaser{"locid.button.coliseum_premium7.teaser",
                                    "Lift the curse, win 7 battles, take the ZLT!"};
inline constexpr Text Won{"locid.coliseum.won", "You won your last session! A new one awaits you."};
inline constexpr Text Lost{"locid.coliseum.lost",
                           "Your last session is over: too many losses. A new one awaits you."};
inline constexpr Text Expired{"locid.coliseum.expired",
                              "Your last session ran out of time. A new one awaits you."};
// {d} is still in the text that the call returns. The code that shows it has to put in the time
// left.
inline constexpr Text EndsIn{"locid.coliseum.ends", "Ends in <color=#FFC700>{d}</color>"};
// The English differs from EndsIn only in its color, but the key is separate, so both need a
// translation.
inline constexpr Text EndsSoon{"locid.coliseum.ends.soon", "Ends in <color=#FF9C8F>{d}</color>"};
inline constexpr Text Failed{"locid.coliseum.failed", "The coliseum doesn't answer. Please try again."};

std::string ExtraRewardDescription(int count);
std::string RewardsAtWins(int count);
std::string GpDateText(const Date& day);
} // namespace LocText::Coliseum
