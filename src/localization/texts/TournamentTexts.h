/*
 * Holds the wording for the life of a tournament: joining, waiting, leaving, removing a player,
 * ending and being cancelled. Each constant pairs a key that starts with "tour." with its English
 * text. Short labels such as Ended stand beside full sentences such as TourEnded, so a caller
 * picks by the room it has. The letter in a placeholder doesn't fix the kind of value: {d} stands
 * for a time left, a date or a percentage.
 */
#pragma once

#include "localization/LocText.h"

// A declaration is enough here because GpDateText takes the date by reference; code that builds a
// Date needs its full definition.
struct Date;

/// Texts of tournaments.
namespace LocText::Tournament {
inline constexpr Text HostedBy{"tour.hosted_by", "Hosted by: <color=accent-dark>{n}</color>"};
inline constexpr Text Cancelled{"tour.cancelled", "Cancelled"};
inline constexpr Text TourCancelled{"tour.tour_cancelled", "This tournament was cancelled."};
inline constexpr Text Ended{"tour.ended", "Ended"};
inline constexpr Text TourEnded{"tour.tour_ended", "This tournament is over."};
inline constexpr Text EndsIn{"tour.ends_in", "Ends in: <color=info-dark>{d}</color>"};
inline constexpr Text StartsIn{"tour.starts_in", "Starts in: <color=info-dark>{d}</color>"};
inline constexpr Text NotStartedMessage{"tour.not_started_msg",
                                        "You can battle as soon as the preparation is over."};
inline constexpr Text CantJoinStartedMessage{"tour.cant_join_started_tour_msg",
                                             "This tournament has already started."};
inline constexpr Text Join{"tour.join", "Join"};
inline constexpr Text JoinPrivate{"tour.join_private_tour", "Private tournament"};
// {n} is a tournament's name here, but in HostedBy it is the host's.
inline constexpr Text JoinPrivateMessage{"tour.join_private_tour_msg", "Enter the password to join {n}."};
inline constexpr Text JoinGuildMessage{"tour.join_guild_msg",
                                       "Only members of this guild can join the tournament."};
inline constexpr Text ConfirmLeave{"tour.confirm_leave", "Leave the tournament?"};
inline constexpr Text ConfirmLeaveMessage{"tour.confirm_leave_msg", "Somebody else will take your place."};
inline constexpr Text ConfirmRemovePlayer{"tour.confirm_remove_player", "Remove this player?"};
inline constexpr Text ConfirmRemovePlayerMessage{"tour.confirm_remove_player_msg",
                                                 "The player will leave your tournament."};
inline constexpr Text FeedMe{"tour.feed_me", "Feed me!"};
inline constexpr Text ImFull{"tour.im_full", "I'm full!"};
inline constexpr Text SessionGpDate{"tour.session_gp_date",
                                    "GP from this session counts for <color=yellow>{d}</color>."};
// The percent sign belongs to the text, so the value comes without one: 80 reads "80% goes into
// the rewards."
inline constexpr Text RewardPercentage{"tour.reward_percentage", "{d}% goes into the rewards."};

std::string GpDateText(const Date& day);
} // namespace LocText::Tournament
