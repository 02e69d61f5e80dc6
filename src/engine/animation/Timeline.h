#pragma once

#include "engine/core/Math.h"

#include <algorithm>
#include <cstdint>
#include <vector>

/// How a value gets from one key to the next: evenly, all at once when the next key comes, or along a curve
/// from (0, 0) to (1, 1) that two points pull at.
struct Curve {
    enum class Kind : std::uint8_t { Linear, Stepped, Bezier };

    Kind kind = Kind::Linear;
    Vec2 first;
    Vec2 second = {1, 1};

    /// The part of the way that is done after this part of the time.
    float At(float progress) const;
};

/// Values at points in time, in their order. Before its first key a timeline has nothing to say; after the
/// last it keeps that key's value.
template <class Value>
class Timeline {
public:
    struct Key {
        float time = 0;
        Value value{};
        Curve curve;
    };

    /// False, and nothing is added, when the key lies before the last one or at no time at all.
    bool Add(Key key) {
        if (!std::isfinite(key.time) || key.time < Duration()) return false;
        keys.push_back(std::move(key));
        return true;
    }

    bool IsEmpty() const { return keys.empty(); }
    float Duration() const { return keys.empty() ? 0 : keys.back().time; }
    const std::vector<Key>& Keys() const { return keys; }

    /// The number of the key that holds at this time, -1 before the first.
    int Find(float time) const {
        const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                           [](float t, const Key& key) { return t < key.time; });
        return static_cast<int>(next - keys.begin()) - 1;
    }

    /// Sets the value between the keys around this time; false before the first.
    bool Read(float time, Value& value) const {
        const int index = Find(time);
        if (index < 0) return false;
        const Key& key = keys[index];
        value = key.value;
        if (&key == &keys.back() || key.curve.kind == Curve::Kind::Stepped) return true;
        const Key& next = keys[index + 1];
        value = Lerp(key.value, next.value, key.curve.At((time - key.time) / (next.time - key.time)));
        return true;
    }

private:
    std::vector<Key> keys;
};
