#pragma once

#include "app/HomeEvents.h"
#include "models/creatures/TeamData.h"
#include "ui/framework/Follow.h"

#include <memory>

/// The team that the player has chosen for battles.
namespace DefaultTeam {

/// Null if there is none, or if the teams aren't loaded yet.
std::shared_ptr<const TeamData> Get();

/// Like ::Follow, but also calls `fill` when the team changes or the player picks another:
///
///     DefaultTeam::Follow<GenesData>(this, &HomeCentreView::OnFillData);
template <class... Slices, class Owner, class F>
void Follow(Owner* owner, F fill) {
    const Ref<StoreFollower> follower = ::Follow<TeamsData, Slices...>(owner, std::move(fill));
    HomeEvents::AddListener(HomeEventId::OnSetDefaultMyTeamEntry, follower.Get(),
                            [follower] { follower->ScheduleFill(); });
}

} // namespace DefaultTeam
