#pragma once

#include "models/battle/MMRequest.h"
#include "models/creatures/TeamData.h"

#include <optional>

/// What ViewNames::HomeMatchMaking is opened with. Opened without, it looks for a battle in the arena:
///
///     UIManager::Instance()->Show(ViewNames::HomeMatchMaking,
///         {.initData = MatchMakingData{{.matchMode = MMRequest::MatchMode::UserTournament, .tournamentID =
///         7}},
///          .tapFaderToClose = false});
struct MatchMakingData {
    /// Without a team it is for the default one.
    MMRequest request{.matchMode = MMRequest::MatchMode::PvP};
    /// Who is seen waiting; none for the default team.
    std::optional<TeamData> team = {};
};
