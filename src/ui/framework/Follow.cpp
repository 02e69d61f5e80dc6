/*
 * Uses the enabled state as a flag: a change to a followed slice sets it, and OnFrame clears it
 * and calls `fill` once for all changes until then.
 */
#include "ui/framework/Follow.h"

#include "engine/core/Reflect.h"
#include "store/DataStore.h"

#include <algorithm>

REFLECT(StoreFollower, Component) {}

void StoreFollower::Start(std::vector<const std::type_info*> slicesToFollow, Callback<> onChange) {
    slices = std::move(slicesToFollow);
    fill = std::move(onChange);
    DataStore::eventStateChange.Add(this, [this](const Slice&, const Slice& now) {
        const auto& changed = typeid(*now);
        const bool isFollowed =
            std::ranges::any_of(slices, [&](const auto* type) { return *type == changed; });
        // Makes OnFrame call `fill`. While the object is inactive, that waits.
        if (isFollowed) SetEnabled(true);
    });
    SetEnabled(false);
    fill();
}

void StoreFollower::OnFrame() {
    // Comes first, so that changes made by `fill` itself schedule another call.
    SetEnabled(false);
    fill();
}
