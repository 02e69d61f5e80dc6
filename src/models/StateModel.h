#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"

/// What the values of many slices have in common.
namespace StateModel {

/// Whether what was read then should be asked for again before it is shown.
inline bool IsOutdated(const Date& updatedAt, int limitSec) {
    return Date::Now().milliseconds - updatedAt.milliseconds > std::int64_t(1000) * limitSec;
}

/// Adds what was known before and isn't in the new answer.
template <class Key, class Value>
void KeepMissing(OrderedMap<Key, Value>& entries, const OrderedMap<Key, Value>& old) {
    for (const auto& [key, value] : old) {
        if (!entries.Contains(key)) entries[key] = value;
    }
}

} // namespace StateModel
