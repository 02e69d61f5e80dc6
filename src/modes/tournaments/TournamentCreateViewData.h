#pragma once

#include "models/modes/TournamentsData.h"

#include <optional>

/// What the form for tournaments is opened with: one whose copy the player begins with, or none.
struct TournamentCreateViewData {
    std::optional<Tournament> clone = {};
};
