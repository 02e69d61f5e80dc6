/*
 * Calls a hook of each active component once per frame, in the order of creation. Hooks may add
 * and remove components during the walk, so `entries` keeps its size meanwhile: new components
 * wait in `joining`, and removed ones leave a null gap. The next Call merges the former and erases
 * the latter before it walks. First-frame hooks have a list of their own, which is emptied in
 * rounds.
 */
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
    // The binary search relies on entries sorted by number; Insert and AddJoining keep them so.
    return std::lower_bound(entries.begin(), entries.end(), component->creationNumber,
                            [](const Entry& entry, std::uint64_t number) { return entry.number < number; });
}

void CallList::Insert(Entries& entries, Component* component) {
    const auto place = FindPlace(entries, component);
    const bool hasEntry = place != entries.end() && place->number == component->creationNumber;
    if (hasEntry) { // LeaveGap has emptied it, and now the component is back
        place->component = component;
    } else {
        entries.insert(place, {.number = component->creationNumber, .component = component});
    }
}

bool CallList::LeaveGap(Entries& entries, const Component* component) {
    const auto place = FindPlace(entries, component);
    if (place == entries.end() || place->component != component) return false;
    place->component = nullptr;
    return true;
}

void CallList::Add(Component* component) {
    Insert(joining, component);
}

void CallList::Remove(Component* component) {
    // `joining` comes first: a component that was removed and added again since the last merge has
    // its live entry there and just a gap in `entries`.
    const bool wasJoining = LeaveGap(joining, component);
    if (!wasJoining) LeaveGap(entries, component);
    hasGaps = true;
}

void CallList::AddJoining() {
    const auto middle = static_cast<std::ptrdiff_t>(entries.size());
    entries.insert(entries.end(), joining.begin(), joining.end());
    // Both halves are sorted, so merging is enough. A component that came back may have two
    // entries with the same number here, but one is a gap and is erased below.
    std::inplace_merge(entries.begin(), entries.begin() + middle, entries.end(),
                       [](const Entry& a, const Entry& b) { return a.number < b.number; });
    joining.clear();
    if (!hasGaps) return; // no component was removed
    hasGaps = false;
    std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
}

void CallList::Call() {
    // A nested walk would merge into the vector that the outer loop is still reading.
    if (isWalking) return; // a hook has called Frame::Run
    AddJoining();
    isWalking = true;
    for (const Entry& entry : entries) {
        if (entry.component) entry.component->CallHook(hook, name);
    }
    isWalking = false;
}

void CallList::AddFirstFrame(Component* component) {
    Insert(firstFrames, component);
}

void CallList::ForgetFirstFrame(Component* component) {
    LeaveGap(firstFrames, component);
}

void CallList::CallFirstFrames() {
    while (!firstFrames.empty()) {
        // Takes the list away before calling hooks, since they may add components to it. Those get
        // their turn in the next round, still within this call.
        const Entries due = std::exchange(firstFrames, {});
        for (const Entry& entry : due) {
            Component* component = entry.component;
            // A hook that ran earlier in this loop may have deactivated or destroyed the component. It can
            // still be read, since its memory is only freed after the frame.
            if (!component || !component->isActive || component->hadFirstFrame) continue;
            // Set before the hook runs, so that adding the component again from there can't cause
            // a second call.
            component->hadFirstFrame = true;
            component->CallHook(&Component::OnFirstFrame, "OnFirstFrame");
        }
    }
}
