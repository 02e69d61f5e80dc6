#pragma once

#include "app/util/LayoutUtil.h"
#include "engine/core/SceneObject.h"

#include <algorithm>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class Canvas;
class DefaultAssets;
class Label;
class LoadingCircle;

/// Creates, finds and aligns parts of screens that aren't views themselves.
namespace UIHelper {

/// The pictures that all screens share: UIHelper::Assets().currencyIcons->Find("gold").
DefaultAssets& Assets();

/// Creates an object from a layout below assets/views and gives it the layout's name. Without a parent, it
/// becomes a root of the scene. If there is no such layout, logs an error and returns null.
SceneObject* New(const std::string& layoutName, SceneObject* parent);

template <class T>
T* New(const std::string& layoutName, SceneObject* parent) {
    SceneObject* object = New(layoutName, parent);
    return object ? object->GetComponent<T>() : nullptr;
}

// Find the first object below `parent` with this name or path, active or not (see LayoutUtil::FindDeep).
// Return null if there is no such object, or if it lacks the component.
template <class T>
T* SafeFindComponent(SceneObject* parent, std::string_view path) {
    const SceneObject* found = LayoutUtil::FindDeep(parent, path);
    return found ? found->GetComponent<T>() : nullptr;
}
inline RectTransform* SafeFindRectTransform(SceneObject* parent, std::string_view path) {
    const SceneObject* found = LayoutUtil::FindDeep(parent, path);
    return found ? found->GetRectTransform() : nullptr;
}

/// Whether the list has any entries. Layouts may omit optional ones, and server patches may delete some.
template <class T>
bool HasEntries(const std::vector<Ref<T>>& entries) {
    return std::ranges::any_of(entries, &Ref<T>::Get);
}
/// Shows the first `count` entries of a list of components or objects, and hides the others. If there are too
/// few, copies `original`, or else the first entry, and keeps the copies for the next time. Throws if there
/// is nothing to copy.
template <class T>
void ResizeListEntries(std::vector<Ref<T>>& entries, int count, std::type_identity_t<T>* original = nullptr,
                       SceneObject* parent = nullptr);
/// The same for a list that may start empty: its first entry is created from a layout.
template <class T>
void ResizeListEntries(std::vector<Ref<T>>& entries, int count, const std::string& layoutName,
                       SceneObject* parent);

/// Draws the object on a canvas of its own, on this sorting layer and with this sorting order.
Canvas* SetCanvasLayer(SceneObject* object, const std::string& sortingLayer, int order);
/// Draws the object above all views.
void SetTopLayer(SceneObject* object);

// Place an object at the centre, an edge or a corner of its parent. Its size stays the same.
void AlignCenter(SceneObject* object);
void AlignRight(SceneObject* object);
void AlignTopRight(SceneObject* object);
/// Places the object's centre on the bottom edge.
void AlignBottom(SceneObject* object);
/// Makes the object fill its parent.
void DockParent(SceneObject* object);

/// Creates a label that fills the parent, with centred text.
Label* CreateDockedText(SceneObject* parent);

// Create a loading circle: at the centre, for a panel that is loading, or small in the lower right corner,
// for the next page of a list.
LoadingCircle* CreateCenterLoadingCircle(SceneObject* parent, bool isActive);
LoadingCircle* CreatePageLoadingCircle(SceneObject* parent, bool isActive);

} // namespace UIHelper

template <class T>
void UIHelper::ResizeListEntries(std::vector<Ref<T>>& entries, int count, std::type_identity_t<T>* original,
                                 SceneObject* parent) {
    constexpr bool areObjects = std::same_as<T, SceneObject>;
    const auto objectOf = [](T& entry) {
        if constexpr (areObjects) {
            return &entry;
        } else {
            return entry.GetObject();
        }
    };
    const auto wanted = static_cast<std::size_t>(std::max(count, 0));
    std::erase_if(entries, [](const Ref<T>& entry) { return !entry; });
    if (!original && !entries.empty()) original = entries[0];
    while (original && entries.size() < wanted) {
        const SceneObject* object = objectOf(*original);
        SceneObject* copy = object->Copy(parent ? parent : object->GetParent());
        if constexpr (areObjects) {
            entries.push_back(copy);
        } else {
            entries.push_back(copy->GetComponent<T>());
        }
    }
    if (entries.size() < wanted) throw NullRefError(typeid(T));
    for (std::size_t i = 0; i < entries.size(); ++i) objectOf(*entries[i])->SetActive(i < wanted);
}

template <class T>
void UIHelper::ResizeListEntries(std::vector<Ref<T>>& entries, int count, const std::string& layoutName,
                                 SceneObject* parent) {
    std::erase_if(entries, [](const Ref<T>& entry) { return !entry; });
    if (entries.empty() && count > 0) {
        if (T* first = New<T>(layoutName, parent)) entries.push_back(first);
    }
    ResizeListEntries(entries, count, nullptr, parent);
}
