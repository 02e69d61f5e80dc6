#pragma once

#include "matchmaking/states/BattleLinkState.h"

/// Leaves a queue that the player is still in from an earlier run.
class PvPExitingMatchMakingState final : public BattleLinkState {
private:
    bool Accepts(RemotePlayerState playerState) const override;
    void OnLinkReady() override;
    MatchMakingStateType OnTick() override { return Poll(5000); }
    MatchMakingStateType OnReply(const BattleJsonResponse&) override { return stateType; }
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
};
