#pragma once

#include "engine/core/Math.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Date.h"

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// Small helpers for many screens: times, touches and the device.
namespace CommonUtil {

// Unix times
inline std::int64_t ToUnixTimeMs(const Date& date) {
    return date.milliseconds;
}
/// Rounded to the nearest second.
inline std::int64_t ToUnixTimeS(const Date& date) {
    return date.Seconds();
}
inline Date FromUnixTimeS(std::int64_t seconds) {
    return Date::FromSeconds(seconds);
}

// Parsing of dates and durations
inline Date ParseDate(std::string_view text, const Date& otherwise) {
    return Date::Parse(text).value_or(otherwise);
}
/// Returns 0 if the text isn't a date.
inline std::int64_t ParseDateToUnixMs(std::string_view text) {
    return ToUnixTimeMs(ParseDate(text, FromUnixTimeS(0)));
}
/// Converts a text such as "1h30m", "90s" or "250ms" to milliseconds. Ignores parts that it can't read.
std::int64_t ParseDurationMs(std::string_view text);

// The first touch, or the mouse. The position is (0, 0) if there is neither.
Vec2 GetTouchPosition();
bool IsTouchBegan();
bool IsTouchEnded();

/// The file in which the download from this address is cached.
std::string GetCachePath(std::string_view address);

void CopyToClipboard(const std::string& text);

/// 1 for weak devices, else 2.
int GetDeviceTier();

void QuitApp();

/// Shows each item with a copy of `original`, which is a component or an object and is itself hidden. `cache`
/// keeps the copies for the next call. Surplus copies are hidden, or destroyed if `destroysSurplus` is true.
/// `items` can also be a number, up to 100, and `show` may leave out the index.
///
///     CommonUtil::ShowCachedViews(entry, friends, entries,
///                                 [](FriendEntry& view, const Friend& one, int index) { view.Show(one); });
template <class View, class Items, class Show>
void ShowCachedViews(std::type_identity_t<View>* original, const Items& items, std::vector<Ref<View>>& cache,
                     Show&& show, bool destroysSurplus = false);

namespace Detail {

inline SceneObject& ObjectOf(SceneObject& object) {
    return object;
}
inline SceneObject& ObjectOf(Component& component) {
    return *component.GetObject();
}

template <class View>
View* CopyView(View& original) {
    SceneObject& object = ObjectOf(original);
    SceneObject* copy = object.Copy(object.GetParent());
    if constexpr (std::same_as<View, SceneObject>) {
        return copy;
    } else {
        return copy->GetComponent<View>();
    }
}

} // namespace Detail

} // namespace CommonUtil

template <class View, class Items, class Show>
void CommonUtil::ShowCachedViews(std::type_identity_t<View>* original, const Items& items,
                                 std::vector<Ref<View>>& cache, Show&& show, bool destroysSurplus) {
    if constexpr (std::integral<Items>) {
        // Counts may come from a server, and a bogus one mustn't exhaust memory.
        const auto numbers = std::views::iota(Items(), std::clamp(items, Items(), Items(100)));
        ShowCachedViews<View>(original, numbers, cache, std::forward<Show>(show), destroysSurplus);
    } else {
        if (!original) return;
        Detail::ObjectOf(*original).SetActive(false);
        std::erase_if(cache, [](const Ref<View>& view) { return !view; });

        std::size_t count = 0;
        for (const auto& item : items) {
            if (count == cache.size()) cache.push_back(Detail::CopyView(*original));
            View& view = *cache[count];
            Detail::ObjectOf(view).SetActive(true);
            if constexpr (std::invocable<Show&, View&, decltype(item), int>) {
                show(view, item, static_cast<int>(count));
            } else {
                show(view, item);
            }
            ++count;
        }

        for (std::size_t i = count; i < cache.size(); ++i) {
            SceneObject& surplus = Detail::ObjectOf(*cache[i]);
            if (destroysSurplus) {
                surplus.DestroyNow();
            } else {
                surplus.SetActive(false);
            }
        }
        if (destroysSurplus && count < cache.size()) cache.resize(count);
    }
}
