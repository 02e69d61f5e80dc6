#pragma once

#include "localization/LocText.h"

/// Texts about the player's Vexos.
namespace LocText::Roster {
inline constexpr Text AllVexos{"locid.allvexos", "All Vexos"};
} // namespace LocText::Roster

/// Texts about the free teams that the game gives to players.
namespace LocText::FreeMode {
inline constexpr Text ConfirmChooseTeamTitle{"free.confirm_choose_team_tit", "Choose this team?"};
inline constexpr Text ConfirmChooseTeamMessage{"free.confirm_choose_team_msg",
                                               "You'll play with these three from now on."};
inline constexpr Text ConfirmChooseTeamOk{"free.confirm_choose_team_ok", "Let's go"};
inline constexpr Text ConfirmChooseTeamCancel{"free.confirm_choose_team_cancel", "Let me think"};
} // namespace LocText::FreeMode
