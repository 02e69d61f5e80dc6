#include "engine/core/CallList.h"

#include "engine/core/Component.h"

#include <algorithm>

CallList& CallList::Frames() {
    static CallList list(&Component::OnFrame, "OnFrame");
    return list;
}

CallList& CallList::LateFrames() {
    static CallList list(&Component::OnLateFrame, "OnLateFrame");
    return list;
}

CallList::Entries::iterator CallList::FindPlace(Entries& entries, const Component* component) {
    return std::lower_bound(entries.begin(), entries.end(), component->number,
                            [](const Entry& entry, std::uint64_t number) { return entry.number < number; });
}

void CallList::Insert(Entries& entries, Component* component) {
    const auto place = FindPlace(entries, component);
    if (place != entries.end() && place->number == component->number) {
        place->component = component;
    } else {
        entries.insert(place, {component->number, component});
    }
}

bool CallList::MakeGap(Entries& entries, const Component* component) {
    const auto place = FindPlace(entries, component);
    if (place == entries.end() || place->component != component) return false;
    place->component = nullptr;
    return true;
}

void CallList::Add(Component* component) {
    Insert(joining, component);
}

void CallList::Remove(Component* component) {
    if (MakeGap(joining, component) || MakeGap(entries, component)) hasGaps = true;
}

void CallList::Merge() {
    const auto middle = static_cast<std::ptrdiff_t>(entries.size());
    entries.insert(entries.end(), joining.begin(), joining.end());
    std::inplace_merge(entries.begin(), entries.begin() + middle, entries.end(),
                       [](const Entry& a, const Entry& b) { return a.number < b.number; });
    joining.clear();
    if (std::exchange(hasGaps, false))
        std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
}

void CallList::Call() {
    if (isWalking) return; // a frame within a frame
    Merge();
    isWalking = true;
    for (const Entry& entry : entries) {
        if (entry.component) entry.component->Call(hook, name);
    }
    isWalking = false;
}

void CallList::AddFirstFrame(Component* component) {
    Insert(firstFrames, component);
}

void CallList::ForgetFirstFrame(Component* component) {
    MakeGap(firstFrames, component);
}

void CallList::CallFirstFrames() {
    while (!firstFrames.empty()) {
        for (const auto& [number, component] : std::exchange(firstFrames, {})) {
            // One that an earlier hook has switched off is still in this list.
            if (!component || !component->isActive || std::exchange(component->hadFirstFrame, true)) continue;
            component->Call(&Component::OnFirstFrame, "OnFirstFrame");
        }
    }
}
