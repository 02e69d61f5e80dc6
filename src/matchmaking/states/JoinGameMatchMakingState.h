#pragma once

#include "matchmaking/states/BattleLinkState.h"

/// Starts a battle for which there is a ticket, or returns to a running one.
class JoinGameMatchMakingState final : public BattleLinkState {
private:
    bool Accepts(RemotePlayerState playerState) const override;
    void OnLinkReady() override;
    MatchMakingStateType OnTick() override { return Poll(7500); }
    MatchMakingStateType OnReply(const BattleJsonResponse& reply) override;
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
    MatchMakingStateType OnEntered() override;
    MatchMakingStateType OnConnectionClosed() override;

    // The kind of battle for statistics; empty if they don't cover it. GetJoinedMode also distinguishes the
    // coliseum and tournaments from other PvP battles.
    std::string GetMode() const;
    std::string GetJoinedMode() const;
    void TrackMode(const char* status) const;
};
