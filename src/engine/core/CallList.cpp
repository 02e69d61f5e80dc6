#include "engine/core/CallList.h"

#include "engine/core/Component.h"

#include <algorithm>

namespace {

std::vector<Component*> firstFrames;

} // namespace

CallList& CallList::Frames() {
    static CallList list(&Component::OnFrame, "OnFrame");
    return list;
}

CallList& CallList::LateFrames() {
    static CallList list(&Component::OnLateFrame, "OnLateFrame");
    return list;
}

void CallList::Add(Component* component) {
    joining.push_back(component);
}

void CallList::Remove(Component* component) {
    if (std::erase(joining, component) > 0) return;
    const auto found =
        std::lower_bound(components.begin(), components.end(), component,
                         [](Component* a, Component* b) { return !a || a->number < b->number; });
    // Gaps break the order, so where there are some the place is looked for one by one.
    const auto place = found != components.end() && *found == component
                           ? found
                           : std::find(components.begin(), components.end(), component);
    if (place == components.end()) return;
    *place = nullptr;
    hasGaps = true;
}

void CallList::Merge() {
    if (hasGaps) std::erase(components, nullptr);
    hasGaps = false;
    if (joining.empty()) return;
    const auto byNumber = [](Component* a, Component* b) { return a->number < b->number; };
    std::sort(joining.begin(), joining.end(), byNumber);
    const auto middle = static_cast<std::ptrdiff_t>(components.size());
    components.insert(components.end(), joining.begin(), joining.end());
    std::inplace_merge(components.begin(), components.begin() + middle, components.end(), byNumber);
    joining.clear();
}

void CallList::Call() {
    if (isWalking) return; // a frame within a frame
    Merge();
    isWalking = true;
    for (Component*& component : components) {
        if (component) component->Call(hook, name);
    }
    isWalking = false;
}

void CallList::AddFirstFrame(Component* component) {
    firstFrames.push_back(component);
}

void CallList::ForgetFirstFrame(Component* component) {
    std::replace(firstFrames.begin(), firstFrames.end(), component, static_cast<Component*>(nullptr));
}

void CallList::CallFirstFrames() {
    // By index, since first frames make new components.
    for (std::size_t i = 0; i < firstFrames.size(); ++i) {
        Component* component = firstFrames[i];
        if (!component) continue;
        component->hadFirstFrame = true;
        component->Call(&Component::OnFirstFrame, "OnFirstFrame");
    }
    firstFrames.clear();
}
