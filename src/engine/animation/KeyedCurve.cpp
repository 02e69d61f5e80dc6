/*
 * Stores a curve as keys, evaluates it at any time and converts it from and to text. `Add` is the
 * only way in for keys, also for the constructor and the text reader, and keeps them sorted with
 * no two at the same time. `At` and `Smooth` rely on this for their search and divisions.
 */
#include "engine/animation/KeyedCurve.h"

#include "engine/core/Reflect.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace {

float Slope(const KeyedCurve::Key& from, const KeyedCurve::Key& to) {
    return (to.value - from.value) / (to.time - from.time);
}

/// Reads "0.2,1.1" or "0.2,1.1,0,2": time and value, optionally followed by the slopes before and
/// after the key.
std::optional<KeyedCurve::Key> ReadKey(std::string_view text) {
    float numbers[4] = {}; // time, value and the two slopes
    const char* at = text.data();
    const char* end = at + text.size();
    int count = 0;
    while (count < 4) {
        const auto [stop, error] = std::from_chars(at, end, numbers[count]);
        // `from_chars` also accepts "nan" and "inf". A NaN time would break the order of the keys.
        if (error != std::errc() || !std::isfinite(numbers[count])) return {};
        ++count;
        at = stop;
        if (at == end || *at != ',') break;
        ++at;
    }
    // With three numbers, it would be unclear which slope is meant.
    const bool isComplete = count == 2 || count == 4; // the slopes may be missing
    if (at != end || !isComplete) return {};
    return KeyedCurve::Key{
        .time = numbers[0], .value = numbers[1], .slopeBefore = numbers[2], .slopeAfter = numbers[3]};
}

/// Reads "0,0.5 0.2,1.1,0,2 1,0".
bool ReadCurve(void* value, std::string_view text) {
    // Filled separately, so that `value` stays unchanged if a later key is malformed. Empty text
    // gives an empty curve.
    KeyedCurve curve;
    while (!text.empty()) {
        const std::string_view word = text.substr(0, text.find(' '));
        // The last word has no space after it, so the length is limited to what is left.
        text.remove_prefix(std::min(word.size() + 1, text.size()));
        if (word.empty()) continue;
        const auto key = ReadKey(word);
        if (!key) return false;
        curve.Add(*key);
    }
    *static_cast<KeyedCurve*>(value) = std::move(curve);
    return true;
}

// Always writes the slopes, even flat ones. The default float format has enough digits to read
// back the same number.
std::string WriteCurve(const void* value) {
    std::string text;
    for (const KeyedCurve::Key& key : static_cast<const KeyedCurve*>(value)->GetKeys()) {
        text += fmt::format("{}{},{},{},{}", text.empty() ? "" : " ", key.time, key.value, key.slopeBefore,
                            key.slopeAfter);
    }
    return text;
}

const TextForm<KeyedCurve> textForm(&ReadCurve, &WriteCurve);

} // namespace

KeyedCurve::KeyedCurve(std::initializer_list<Key> keys) {
    // The keys may come in any order; of two at the same time, the later one in the list stays.
    for (const Key& key : keys) Add(key);
}

KeyedCurve KeyedCurve::EaseInOut(float fromTime, float from, float toTime, float to) {
    // The slopes default to 0, which makes both ends flat. From 0 to 1, a quarter of the time
    // gives 0.0625 * 2.5, about 0.16.
    return {{fromTime, from}, {toTime, to}};
}

KeyedCurve KeyedCurve::Linear(float fromTime, float from, float toTime, float to) {
    // The two times have to differ, as `Slope` divides by their difference.
    const float slope = Slope({fromTime, from}, {toTime, to});
    return {{fromTime, from, slope, slope}, {toTime, to, slope, slope}};
}

void KeyedCurve::Add(const Key& key) {
    const auto place = std::lower_bound(keys.begin(), keys.end(), key,
                                        [](const Key& a, const Key& b) { return a.time < b.time; });
    if (place != keys.end() && place->time == key.time) {
        *place = key;
    } else {
        keys.insert(place, key);
    }
}

float KeyedCurve::At(float time) const {
    if (keys.empty()) return 0;
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float t, const Key& key) { return t < key.time; });
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const Key& from = *(next - 1);
    const Key& to = *next;
    // Cubic Hermite interpolation between the two keys.
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float rest = 1 - t;
    // Slopes are per unit of time, so `length` converts them to the scale of `t`. With keys (0, 0)
    // and (2, 4) and slopes of 2, time 1 gives 2 + 0.5 - 0.5 = 2, which is on the straight line.
    return from.value * rest * rest * (1 + 2 * t) + to.value * t * t * (3 - 2 * t) +
           from.slopeAfter * length * t * rest * rest - to.slopeBefore * length * t * t * rest;
}

void KeyedCurve::Smooth(std::size_t number, float weight) {
    if (number >= keys.size() || keys.size() < 2) return;
    Key& key = keys[number];
    const bool isFirst = number == 0;
    const bool isLast = number + 1 == keys.size();
    // The first and last key have only one neighbour, so its line serves as both slopes and
    // `weight` has no effect.
    const float before = isFirst ? Slope(key, keys[1]) : Slope(keys[number - 1], key);
    const float after = isLast ? before : Slope(key, keys[number + 1]);
    // A weight of -1 takes the slope before the key, 1 the one after it.
    const float slope = (before * (1 - weight) + after * (1 + weight)) / 2;
    // Equal slopes on both sides avoid a corner at the key. Lines with slopes 2 and 4 give 3 at
    // weight 0 and 3.5 at weight 0.5.
    key.slopeBefore = slope;
    key.slopeAfter = slope;
}
