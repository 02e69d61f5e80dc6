#pragma once

#include "localization/LocText.h"

struct Date;

/// What the coliseum says.
namespace LocText::Coliseum {
inline constexpr Text FullChestMessage{
    "coliseum.full_chest_msg", "Your chest slots are full.\nOpen a chest to make room, then come in!"};
inline constexpr Text CanNotEnterMessage{"coliseum.can_not_enter_msg",
                                         "You can't enter the coliseum right now. Please try again later."};
inline constexpr Text SessionGpDate{"coliseum.session_gp_date",
                                    "GP from this session counts for <color=yellow>{d}</color>."};
inline constexpr Text ExtraReward{"coliseum.extra_reward_desc", "Win {N} battles in a row."};
inline constexpr Text Rewards{"coliseum.rewards_at_wins", "Rewards at {N} wins"};

std::string ExtraRewardDescription(int count);
std::string RewardsAtWins(int count);
std::string GpDateText(const Date& day);
} // namespace LocText::Coliseum
