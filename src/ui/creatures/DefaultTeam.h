#pragma once

#include "app/HomeEvents.h"
#include "models/creatures/TeamData.h"
#include "ui/framework/Follow.h"

#include <memory>

/// The team with which the player fights.
namespace DefaultTeam {

/// None without any, or before the teams have been read.
std::shared_ptr<const TeamData> Get();

/// Fills when the team or one of the slices changes, and when the player chooses another:
///
///     DefaultTeam::Follow<GenesData>(this, &HomeCentreView::OnFillData);
template <class... Slices, class Owner, class F>
void Follow(Owner* owner, F fill) {
    const Ref<StoreFollower> follower = ::Follow<TeamsData, Slices...>(owner, std::move(fill));
    HomeEvents::AddListener(HomeEventId::OnSetDefaultMyTeamEntry, follower.Get(),
                            [follower] { follower->FillSoon(); });
}

} // namespace DefaultTeam
