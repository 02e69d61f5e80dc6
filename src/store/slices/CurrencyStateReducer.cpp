#include "store/slices/CurrencyStateReducer.h"

#include "models/economy/RewardItem.h"

SLICE(CurrencyStateReducer, GetCurrencies);

/// Sets the balance that a line tells. One without an amount says nothing of what the player has.
static void Take(CurrencyData& balances, const Json& id, const Json& amount) {
    const auto balance = JsonRecord::Read<double>(amount);
    if (!id.Text().empty() && balance) balances.entries[id.Text()] = *balance;
}

CurrencyStateReducer::Value CurrencyStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetCurrencies)) {
        const auto next = CurrencyData::FromJson(action.answer);
        if (!next) return old;
        next->updatedAt = Date::Now();
        return next;
    }
    const auto& currencies = action.answer["currencies"].Items();
    const auto& rewards = action.answer["rewards"].Items();
    if (action.Is(StoreActionType::ConvertCurrency)) action.saysTooLittle = currencies.empty();
    // The wheel shows what was won before it counts.
    if ((currencies.empty() && rewards.empty()) || action.Get<bool>("manualUpdateCurrencies")) return old;
    const auto next = std::make_shared<CurrencyData>(*old);
    for (const Json& line : currencies) Take(*next, line["id"], line["amount"]);
    for (const Json& line : rewards) {
        const bool isBalance = currencies.empty() && line["itemType"].Text() == RewardItemType::currency;
        if (isBalance) Take(*next, line["itemID"], line["amount"]);
    }
    next->updatedAt = Date::Now();
    return next;
}
