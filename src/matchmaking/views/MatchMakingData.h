#pragma once

#include "models/battle/MMRequest.h"
#include "models/creatures/TeamData.h"

#include <optional>

/// The data for ViewNames::HomeMatchMaking. Without it, the view searches for an opponent in the arena.
///
///     const MMRequest request{.matchMode = MMRequest::MatchMode::UserTournament, .tournamentID = 7};
///     UIManager::Instance()->Show(ViewNames::HomeMatchMaking,
///                                 {.initData = MatchMakingData{request}, .tapFaderToClose = false});
struct MatchMakingData {
    /// If it has no team, the default team fights.
    MMRequest request{.matchMode = MMRequest::MatchMode::PvP};
    /// The team that is shown during the search; empty for the default team.
    std::optional<TeamData> team = {};
};
