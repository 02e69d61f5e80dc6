#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

/// A state on the line with a battle server. It opens the line, and once the server knows the player, it
/// greets, then speaks and listens once a frame; when the battle's first state has come after its header, the
/// player is in, unless he has given up this very battle: then the server is told so again. What isn't
/// overridden suits those who wait for a battle of their own.
class BattleLinkState : public PollingMatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() final;

protected:
    /// Whether what the player does leads here.
    virtual bool Accepts(RemotePlayerState playerState) const = 0;
    virtual void OnLinkReady() = 0;
    /// In every later frame.
    virtual MatchMakingStateType OnTick() = 0;
    virtual MatchMakingStateType OnReply(const BattleJsonResponse& reply);
    /// Frames come, but not from the beginning.
    virtual void OnMissedStart() { RequestBattleAgain(); }
    virtual MatchMakingStateType OnEntered() { return MatchMakingStateType::Ready; }
    virtual MatchMakingStateType OnConnectionClosed() { return MatchMakingStateType::None; }

    /// A server that says nothing for too long from now on is left.
    void StartReplyDeadline();
    void Send(const BattleRequestMessage& request);
    /// The same for the battle's header and its current round.
    void RequestBattleAgain();
    MatchMakingStateType DisconnectAndFail(MatchFailure why);
    /// For OnMyStates. When the server has forgotten the player, that is why he gives up; when the battle has
    /// begun already, it is asked for again.
    MatchMakingStateType CheckBattleStart(const MyStatesData& mine, const std::string& mode,
                                          const MatchFailure::Kind& failure);

private:
    /// What leads into the battle, also when the player has found it again.
    std::optional<MMRequest> GetBattleRequest() const;
    MatchMakingStateType HandleReplies();
    MatchMakingStateType TryEnterBattle();

    bool isSendStarted = false;
    /// When the server has to say something; 0 while nothing is asked.
    double replyDeadline = 0;
    int disconnectDelay = 0; ///< How many times more the server may say that the player is idle.
};
