#pragma once

#include "models/creatures/TeamData.h"

#include <optional>

/// The team of the player's session in the coliseum, in its order and with its cursed cards; none while no
/// session runs.
std::optional<TeamData> GetSessionTeam();
