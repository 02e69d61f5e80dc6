#include "home/TeamValidator.h"

#include "localization/LocText.h"
#include "models/creatures/TeamData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/TeamActions.h"

#include <algorithm>

namespace {

using enum VerifiedTeamStatus;
using Answer = Callback<const std::optional<ApiError>&, VerifiedTeamStatus>;

bool IsComplete(const std::string& teamId) {
    const auto& mine = LocalPlayerProfile::Instance()->GetCommonData().myTeams;
    const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(teamId);
    return team && team->fighters.size() == 3 && std::ranges::find(mine, teamId) != mine.end();
}

void Refuse(const Answer& answer, VerifiedTeamStatus status, std::string message,
            const std::optional<std::string>& details = {}) {
    answer(ApiError::Create(ApiErrorKind::ValidationFailed, std::move(message), details), status);
}

/// What the server's numbers mean.
void Judge(std::optional<ApiError> error, const Answer& answer) {
    constexpr std::int64_t firstRefusal = 400'000, lastRefusal = 400'999, bannedVexo = 400'047;
    if (!error) {
        answer({}, Valid);
    } else if (error->errorCode == bannedVexo) {
        Refuse(answer, BannedOne, LocText::Get("locid.team.message.banned", "Contain banned vexo"));
    } else if (error->errorCode >= firstRefusal && error->errorCode <= lastRefusal) {
        Refuse(answer, ValidationFailed, LocText::Get("locid.team.message.notowner", "Invalid vexo owner"),
               error->json);
    } else {
        error->errorMessage = ErrorText(*error);
        answer(error, Unknown);
    }
}

Task<> AskServer(std::string teamId, Answer answer) {
    const Task<ActionPtr> asking = GameServerAPI::DispatchReducedAsync(StoreActions::GetTeamDetail(teamId));
    const ActionPtr action = co_await asking;
    Judge(action->error, answer);
}

} // namespace

void TeamValidator::VerifyTeam(const std::string& teamId, Answer onVerified) {
    if (IsComplete(teamId)) {
        AskServer(teamId, std::move(onVerified));
    } else {
        Refuse(onVerified, Unknown, LocText::Get("locid.team.message.invalid", "Invalid team."));
    }
}
