#pragma once

#include "engine/core/Math.h"

#include <algorithm>
#include <cstdint>
#include <vector>

/// How a value changes from one key to the next: linearly, in one step at the next key, or along a cubic
/// Bézier curve from (0, 0) to (1, 1) with two control points.
struct Curve {
    enum class Kind : std::uint8_t { Linear, Stepped, Bezier };

    Kind kind = Kind::Linear;
    Vec2 first;
    Vec2 second = {1, 1};

    /// Converts the elapsed fraction of the time to the completed fraction of the change.
    float At(float progress) const;
};

/// Values at points in time. Before its first key, a timeline has no value. After the last key, it
/// keeps that key's value.
template <class Value>
class Timeline {
public:
    struct Key {
        float time = 0;
        Value value{};
        Curve curve;
    };

    /// Returns false and adds nothing if the key is earlier than the last one or its time isn't finite.
    bool Add(Key key) {
        if (!std::isfinite(key.time) || key.time < Duration()) return false;
        keys.push_back(std::move(key));
        return true;
    }

    bool IsEmpty() const { return keys.empty(); }
    float Duration() const { return keys.empty() ? 0 : keys.back().time; }
    const std::vector<Key>& Keys() const { return keys; }

    /// The index of the last key at or before this time; -1 before the first.
    int Find(float time) const {
        const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                           [](float t, const Key& key) { return t < key.time; });
        return static_cast<int>(next - keys.begin()) - 1;
    }

    /// Sets `value` to the timeline's value at this time, interpolated between the keys around it. Before the
    /// first key, returns false and changes nothing.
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
