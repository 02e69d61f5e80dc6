#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <vector>

/// What the values of many slices have in common.
namespace StateModel {

/// Whether what was read then should be asked for again before it is shown.
inline bool IsOutdated(const Date& updatedAt, int maxAgeInSeconds) {
    const std::int64_t age = Date::Now().milliseconds - updatedAt.milliseconds;
    return age < 0 || age > std::int64_t(1000) * maxAgeInSeconds; // the clock may have been ahead
}

/// The end of what has none.
inline Date Never() {
    return Date::Of(9999, 12, 31, 23, 59, 59);
}

/// Adds what was known before and isn't in the new answer.
template <class Key, class Value>
void AddMissing(OrderedMap<Key, Value>& entries, const OrderedMap<Key, Value>& old) {
    for (const auto& [key, value] : old) {
        if (!entries.Contains(key)) entries[key] = value;
    }
}

// For lists of records with an `id`, or another field that tells them apart:

/// Appends the records of another list whose ids this one lacks.
template <class Record, class Id = decltype(Record::id)>
void AddMissing(std::vector<Record>& items, const std::vector<Record>& others, Id Record::*id = &Record::id) {
    std::unordered_set<Id> ids;
    for (const Record& item : items) ids.insert(item.*id);
    for (const Record& other : others) {
        if (ids.insert(other.*id).second) items.push_back(other);
    }
}

/// Puts each record in the place of the one with its id, or at the end.
template <class Record, class Id = decltype(Record::id)>
void PutAll(std::vector<Record>& items, std::vector<Record> records, Id Record::*id = &Record::id) {
    std::unordered_map<Id, std::size_t> places;
    for (std::size_t i = 0; i < items.size(); ++i) places.emplace(items[i].*id, i);
    for (Record& record : records) {
        const auto [place, isNew] = places.emplace(record.*id, items.size());
        if (isNew) items.emplace_back();
        items[place->second] = std::move(record);
    }
}

/// The first with that id, or none.
template <class Record, class Id = decltype(Record::id)>
const Record* FindById(const std::vector<Record>& items, const std::type_identity_t<Id>& wanted,
                       Id Record::*id = &Record::id) {
    const auto found = std::ranges::find(items, wanted, id);
    return found == items.end() ? nullptr : &*found;
}

} // namespace StateModel
