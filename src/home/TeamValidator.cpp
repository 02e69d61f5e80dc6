/*
 * Checks whether a team can battle, first with local data and then with the server. VerifyTeam
 * rejects an incomplete team at once, without a request. Otherwise AskServer requests the team's
 * details, and ReportResult turns the outcome into a status for `onVerified`. The callback may
 * therefore run before VerifyTeam returns.
 */
#include "home/TeamValidator.h"

#include "localization/LocText.h"
#include "models/creatures/TeamData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/TeamActions.h"

#include <algorithm>

namespace {

using enum VerifiedTeamStatus;
using ResultCallback = Callback<const std::optional<ApiError>&, VerifiedTeamStatus>;

// The team must be in the store, have exactly three fighters and be one of the player's own.
bool IsComplete(const std::string& teamId) {
    const auto& mine = LocalPlayerProfile::Instance()->GetCommonData().myTeams;
    const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(teamId);
    return team && team->fighters.size() == 3 && std::ranges::find(mine, teamId) != mine.end();
}

void ReportInvalid(const ResultCallback& onVerified, VerifiedTeamStatus status, std::string message,
                   const std::optional<std::string>& details = {}) {
    onVerified(ApiError::Create(ApiErrorKind::ValidationFailed, std::move(message), details), status);
}

/// Translates the server's error codes into a status and a message for the player.
void ReportResult(std::optional<ApiError> error, const ResultCallback& onVerified) {
    // `bannedVexo` lies within the range of refusals, so it has to be tested first. For example,
    // 400'047 gives BannedOne, 400'048 gives ValidationFailed, and 401'000 gives Unknown.
    constexpr std::int64_t firstRefusal = 400'000, lastRefusal = 400'999, bannedVexo = 400'047;
    if (!error) {
        onVerified({}, Valid);
    } else if (error->errorCode == bannedVexo) {
        ReportInvalid(onVerified, BannedOne,
                      LocText::Get("locid.team.message.banned", "Contain banned vexo"));
    } else if (error->errorCode >= firstRefusal && error->errorCode <= lastRefusal) {
        ReportInvalid(onVerified, ValidationFailed,
                      LocText::Get("locid.team.message.notowner", "Invalid vexo owner"), error->json);
    } else {
        // Such an error says nothing about the team, so it's passed on with a new message only.
        error->errorMessage = ErrorText(*error);
        onVerified(error, Unknown);
    }
}

// Takes its parameters by value, because it may resume after VerifyTeam has returned, when
// references to the caller's objects could dangle.
Task<> AskServer(std::string teamId, ResultCallback onVerified) {
    const Task<ActionPtr> asking = GameServerAPI::DispatchReducedAsync(StoreActions::GetTeamDetail(teamId));
    const ActionPtr action = co_await asking;
    ReportResult(action->error, onVerified);
}

} // namespace

void TeamValidator::VerifyTeam(const std::string& teamId, ResultCallback onVerified) {
    if (IsComplete(teamId)) {
        AskServer(teamId, std::move(onVerified));
    } else {
        ReportInvalid(onVerified, Unknown, LocText::Get("locid.team.message.invalid", "Invalid team."));
    }
}
