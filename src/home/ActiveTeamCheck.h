#pragma once

#include "engine/core/Component.h"

#include <optional>
#include <string>

enum class VerifiedTeamStatus;
struct ApiError;

/// Asks the server whether the active team may fight, if that isn't known or may have changed. HomeScene
/// enables this component once the player's teams are loaded.
class ActiveTeamCheck : public Component {
protected:
    void OnEnabled() override { VerifiedTeam(); }
    void OnFrame() override { VerifiedTeam(); }

private:
    /// Starts a check if one is due.
    void VerifiedTeam();
    void OnTeamVerified(const std::string& teamId, const std::optional<ApiError>& error,
                        VerifiedTeamStatus status);

    bool isBusy = false; ///< a check is running, or will be repeated after a pause
    int failures = 0;    ///< number of checks in a row without a verdict
};
