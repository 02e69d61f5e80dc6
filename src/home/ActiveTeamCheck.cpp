/*
 * Checks on every frame whether the active team needs a verdict from the server, and asks for it
 * through TeamValidator. The isBusy flag allows one request at a time and also covers the pause
 * after a failure. Results are kept in the player's profile, whose status decides whether another
 * check may start.
 */
#include "home/ActiveTeamCheck.h"

#include "config/AppFlags.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "home/RetryDelay.h"
#include "home/TeamValidator.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/ToastHelper.h"

REFLECT(ActiveTeamCheck, Component) {}

void ActiveTeamCheck::VerifiedTeam() {
    if (isBusy) return;
    const auto profile = LocalPlayerProfile::Instance();
    const bool isDue = profile->GetVerifiedTeam().empty() || AppFlags::RequestSyncCurrentTeam;
    const std::string& team = profile->GetCommonData().activeTeam;
    if (!isDue || team.empty()) return;
    // A refused team is checked again only after the player has changed it, which resets the status.
    using enum VerifiedTeamStatus;
    const VerifiedTeamStatus last = profile->lastVerifiedTeamStatus;
    // Valid passes too, because RequestSyncCurrentTeam can ask for a new check of a team that was
    // accepted before.
    if (last != Unknown && last != Valid) return;

    isBusy = true;
    // Keeps a copy of the ID, as the profile's own may change before the answer comes.
    const auto onVerified = [this, team](const std::optional<ApiError>& error, VerifiedTeamStatus status) {
        OnTeamVerified(team, error, status);
    };
    TeamValidator::VerifyTeam(team, {this, onVerified});
}

void ActiveTeamCheck::OnTeamVerified(const std::string& teamId, const std::optional<ApiError>& error,
                                     VerifiedTeamStatus status) {
    isBusy = false;
    const auto profile = LocalPlayerProfile::Instance();
    // As isBusy is already cleared, a later frame can check the new team.
    if (profile->GetCommonData().activeTeam != teamId) return; // the player has chosen another team meanwhile

    profile->lastVerifiedTeamStatus = status;
    if (status == VerifiedTeamStatus::Valid) profile->SetVerifiedTeam(teamId);
    if (error) {
        Log::Warning("The active team isn't verified: {}", error->ToString());
        ToastHelper::Show(error->errorMessage);
    }
    if (status == VerifiedTeamStatus::Unknown) {
        ++failures;
        // Blocks the checks of the following frames until the delay is over.
        isBusy = true;
        Later::Call(RetryDelay(failures), {this, [this] { isBusy = false; }});
    } else {
        failures = 0;
        AppFlags::RequestSyncCurrentTeam = false;
    }
}
