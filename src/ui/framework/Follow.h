#pragma once

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "models/ResponseData.h"

#include <typeinfo>
#include <vector>

/// Calls a function when slices of the store have changed. Created by ::Follow.
class StoreFollower : public Component {
public:
    void Start(std::vector<const std::type_info*> slicesToFollow, Callback<> onChange);
    /// Calls the function in the next frame, as if the store had changed.
    void ScheduleFill() { SetEnabled(true); }

protected:
    void OnFrame() override;

private:
    std::vector<const std::type_info*> slices;
    Callback<> fill;
};

/// Keeps a component up to date with slices of the store. Call it once, from OnCreated or OnFirstFrame:
///
///     Follow<TeamsData, GenesData>(this, &TeamPanel::Fill);
///
/// It calls `fill` at once, and again after changes, at most once per frame. While the object is inactive,
/// changes wait until it is active again. To trigger further calls, use the returned StoreFollower.
template <class... Slices, class Owner, class F>
Ref<StoreFollower> Follow(Owner* owner, F fill) {
    const Ref<StoreFollower> follower = owner->GetObject()->template AddComponent<StoreFollower>();
    follower->Start({&typeid(Slices)...}, Callback<>(owner, std::move(fill)));
    return follower;
}
