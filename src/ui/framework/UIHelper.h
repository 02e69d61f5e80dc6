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

/// Makes pieces of screens that aren't views of their own, finds them and puts them in their places.
namespace UIHelper {

/// The pictures that all screens share: UIHelper::Assets().currencyIcons->Find("gold").
DefaultAssets& Assets();

/// An object from a layout below assets/views, named like it; without a parent it is a root of the scene.
/// None, with an error in the log, when there is no such layout.
SceneObject* New(const std::string& layoutName, SceneObject* parent);

template <class T>
T* New(const std::string& layoutName, SceneObject* parent) {
    SceneObject* object = New(layoutName, parent);
    return object ? object->GetComponent<T>() : nullptr;
}

// The first object below the parent with that name or path, near ones before deep ones, switched off or not.
// None when anything of it is missing.
template <class T>
T* SafeFindComponent(SceneObject* parent, std::string_view path) {
    const SceneObject* found = LayoutUtil::FindDeep(parent, path);
    return found ? found->GetComponent<T>() : nullptr;
}
inline RectTransform* SafeFindRectTransform(SceneObject* parent, std::string_view path) {
    const SceneObject* found = LayoutUtil::FindDeep(parent, path);
    return found ? found->GetRectTransform() : nullptr;
}

/// Whether a list has any. A layout may do without an optional one, and a configuration take one away.
template <class T>
bool HasEntries(const std::vector<Ref<T>>& entries) {
    return std::ranges::any_of(entries, &Ref<T>::Get);
}
/// Shows the first `count` entries of a list, components or objects, and hides the others. Missing ones are
/// copied from the pattern, or else from the first entry, and stay for the next time. Without either it
/// throws, as a Ref does.
template <class T>
void ResizeListEntries(std::vector<Ref<T>>& entries, int count, std::type_identity_t<T>* original = nullptr,
                       SceneObject* parent = nullptr);
/// The same for a list that may begin empty: its first entry comes from a layout.
template <class T>
void ResizeListEntries(std::vector<Ref<T>>& entries, int count, const std::string& layoutName,
                       SceneObject* parent);

/// Has the object drawn apart from what is around it.
Canvas* SetCanvasLayer(SceneObject* object, const std::string& sortingLayer, int order);
/// Above all views.
void SetTopLayer(SceneObject* object);

// Hang an object on a point of its parent. It keeps its size.
void AlignCenter(SceneObject* object);
void AlignRight(SceneObject* object);
void AlignTopRight(SceneObject* object);
/// By its middle.
void AlignBottom(SceneObject* object);
/// Lets it fill the parent.
void DockParent(SceneObject* object);

/// A text that fills the parent.
Label* CreateDockedText(SceneObject* parent);

// The sign that a panel or the next page of a list is on its way.
LoadingCircle* CreateCenterLoadingCircle(SceneObject* parent, bool isActive);
/// A small one in the lower right corner.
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
    if (entries.size() < wanted) throw NoneError(typeid(T));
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
