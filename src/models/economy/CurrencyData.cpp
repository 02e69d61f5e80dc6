/*
 * Turns a balance answer into a map from currency id to stored amount, and answers queries from
 * it. GetAmount does the lookup, and adds two entries for currencies with two balances. The
 * integer getters build on it and differ only in how they round.
 */
#include "models/economy/CurrencyData.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"
#include "models/economy/CurrencyAmount.h"

#include <cmath>

REFLECT(CurrencyData) {
    FIELDS(entries, updatedAt);
}

std::shared_ptr<CurrencyData> CurrencyData::FromJson(const Json& answer) {
    if (!answer.IsObject()) return nullptr;
    const auto data = std::make_shared<CurrencyData>();
    // An object without a list gives an empty result, in which each balance reads as 0; a list
    // that can't be read gives null.
    if (!answer["items"].IsList()) return data;
    const auto items = JsonRecord::Read<std::vector<CurrencyAmount>>(answer["items"]);
    if (!items) return nullptr;
    for (const CurrencyAmount& item : *items) {
        if (data->entries.Contains(item.id)) return nullptr; // listed twice, so the answer is invalid
        data->entries[item.id] = item.amount;
    }
    return data;
}

bool CurrencyData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 300);
}

double CurrencyData::GetAmount(std::string_view id) const {
    const std::string name = Letters::Lower(id);
    const auto get = [&](const std::string& key) {
        const double* amount = entries.Find(key);
        return amount ? *amount : 0;
    };
    // With 30 "zlt_ex" and 12 "zlt_in", "zlt" gives 42 but "zlt_in" gives 12. An entry stored as
    // plain "zlt" isn't counted.
    if (name != CurrencyId::zlt && name != CurrencyId::mvkx) return get(name);
    // These currencies have two amounts: what was paid in, and what can be withdrawn.
    return get(CurrencyAmount::ToExternalId(name)) + get(CurrencyAmount::ToInGameId(name));
}

int CurrencyData::GetAmountInt(std::string_view id) const {
    return CurrencyAmount{.id = "", .amount = GetAmount(id)}.AmountInt();
}

int CurrencyData::GetSendableAmount(std::string_view id) const {
    // Rounded down first, since the nearest integer could exceed the balance: 2.7 gives 2 here,
    // but 3 in GetAmountInt.
    return CurrencyAmount{.id = "", .amount = std::floor(GetAmount(id))}.AmountInt();
}
