#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>
#include <vector>

/// Helpers that the values of many slices share.
namespace StateModel {

/// Whether data that was loaded at `updatedAt` should be loaded again before it is shown.
inline bool IsOutdated(const Date& updatedAt, int maxAgeInSeconds) {
    const std::int64_t age = Date::Now().milliseconds - updatedAt.milliseconds;
    // The age is negative if the device's clock was ahead.
    return age < 0 || age > std::int64_t(1000) * maxAgeInSeconds;
}

/// The end date of something that never ends.
inline Date Never() {
    return Date::Of(9999, 12, 31, 23, 59, 59);
}

/// Adds the old entries whose keys are missing in `entries`.
template <class Key, class Value>
void AddMissing(OrderedMap<Key, Value>& entries, const OrderedMap<Key, Value>& old) {
    for (const auto& [key, value] : old) {
        if (!entries.Contains(key)) entries[key] = value;
    }
}

// For lists of records that are identified by `id` or another field:

/// Appends the records from `others` whose ids are missing in `items`.
template <class Record, class Id = decltype(Record::id)>
void AddMissing(std::vector<Record>& items, const std::vector<Record>& others, Id Record::*id = &Record::id) {
    std::unordered_set<Id> ids;
    for (const Record& item : items) ids.insert(item.*id);
    for (const Record& other : others) {
        if (ids.insert(other.*id).second) items.push_back(other);
    }
}

/// Replaces the items that have the same ids as `records`, and appends all other records.
template <class Record, class Id = decltype(Record::id)>
void UpsertAll(std::vector<Record>& items, std::vector<Record> records, Id Record::*id = &Record::id) {
    std::unordered_map<Id, std::size_t> places;
    for (std::size_t i = 0; i < items.size(); ++i) places.emplace(items[i].*id, i);
    for (Record& record : records) {
        const auto [place, isNew] = places.emplace(record.*id, items.size());
        if (isNew) items.emplace_back();
        items[place->second] = std::move(record);
    }
}

/// The first item with this id, or null.
template <class Record, class Id = decltype(Record::id)>
const Record* FindById(const std::vector<Record>& items, const std::type_identity_t<Id>& wanted,
                       Id Record::*id = &Record::id) {
    const auto found = std::ranges::find(items, wanted, id);
    return found == items.end() ? nullptr : &*found;
}

} // namespace StateModel
