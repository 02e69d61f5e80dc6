#pragma once

#include "matchmaking/states/BattleLinkState.h"

/// Waits in the queue until an opponent is found or the player cancels.
class PvPLobbyMatchMakingState final : public BattleLinkState {
public:
    void OnEnter() override;
    bool Abort() override;

private:
    bool Accepts(RemotePlayerState playerState) const override;
    void OnLinkReady() override;
    MatchMakingStateType OnTick() override;
    MatchMakingStateType OnReply(const BattleJsonResponse& reply) override;
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;

    bool isQueued = false; ///< in the server's queue, without a pending request to leave it
    bool isAbortMatchRequest = false;
};
