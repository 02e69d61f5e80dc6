#include "ui/framework/Follow.h"

#include "engine/core/Reflect.h"
#include "store/DataStore.h"

#include <algorithm>

REFLECT(StoreFollower, Component) {}

void StoreFollower::Start(std::vector<const std::type_info*> ofSlices, Callback<> whenChanged) {
    slices = std::move(ofSlices);
    fill = std::move(whenChanged);
    DataStore::eventStateChange.Add(this, [this](const Slice&, const Slice& now) {
        const auto& changed = typeid(*now);
        // Enabled, it has a frame to run, which comes once the object is switched on.
        if (std::ranges::any_of(slices, [&](const auto* type) { return *type == changed; })) SetEnabled(true);
    });
    SetEnabled(false);
    fill();
}

void StoreFollower::OnFrame() {
    SetEnabled(false);
    fill();
}
