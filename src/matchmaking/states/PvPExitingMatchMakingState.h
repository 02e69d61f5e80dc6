#pragma once

#include "matchmaking/states/BattleLinkState.h"

/// Leaves a queue in which the server has kept the player since an earlier run.
class PvPExitingMatchMakingState final : public BattleLinkState {
private:
    bool Accepts(RemotePlayerState playerState) const override;
    void OnLinkReady() override;
    MatchMakingStateType OnTick() override { return Poll(5000); }
    MatchMakingStateType OnReply(const BattleJsonResponse&) override { return stateType; }
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
};
