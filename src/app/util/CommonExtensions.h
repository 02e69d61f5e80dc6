#pragma once

#include "app/util/NumberAbbreviationTable.h"
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/SceneObject.h"

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <ranges>
#include <string>
#include <type_traits>
#include <unordered_set>
#include <vector>

class Button;
class Dropdown;
class Graphic;
class Image;
class InputField;
class Label;
class RawImage;
class Selectable;
class Slider;
class Texture;
class Toggle;
struct Sprite;

/// Helpers for the widgets and lists of screens. Widgets that are null or destroyed are ignored.
namespace CommonExtensions {

// Widgets
void SetActive(SceneObject* object, bool isActive);
void SetActive(const Component* component, bool isActive);
/// Whether the object itself is active, even if a parent isn't.
bool IsActive(const SceneObject* object);
bool IsActive(const Component* component);
void SetEnabled(Component* component, bool isEnabled);
void SetInteractable(Selectable* widget, bool isInteractable);

void SetSprite(Image* image, const std::shared_ptr<const Sprite>& sprite);
void SetFillAmount(Image* image, float amount);
void SetTexture(RawImage* image, const std::shared_ptr<Texture>& texture);
void SetColor(Graphic* graphic, const Color& color);

void SetSliderValue(Slider* slider, float value);
void SetDropdownValue(Dropdown* dropdown, int index);
void SetToggle(Toggle* toggle, bool isOn, bool notifies = true);

void SetText(Label* label, const std::string& text);
void SetText(InputField* field, const std::string& text);
/// Sets whether the label interprets tags in its text.
void SetRichText(Label* label, bool isRich);

// Listeners. Setting the same one again has no effect.
template <class... Args>
void SetListener(Event<Args...>& event, std::type_identity_t<Callback<Args...>> listener) {
    event.Set(std::move(listener));
}
void SetOnClick(Button* button, Callback<> listener);
void RemoveOnClick(Button* button, const Callback<>& listener);
void ClearOnClick(Button* button);
void SetOnValueChanged(Dropdown* dropdown, Callback<int> listener);
void SetOnValueChanged(InputField* field, Callback<std::string> listener);
void SetOnValueChanged(Toggle* toggle, Callback<bool> listener);

/// Calls `callback`, unless it is empty or its owner has been destroyed.
template <class... Params, class... Args>
void SafeInvoke(const Callback<Params...>& callback, Args&&... args) {
    callback(std::forward<Args>(args)...);
}

// Positions
/// Logs an error and returns an empty rectangle if the component has none.
Rect GetRect(const Component* component);
void SetAnchoredX(RectTransform* transform, float x);
void SetAnchoredPosition(RectTransform* transform, float x, float y);

// Components of an object, or of the object that another component is on
template <class T>
T* GetOrAddComponent(SceneObject* object) {
    T* found = object->GetComponent<T>();
    return found ? found : object->AddComponent<T>();
}
template <class T>
T* GetOrAddComponent(const Component* other) {
    return GetOrAddComponent<T>(other->GetObject());
}
/// Null if `holder` is null or has no such component.
template <class T, class Holder>
T* GetComponentSafe(const Holder& holder) {
    return holder ? holder->template GetComponent<T>() : nullptr;
}
/// Destroys the component at once. Returns false if there is none.
template <class T, class Holder>
bool RemoveComponent(const Holder& holder) {
    T* found = GetComponentSafe<T>(holder);
    if (found) SceneObject::DestroyNow(found);
    return found;
}
/// Disables the component and returns it, or null if there is none.
template <class T, class Holder>
T* DisableComponent(const Holder& holder) {
    T* found = GetComponentSafe<T>(holder);
    SetEnabled(found, false);
    return found;
}

// Numbers
template <class N>
concept Number = std::is_arithmetic_v<N> && !std::same_as<N, bool>;

/// How FormatShortNumber abbreviates numbers. The remote config may add rows.
inline NumberAbbreviationTable numberAbbreviations;

/// Formats an amount for players: "9,999,999", but "12M" from ten million on. Two decimals are shown
/// unless they would be zero: "2.50", but "3" for 3.004. Numbers with decimals aren't abbreviated, and
/// neither is a std::uint64_t.
std::string FormatShortNumber(std::int64_t number);
std::string FormatShortNumber(std::uint64_t number);
std::string FormatShortNumber(double number);
template <Number N>
std::string FormatShortNumber(N number) {
    return FormatShortNumber(std::conditional_t<std::floating_point<N>, double, std::int64_t>(number));
}

template <class Widget, Number N>
void SetText(const Widget& widget, N number) {
    SetText(widget, FormatShortNumber(number));
}

// Lists. `key` is what identifies an item, such as &FriendEntry::id; by default, the whole item.
/// Returns an empty item if `index` is out of range.
template <class T>
T GetOrDefault(const std::vector<T>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? list[static_cast<std::size_t>(index)] : T();
}
template <class Key, class Value>
Value GetOrDefault(const OrderedMap<Key, Value>& map, const std::type_identity_t<Key>& key,
                   std::type_identity_t<Value> otherwise = {}) {
    const Value* found = map.Find(key);
    return found ? *found : otherwise;
}

/// Returns false if the list already has such an item.
template <class T, class Key = std::identity>
bool AddIfNotExist(std::vector<T>& list, std::type_identity_t<T> item, Key key = {}) {
    if (std::ranges::find(list, std::invoke(key, item), key) != list.end()) return false;
    list.push_back(std::move(item));
    return true;
}

template <class Key, class Value>
void AddIfNotExist(OrderedMap<Key, Value>& map, const std::type_identity_t<Key>& key,
                   std::type_identity_t<Value> value) {
    if (!map.Contains(key)) map[key] = std::move(value);
}

/// Replaces the item with the same key, or appends `item` if there is none.
template <class T, class Key = std::identity>
void Upsert(std::vector<T>& list, std::type_identity_t<T> item, Key key = {}) {
    const auto found = std::ranges::find(list, std::invoke(key, item), key);
    if (found == list.end()) {
        list.push_back(std::move(item));
    } else {
        *found = std::move(item);
    }
}

template <class Sequence, class Action>
Sequence& ForEach(Sequence& sequence, Action action) {
    std::ranges::for_each(sequence, action);
    return sequence;
}

/// Returns a vector of the items without duplicates, in order of their first occurrence.
template <class Sequence>
auto ToHashSet(Sequence&& sequence) {
    using Item = std::ranges::range_value_t<Sequence>;
    std::unordered_set<Item> known;
    std::vector<Item> different;
    for (const Item& item : sequence) {
        if (known.insert(item).second) different.push_back(item);
    }
    return different;
}

/// Returns the first item with the smallest key, which must be an int. Ignores items whose key is the largest
/// int. Returns null if there are no others.
template <class T, class Key>
const T* MinBy(const std::vector<T>& list, Key key) {
    const auto found = std::ranges::min_element(list, {}, key);
    const bool counts = found != list.end() && std::invoke(key, *found) < std::numeric_limits<int>::max();
    return counts ? &*found : nullptr;
}

/// The properties by which lists of creatures can be sorted.
enum class SortStat { Level, Id, Health, Speed, Skill, Morale, Count };

/// Whether `a` comes before `b` in descending order, for std::ranges::sort. Both Id and Level
/// compare the ids.
template <class Creature>
bool CompareByStat(const Creature& a, const Creature& b, SortStat stat) {
    switch (stat) {
    case SortStat::Health:
        return a.hp > b.hp;
    case SortStat::Speed:
        return a.speed > b.speed;
    case SortStat::Skill:
        return a.skill > b.skill;
    case SortStat::Morale:
        return a.morale > b.morale;
    default:
        return a.id > b.id;
    }
}

} // namespace CommonExtensions
