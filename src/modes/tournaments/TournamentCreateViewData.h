#pragma once

#include "models/modes/TournamentsData.h"

#include <optional>

/// What ViewNames::TournamentCreate is opened with: the tournament to copy, or none for a new one.
struct TournamentCreateViewData {
    std::optional<Tournament> clone;
};
