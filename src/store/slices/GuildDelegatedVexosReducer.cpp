#include "store/slices/GuildDelegatedVexosReducer.h"

#include "store/slices/LentVexos.h"

SLICE(GuildDelegatedVexosReducer, GetGuildDelegatedVexos);

using Value = GuildDelegatedVexosReducer::Value;

/// Assigns creatures to a member, or returns them to the guild if the action has no "clientID".
static Value Assign(const Value& old, const StoreAction& action) {
    const auto next = std::make_shared<GuildDelegatedVexosData>(*old);
    for (const int id : action.Get<std::vector<int>>("vexoIDs")) {
        const auto creature = std::ranges::find(next->items, id, &GuildDelegatedVexo::fighterID);
        if (creature == next->items.end()) continue;
        creature->assignedTo = action.Get<std::string>("clientID"); // empty if the guild takes it back
        creature->status =
            creature->assignedTo.empty() ? DelegationStatus::standby : DelegationStatus::assigned;
    }
    next->updatedAt = Date::Now();
    return next;
}

static Value ApplyAction(const Value& old, const StoreAction& action) {
    if (LentVexos::EndsMembership(action)) return std::make_shared<GuildDelegatedVexosData>();
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_GetDelegatedVexos:
        return LentVexos::TakePage(old, action);
    case StoreActionType::Guild_Delegation_Assign:
    case StoreActionType::Guild_Delegation_Revoke:
        return Assign(old, action);
    case StoreActionType::Guild_KickMember: {
        // The guild loses the creatures that the removed member gave to it, and gets back those that it had
        // assigned to the member. So the list is outdated.
        const auto next = std::make_shared<GuildDelegatedVexosData>(*old);
        next->updatedAt = {};
        return next;
    }
    default:
        return old;
    }
}

Value GuildDelegatedVexosReducer::Next(const Value& old, StoreAction& action) {
    const Value next = ApplyAction(old, action);
    return LentVexos::AddKnownGenes(next, &GuildDelegatedVexo::fighterID);
}

Value GuildDelegatedVexosReducer::NextAfterError(const Value& old, StoreAction& action) {
    const bool isLeaving =
        action.Is(StoreActionType::Guild_Leave) || action.Is(StoreActionType::Guild_Delete);
    return isLeaving ? std::make_shared<GuildDelegatedVexosData>() : old;
}
