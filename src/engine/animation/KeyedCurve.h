#pragma once

#include <initializer_list>
#include <vector>

/// A smooth line through keys, drawn by hand for what no Ease does: how a balloon pops up, holds and fades.
/// Before the first key and after the last it keeps their values.
///
/// Layouts write the keys as "0,0.5 0.2,1.1 1,0": time and value, and after two more commas the slopes on
/// both sides of the key where they aren't flat.
class KeyedCurve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float slopeBefore = 0;
        float slopeAfter = 0;
    };

    KeyedCurve() = default;
    KeyedCurve(std::initializer_list<Key> keys);

    /// From one point to another, starting and ending gently.
    static KeyedCurve EaseInOut(float fromTime, float from, float toTime, float to);
    static KeyedCurve Linear(float fromTime, float from, float toTime, float to);

    float At(float time) const;

    /// Adds a key at its place in time, where it replaces another.
    void Add(const Key& key);
    const std::vector<Key>& GetKeys() const { return keys; }

    /// Gives a key the slope that its neighbours suggest: with weight 0 the mean of the lines to both, with 1
    /// that of the line to the next, with -1 that of the line to the one before.
    void Smooth(std::size_t key, float weight = 0);

private:
    std::vector<Key> keys;
};
