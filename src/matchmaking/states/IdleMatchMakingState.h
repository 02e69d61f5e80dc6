#pragma once

#include "engine/core/OrderedMap.h"
#include "matchmaking/states/PollingMatchMakingState.h"
#include "models/battle/FriendsStatesData.h"

class FriendData;

/// The player is free to start a battle. Watches for challenges from friends, and keeps the states of friends
/// as long as the home scene lives.
class IdleMatchMakingState final : public PollingMatchMakingState {
public:
    IdleMatchMakingState();

    void OnEnter() override;
    MatchMakingStateType Tick() override;
    const FriendStatesData* FindFriend(const std::string& player) const override {
        return friendStates.Find(player);
    }

private:
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
    void UpdateFriendStates();
    void OnFriendsChanged(const std::shared_ptr<const FriendData>& old,
                          const std::shared_ptr<const FriendData>& now);

    OrderedMap<std::string, FriendStatesData> friendStates;
};
