#pragma once

#include "engine/core/SceneObject.h"

#include <algorithm>
#include <string>
#include <type_traits>
#include <vector>

/// Makes pieces of screens that aren't views of their own.
namespace UIHelper {

/// An object from a layout below assets/views, named like it; without a parent it is a root of the scene.
/// None, with an error in the log, when there is no such layout.
SceneObject* New(const std::string& layoutName, SceneObject* parent);

template <class T>
T* New(const std::string& layoutName, SceneObject* parent) {
    SceneObject* object = New(layoutName, parent);
    return object ? object->GetComponent<T>() : nullptr;
}

/// Shows the first `count` entries of a list and hides the others. Missing ones are copied from the pattern,
/// or else from the first entry, and stay for the next time.
template <class T>
void ResizeListEntries(std::vector<Ref<T>>& entries, int count, std::type_identity_t<T>* pattern = nullptr,
                       SceneObject* parent = nullptr) {
    const auto wanted = static_cast<std::size_t>(std::max(count, 0));
    std::erase_if(entries, [](const Ref<T>& entry) { return !entry; });
    if (!pattern && !entries.empty()) pattern = entries[0];
    while (pattern && entries.size() < wanted) {
        SceneObject* original = pattern->GetObject();
        entries.push_back(
            original->Copy(parent ? parent : original->GetParent())->template GetComponent<T>());
    }
    for (std::size_t i = 0; i < entries.size(); ++i) entries[i]->GetObject()->SetActive(i < wanted);
}

} // namespace UIHelper
