#pragma once

#include "engine/core/Component.h"

#include <optional>
#include <string>

enum class VerifiedTeamStatus;
struct ApiError;

/// Has the server check whether the active team may fight, as often as necessary. HomeScene enables it once
/// the player's teams are loaded.
class ActiveTeamCheck : public Component {
protected:
    void OnEnabled() override { VerifiedTeam(); }
    void OnFrame() override { VerifiedTeam(); }

private:
    /// Starts a check if one is due.
    void VerifiedTeam();
    void OnTeamVerified(const std::string& teamId, const std::optional<ApiError>& error,
                        VerifiedTeamStatus status);

    bool isBusy = false; ///< A check is running, or waits to be repeated.
    int failures = 0;    ///< Checks in a row without a verdict.
};
