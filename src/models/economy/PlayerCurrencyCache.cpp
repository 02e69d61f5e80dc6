/*
 * Keeps what each guild member has received and given, as a list of players that each hold a list
 * of currencies. Writers go through the two GetOrCreate methods, first for the player and then for
 * the currency, while Get reads without adding anything.
 */
#include "models/economy/PlayerCurrencyCache.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(CurrencyTx) {
    FIELDS(currencyID, txIn, txOut);
}
REFLECT(PlayerCurrencies) {
    FIELDS(clientID, currencies);
}
REFLECT(PlayerCurrencyCache) {
    FIELDS(items, updatedAt);
}

/// Returns the first record whose `field` has this value. If there is none, appends one.
template <class Record>
static Record& FindOrAdd(std::vector<Record>& records, std::string Record::*field, const std::string& value) {
    auto found = std::ranges::find(records, value, field);
    if (found == records.end()) {
        // Growing the vector can move its records, so the iterator is taken anew from emplace. For
        // the same reason, the returned reference only holds until the next record is added to
        // that vector.
        found = records.emplace(records.end());
        (*found).*field = value;
    }
    return *found;
}

CurrencyTx& PlayerCurrencies::GetOrCreate(const std::string& currencyID) {
    return FindOrAdd(currencies, &CurrencyTx::currencyID, currencyID);
}

PlayerCurrencies& PlayerCurrencyCache::GetOrCreate(const std::string& clientID) {
    return FindOrAdd(items, &PlayerCurrencies::clientID, clientID);
}

CurrencyTx PlayerCurrencyCache::Get(std::string_view clientID, const std::string& currencyID) const {
    // Stored ids are in lower case, so the id is lowered before the search. GetOrCreate compares
    // it as given, so its callers must lower it themselves.
    const auto player = std::ranges::find(items, Letters::Lower(clientID), &PlayerCurrencies::clientID);
    if (player == items.end()) return {.currencyID = currencyID};
    const auto found = std::ranges::find(player->currencies, currencyID, &CurrencyTx::currencyID);
    return found == player->currencies.end() ? CurrencyTx{.currencyID = currencyID} : *found;
}

bool PlayerCurrencyCache::IsExpired(int timeout) const {
    return StateModel::IsOutdated(updatedAt, timeout);
}

void PlayerCurrencyCache::MergeOld(const PlayerCurrencyCache& old) {
    // A player in both caches keeps the record from this one, and the amounts aren't added up.
    for (const PlayerCurrencies& one : old.items)
        CommonExtensions::AddIfNotExist(items, one, &PlayerCurrencies::clientID);
}
