#pragma once

#include "models/creatures/TeamData.h"

#include <optional>

/// Returns the team of the player's coliseum session, in its order and with its cursed cards. Empty if no
/// session is running.
std::optional<TeamData> GetSessionTeam();
