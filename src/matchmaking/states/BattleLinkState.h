#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

/// Base of the states that are connected to a battle server. It connects, calls OnLinkReady once the server
/// has accepted the player and OnTick in all later frames, and passes replies to OnReply. When the battle's
/// info and first state have arrived, the player enters the battle. If the player has already surrendered
/// this battle, the surrender is sent again instead. The default implementations are for players who wait for
/// a battle of their own.
class BattleLinkState : public PollingMatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() final;

protected:
    /// Whether a player with this remote state belongs here. If not, the state fails.
    virtual bool Accepts(RemotePlayerState playerState) const = 0;
    virtual void OnLinkReady() = 0;
    /// Called in each frame after the one with OnLinkReady. Returns the next state.
    virtual MatchMakingStateType OnTick() = 0;
    virtual MatchMakingStateType OnReply(const BattleJsonResponse& reply);
    /// Called if the battle's frames don't start with its full state.
    virtual void OnMissedStart() { RequestBattleAgain(); }
    virtual MatchMakingStateType OnEntered() { return MatchMakingStateType::Ready; }
    virtual MatchMakingStateType OnConnectionClosed() { return MatchMakingStateType::None; }

    /// Unless a deadline is running already, gives the server some seconds to reply before disconnecting.
    void StartReplyDeadline();
    /// Sends the request and starts the deadline for its reply.
    void Send(const BattleRequestMessage& request);
    /// Requests the battle's info and its current round, and starts the deadline for the reply.
    void RequestBattleAgain();
    MatchMakingStateType DisconnectAndFail(MatchFailure why);
    /// Called by OnMyStates while the player waits for a battle. If the server repeatedly says that
    /// the player is idle, disconnects and fails with `failure`. If the battle is already running,
    /// requests it again.
    MatchMakingStateType CheckBattleStart(const MyStatesData& mine, const std::string& mode,
                                          const MatchFailure::Kind& failure);

private:
    /// The request that led to the battle. For a resumed battle, it's derived from the player's state.
    std::optional<MMRequest> GetBattleRequest() const;
    MatchMakingStateType HandleReplies();
    MatchMakingStateType TryEnterBattle();

    bool isSendStarted = false;
    /// The time by which the server has to reply; 0 if no reply is expected.
    double replyDeadline = 0;
    int disconnectDelay = 0; ///< the state fails after this many more reports that the player is idle
};
