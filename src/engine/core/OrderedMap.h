/*
 * Keeps the entries in a vector, in the order of their keys' arrival, and a hash map from each key
 * to its position there. Lookups go through the hash map, iteration through the vector. Every
 * change has to keep both in step: each key's index must be the position of its entry.
 */
#pragma once

#include <cstddef>
#include <stdexcept>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

/// A hash map that keeps the order in which its keys were added. Removing a key takes linear time. Adding or
/// removing a key invalidates references to values.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> list) {
        // A repeated key keeps its first position but takes the last value: {a, 1}, {b, 2}, {a, 3}
        // becomes a = 3, b = 2.
        for (const Entry& entry : list) (*this)[entry.first] = entry.second;
    }

    Value* Find(const Key& key) {
        const auto found = indices.find(key);
        return found == indices.end() ? nullptr : &entries[found->second].second;
    }
    // The cast does no harm, since the other Find changes nothing.
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    bool Contains(const Key& key) const { return indices.contains(key); }

    Value& operator[](const Key& key) {
        // The current count is the position that a new entry is about to get. If the key exists,
        // try_emplace leaves its index alone.
        const auto [found, isNew] = indices.try_emplace(key, entries.size());
        if (isNew) entries.emplace_back(key, Value());
        return entries[found->second].second;
    }

    /// Returns the value of a key; throws if the key is missing.
    const Value& At(const Key& key) const {
        if (const Value* found = Find(key)) return *found;
        throw std::out_of_range("no such key in the map");
    }

    bool Remove(const Key& key) {
        const auto found = indices.find(key);
        if (found == indices.end()) return false;
        const std::size_t removed = found->second;
        indices.erase(found);
        entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(removed));
        // Entries behind the removed one have moved up by one place. After removing b from a, b,
        // c, the index of c goes from 2 to 1.
        for (auto& [other, index] : indices) {
            if (index > removed) --index;
        }
        return true;
    }

    void Clear() {
        entries.clear();
        indices.clear();
    }

    std::size_t Count() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }

    // Callers may change values while iterating, but not keys, since the hash map would still hold
    // the old ones.
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    // Order counts: maps with the same pairs in a different order are unequal.
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    std::vector<Entry> entries;
    std::unordered_map<Key, std::size_t> indices;
};
