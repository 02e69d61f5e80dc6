#pragma once

#include <initializer_list>
#include <vector>

/// A smooth curve through keys, for movements that no Ease describes, such as a balloon that pops up, stays
/// and fades. Before the first key and after the last, it keeps their values.
///
/// Layouts write the keys as "0,0.5 0.2,1.1 1,0": time and value. Two more numbers set the slopes before and
/// after a key, which is flat by default.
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

    /// From one point to another, with a gentle start and end.
    static KeyedCurve EaseInOut(float fromTime, float from, float toTime, float to);
    static KeyedCurve Linear(float fromTime, float from, float toTime, float to);

    float At(float time) const;

    /// Inserts a key, replacing any other at the same time.
    void Add(const Key& key);
    const std::vector<Key>& GetKeys() const { return keys; }

    /// Sets a key's slope from the straight lines to its neighbours. Weight -1 takes the slope of the line
    /// from the previous key, 1 that of the line to the next key, and 0 the mean of both.
    void Smooth(std::size_t key, float weight = 0);

private:
    std::vector<Key> keys;
};
