#pragma once

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "models/ResponseData.h"

#include <typeinfo>
#include <vector>

/// Calls when slices of the store have changed; made by Follow.
class StoreFollower : public Component {
public:
    void Start(std::vector<const std::type_info*> slicesToFollow, Callback<> onChange);
    /// As if the store had changed.
    void FillSoon() { SetEnabled(true); }

protected:
    void OnFrame() override;

private:
    std::vector<const std::type_info*> slices;
    Callback<> fill;
};

/// Keeps what a component shows in line with the store. Called once, from OnCreated or OnFirstFrame:
///
///     Follow<TeamsData, GenesData>(this, &TeamPanel::Fill);
///
/// It fills at once; from then on after changes, at most once a frame. While the object is switched off it
/// waits, and fills when it is back if something has changed. Who knows of other reasons to fill anew keeps
/// what is returned.
template <class... Slices, class Owner, class F>
Ref<StoreFollower> Follow(Owner* owner, F fill) {
    const Ref<StoreFollower> follower = owner->GetObject()->template AddComponent<StoreFollower>();
    follower->Start({&typeid(Slices)...}, Callback<>(owner, std::move(fill)));
    return follower;
}
