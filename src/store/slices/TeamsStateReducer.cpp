/*
 * Keeps the player's teams up to date from server answers, refusals and saved text. Changes to a
 * single team go through SetTeam, which builds a new value instead of changing the old one.
 * Whenever nothing usable arrives, the old pointer itself is returned, so the slice stays as it
 * was. Restore is stricter than Next about the creatures, since it drops teams in which one has no
 * id.
 */
#include "store/slices/TeamsStateReducer.h"

#include <algorithm>

SLICE(TeamsStateReducer, GetTeams);

using Value = TeamsStateReducer::Value;

// Puts the team into an empty value before the old one is merged in, so that MergeOld already
// finds the new entry under this id.
static Value SetTeam(const TeamsData& old, const std::shared_ptr<const TeamData>& team) {
    const auto next = std::make_shared<TeamsData>();
    next->entries[team->id] = team;
    next->MergeOld(old);
    return next;
}

/// Copies the creatures' gears from the request, since the server's answer may not contain them.
static void CompleteGear(TeamData& team, const StoreAction& action) {
    // Searches the raw response text, so one mention of the key anywhere counts as an answer for
    // the whole team.
    const auto isAnswered = [&](const char* key) { return action.response->find(key) != std::string::npos; };
    if (isAnswered("gearType") && isAnswered("gearPriority")) return;
    // The server has stored what was sent, but doesn't repeat it.
    const auto sent = JsonRecord::Read<SaveTeamPayload>(action.jsonPayload);
    if (!sent) return;
    // The request has the ids as numbers and the team has them as texts, so 12 must become "12"
    // before the comparison.
    const auto getId = [](const SaveTeamPayload::Member& member) { return std::to_string(member.fighterID); };
    for (TeamMemberData& fighter : team.fighters) {
        const auto member = std::ranges::find(sent->members, fighter.fighterId, getId);
        // A creature that isn't in the request keeps the gears read from the answer.
        if (member == sent->members.end()) continue;
        fighter.gearType = member->gearType;
        fighter.gearPriority = member->gearPriority;
    }
}

Value TeamsStateReducer::Next(const Value& old, StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::GetPlayerTeams: {
        const Value next = TeamsData::FromJson(action.answer);
        return next ? next : old;
    }
    case StoreActionType::GetTeamDetail:
    case StoreActionType::CreateTeam:
    case StoreActionType::UpdateTeam:
    case StoreActionType::TakeFreeTeam: {
        const auto team = std::make_shared<TeamData>();
        const bool isRead = JsonRecord::Fill(*team, action.answer);
        // Filling can succeed on a partial answer, hence the checks of the id and the creatures.
        // Without them, an almost empty team could take the place of a full one.
        if (!isRead || team->id.empty() || team->fighters.empty()) {
            action.needsReread = true; // the answer may contain only a new team's id
            return old;
        }
        // GetTeamDetail asks for a team rather than saving one, so its request isn't used as a
        // source of gears.
        if (!action.Is(StoreActionType::GetTeamDetail)) CompleteGear(*team, action);
        return SetTeam(*old, team);
    }
    case StoreActionType::DeleteTeam: {
        const auto next = std::make_shared<TeamsData>(*old);
        next->entries.Remove(action.Get<std::string>("teamId"));
        return next;
    }
    default:
        return old;
    }
}

Value TeamsStateReducer::NextAfterError(const Value& old, StoreAction& action) {
    // If the server refuses a team, the error contains the id of the creature that is to blame.
    const std::int64_t code = action.error->errorCode;
    // Both ends are included: 400000 and 400999 are refusals, 401000 isn't.
    const bool isRefused = code >= 400'000 && code <= 400'999;
    if (!action.Is(StoreActionType::GetTeamDetail) || !isRefused) return old;
    const Json creature = action.error->GetDetails();
    const TeamsData::Team team = old->GetTeamState(action.Get<std::string>("teamId"));
    // The error details must be a bare integer, the creature's id, and the team must already be in
    // the slice, as there is nothing to mark otherwise.
    if (!creature.IsInteger() || !team) return old;

    // The old value still refers to this team, so the mark goes into a copy.
    const auto next = std::make_shared<TeamData>(*team);
    const std::string id = std::to_string(creature.Integer());
    const auto member = std::ranges::find(next->fighters, id, &TeamMemberData::fighterId);
    if (member == next->fighters.end()) return old;
    member->isValid = false;
    return SetTeam(*old, next);
}

Value TeamsStateReducer::Restore(const Value& old, const std::string& text) {
    const auto stored = Parse(text);
    if (!stored) return old;
    const auto next = std::make_shared<TeamsData>();
    for (const auto& [id, team] : stored->entries) {
        if (!team || team->fighters.empty()) continue;
        // One creature without an id is enough to drop the team: the ids "7" and "" fail the
        // check, "7" and "9" pass.
        const bool isComplete =
            std::ranges::none_of(team->fighters, &std::string::empty, &TeamMemberData::fighterId);
        if (isComplete) next->entries[id] = team;
    }
    return next;
}
