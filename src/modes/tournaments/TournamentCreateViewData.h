#pragma once

#include "models/modes/TournamentsData.h"

#include <optional>

/// The data for ViewNames::TournamentCreate: the tournament to copy; empty for a new one.
struct TournamentCreateViewData {
    std::optional<Tournament> clone;
};
