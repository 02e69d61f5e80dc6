#include "store/slices/CurrencyStateReducer.h"

#include "models/economy/RewardItem.h"

SLICE(CurrencyStateReducer, GetCurrencies);

/// Sets the balances that the lines tell.
static std::shared_ptr<CurrencyData> Take(const CurrencyData& old, const Json& lines, const char* idKey) {
    const auto next = std::make_shared<CurrencyData>(old);
    for (const Json& line : lines.Items()) {
        const std::string& type = line["itemType"].Text();
        if (type.empty() || type == RewardItemType::currency)
            next->entries[line[idKey].Text()] = line["amount"].Number();
    }
    next->updatedAt = Date::Now();
    return next;
}

CurrencyStateReducer::Value CurrencyStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetCurrencies)) {
        const auto next = CurrencyData::FromJson(action.answer);
        if (!next) return old;
        next->updatedAt = Date::Now();
        return next;
    }
    const Json& currencies = action.answer["currencies"];
    const Json& rewards = action.answer["rewards"];
    const bool hasBalances = currencies.Count() > 0;
    // The wheel shows what was won before it counts.
    if ((!hasBalances && rewards.Count() == 0) || action.Get<bool>("manualUpdateCurrencies")) return old;
    return hasBalances ? Take(*old, currencies, "id") : Take(*old, rewards, "itemID");
}
