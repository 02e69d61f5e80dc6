#include "store/slices/CurrencyStateReducer.h"

#include "models/economy/RewardItem.h"

SLICE(CurrencyStateReducer, GetCurrencies);

/// Sets a balance from a list entry. Ignores entries without an id or amount.
static void SetBalance(CurrencyData& balances, const Json& id, const Json& amount) {
    const auto balance = JsonRecord::Read<double>(amount);
    if (!id.Text().empty() && balance) balances.entries[id.Text()] = *balance;
}

/// Whether the action is a purchase or claim whose answer should contain the new balances or goods, but
/// doesn't. Its result then isn't known.
static bool LacksExpectedGoods(const StoreAction& action) {
    const auto has = [&](const char* list) { return action.answer[list].Count() > 0; };
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::ConvertCurrency:
        return !has("currencies");
    case StoreActionType::ClaimChest:
    case StoreActionType::ClaimMail:
    case StoreActionType::Quest_Claim:
    case StoreActionType::BattlePass_Claim:
    case StoreActionType::BattlePass_Buy:
        return !has("currencies") && !has("artifacts") && !has("rewards");
    default:
        return false;
    }
}

CurrencyStateReducer::Value CurrencyStateReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetCurrencies)) {
        const auto next = CurrencyData::FromJson(action.answer);
        if (!next) return old;
        next->updatedAt = Date::Now();
        return next;
    }
    if (LacksExpectedGoods(action)) action.needsReread = true;
    const auto& currencies = action.answer["currencies"].Items();
    const auto& rewards = action.answer["rewards"].Items();
    if (currencies.empty() && rewards.empty()) return old;
    // The wheel shows the prize first, and then loads the balances itself.
    if (action.Get<bool>("manualUpdateCurrencies")) return old;
    const auto next = std::make_shared<CurrencyData>(*old);
    for (const Json& line : currencies) SetBalance(*next, line["id"], line["amount"]);
    // Without a list of balances, the rewards contain them: their amounts are the new totals.
    for (const Json& line : rewards) {
        const bool isBalance = currencies.empty() && line["itemType"].Text() == RewardItemType::currency;
        if (isBalance) SetBalance(*next, line["itemID"], line["amount"]);
    }
    next->updatedAt = Date::Now();
    return next;
}
