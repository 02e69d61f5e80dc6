#pragma once

#include "matchmaking/states/BattleLinkState.h"

/// In the queue, until there is an opponent or the player has enough.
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

    bool isQueued = false; ///< By the server, which hasn't been asked to let the player go.
    bool isAbortMatchRequest = false;
};
