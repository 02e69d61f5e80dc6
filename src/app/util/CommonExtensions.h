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
#include <memory>
#include <string>
#include <type_traits>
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

/// What screens do to their widgets and lists. A widget that is unset or destroyed is passed over.
namespace CommonExtensions {

// Widgets
void SetActive(SceneObject* object, bool isActive);
void SetActive(const Component* component, bool isActive);
/// The object's own switch.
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
/// Whether tags in the text are read.
void SetRichText(Label* label, bool isRich);

/// A listener that is there already is not added again.
void SetOnClick(Button* button, Callback<> listener);
void RemoveOnClick(Button* button, const Callback<>& listener);
void ClearOnClick(Button* button);
void SetOnValueChanged(Dropdown* dropdown, Callback<int> listener);
void SetOnValueChanged(InputField* field, Callback<std::string> listener);
void SetOnValueChanged(Toggle* toggle, Callback<bool> listener);

// Places
/// No rectangle, and an error in the log, when the component has none.
Rect GetRect(const Component* component);
void SetAnchoredX(RectTransform* transform, float x);
void SetAnchoredPosition(RectTransform* transform, float x, float y);

template <class T>
T* GetOrAddComponent(SceneObject* object) {
    T* found = object->GetComponent<T>();
    return found ? found : object->AddComponent<T>();
}

// Numbers
template <class N>
concept Number = std::is_arithmetic_v<N> && !std::same_as<N, bool>;

/// How FormatShortNumber shortens. The remote configuration may bring another table.
inline NumberAbbreviationTable numberAbbreviations;

/// As players read amounts: "9,999,999", and from ten millions on "12M". Two decimals only where they say
/// something: "2.50", but "3" for 3.004.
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

// Lists. `key` tells by what items are the same: &FriendEntry::id, or by default the whole.
/// An empty one when there is none at that index.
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

/// False when the list has such an item.
template <class T, class Key = std::identity>
bool AddIfNotExist(std::vector<T>& list, std::type_identity_t<T> item, Key key = {}) {
    if (std::ranges::find(list, std::invoke(key, item), key) != list.end()) return false;
    list.push_back(std::move(item));
    return true;
}

/// Puts the item in the place of the same one, or at the end.
template <class T, class Key = std::identity>
void Upsert(std::vector<T>& list, std::type_identity_t<T> item, Key key = {}) {
    const auto found = std::ranges::find(list, std::invoke(key, item), key);
    if (found == list.end()) {
        list.push_back(std::move(item));
    } else {
        *found = std::move(item);
    }
}

/// What lists of creatures are sorted by.
enum class SortStat { Level, Id, Health, Speed, Skill, Morale, Count };

/// Whether one creature comes before another, the highest first; for std::ranges::sort.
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
