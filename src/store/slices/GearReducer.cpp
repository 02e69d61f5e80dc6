#include "store/slices/GearReducer.h"

SLICE(GearReducer, GetGears);

GearReducer::Value GearReducer::Next(const Value& old, StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Gear_GetList:
        return TakePage(old, action);
    case StoreActionType::Gear_Upgrade:
    case StoreActionType::Gear_Craft:
        return TakeNewGear(old, action);
    case StoreActionType::Quest_Claim:
    case StoreActionType::ClaimMail:
    case StoreActionType::BattlePass_Claim:
    case StoreActionType::BattlePass_Buy: {
        // The rewards may include gears, but the answers don't list them. So the list is outdated.
        const auto next = std::make_shared<GearsData>(*old);
        next->updatedAt = {};
        return next;
    }
    default:
        return old;
    }
}

GearReducer::Value GearReducer::TakePage(const Value& old, const StoreAction& action) {
    const auto next = Parse(action.answer);
    if (!next) return old;
    if (action.Get<int>("offset") > 0) {
        // Appends a later page. Skips gears that are known, since the list may have changed between requests.
        const std::vector<GearRecord> page = std::move(next->items);
        next->items = old->items;
        for (const GearRecord& gear : page) {
            const bool isKnown = std::ranges::count(old->items, gear.id, &GearRecord::id) > 0;
            if (!isKnown) next->items.push_back(gear);
        }
    }
    // An incomplete list stays outdated until the last page has arrived.
    next->updatedAt = next->HasNext() ? Date() : Date::Now();
    return next;
}

GearReducer::Value GearReducer::TakeNewGear(const Value& old, StoreAction& action) {
    const auto reply = JsonRecord::Read<GearReply>(action.answer);
    if (!reply || !reply->userGear) {
        action.needsReread = true;
        return old;
    }
    const auto next = std::make_shared<GearsData>(*old);
    next->updatedAt = {}; // marks the list as outdated
    for (const char* spent : {"firstGearID", "secondGearID"}) {
        const auto id = action.Get<std::string>(spent);
        std::erase_if(next->items, [&](const GearRecord& gear) { return !id.empty() && gear.id == id; });
    }
    next->items.push_back(*reply->userGear);
    return next;
}
