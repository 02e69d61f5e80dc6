#pragma once

#include "engine/core/Callback.h"
#include "models/LocalPlayerProfile.h"
#include "store/ApiError.h"

#include <optional>
#include <string>

namespace TeamValidator {

/// Asks the server whether a team of the player's may fight. The error's message is for him to read. Unknown
/// means that it is worth another try.
void VerifyTeam(const std::string& teamId,
                Callback<const std::optional<ApiError>&, VerifiedTeamStatus> onVerified);

} // namespace TeamValidator
