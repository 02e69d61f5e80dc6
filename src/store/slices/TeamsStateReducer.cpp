#include "store/slices/TeamsStateReducer.h"

#include <algorithm>

SLICE(TeamsStateReducer, GetTeams);

using Value = TeamsStateReducer::Value;

static Value Put(const TeamsData& old, const std::shared_ptr<const TeamData>& team) {
    const auto next = std::make_shared<TeamsData>();
    next->entries[team->id] = team;
    next->MergeOld(old);
    return next;
}

/// The server may leave out which gear the creatures were saved with.
static void CompleteGear(TeamData& team, const StoreAction& action) {
    const auto answers = [&](const char* word) { return action.response->find(word) != std::string::npos; };
    if (answers("gearType") && answers("gearPriority")) return;
    const auto sent = JsonRecord::Read<SaveTeamPayload>(action.jsonPayload);
    if (!sent) return;
    for (TeamMemberData& fighter : team.fighters) {
        const auto member = std::ranges::find(sent->members, fighter.fighterId,
                                              [](const auto& one) { return std::to_string(one.fighterID); });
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
        if (!JsonRecord::Fill(*team, action.answer) || team->id.empty() || team->fighters.empty()) {
            action.saysTooLittle = true; // as a new team's number alone
            return old;
        }
        if (!action.Is(StoreActionType::GetTeamDetail)) CompleteGear(*team, action);
        return Put(*old, team);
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
    // The server refuses a team because of one creature, whose number it tells.
    const std::int64_t reason = action.error->errorCode - 400'000;
    if (!action.Is(StoreActionType::GetTeamDetail) || reason < 0 || reason > 999) return old;
    const Json refused = action.error->GetDetails();
    const TeamsData::Team team = old->GetTeamState(action.Get<std::string>("teamId"));
    if (!refused.IsInteger() || !team) return old;

    const auto next = std::make_shared<TeamData>(*team);
    const auto member =
        std::ranges::find(next->fighters, std::to_string(refused.Integer()), &TeamMemberData::fighterId);
    if (member == next->fighters.end()) return old;
    member->isValid = false;
    return Put(*old, next);
}

Value TeamsStateReducer::Restore(const Value& old, const std::string& text) {
    const auto stored = Parse(text);
    if (!stored) return old;
    const auto next = std::make_shared<TeamsData>();
    for (const auto& [id, team] : stored->entries) {
        const bool isWhole =
            team && !team->fighters.empty() &&
            std::ranges::none_of(team->fighters, &std::string::empty, &TeamMemberData::fighterId);
        if (isWhole) next->entries[id] = team;
    }
    return next;
}
