#pragma once

#include "engine/core/Callback.h"
#include "models/LocalPlayerProfile.h"
#include "store/ApiError.h"

#include <optional>
#include <string>

namespace TeamValidator {

/// Asks the server whether one of the player's teams may fight. The error's message can be shown to the
/// player. If the status is Unknown, there was no verdict, and the caller should try again later.
void VerifyTeam(const std::string& teamId,
                Callback<const std::optional<ApiError>&, VerifiedTeamStatus> onVerified);

} // namespace TeamValidator
