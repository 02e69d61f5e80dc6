#pragma once

#include "matchmaking/states/BattleLinkState.h"

/// Enters a friend's battle as a watcher, from the start of its current round.
class WatchFriendPvPMatchMakingState final : public BattleLinkState {
public:
    void OnEnter() override;

private:
    bool Accepts(RemotePlayerState) const override { return true; }
    void OnLinkReady() override;
    MatchMakingStateType OnTick() override;
    MatchMakingStateType OnReply(const BattleJsonResponse& reply) override;
    MatchMakingStateType OnMyStates(const MyStatesData&) override { return stateType; }
    void OnMissedStart() override {}
    MatchMakingStateType OnEntered() override;
    MatchMakingStateType OnConnectionClosed() override;

    bool isRequestedLog = false;
    bool isFetchingRound = false;
    int delayRoundCheck = 0; ///< watching starts this many rounds before the current one
};
