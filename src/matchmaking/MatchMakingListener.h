#pragma once

#include "app/kit/SingletonComponent.h"
#include "matchmaking/states/MatchMakingState.h"

#include <array>

struct ServerEvent;

/// The matchmaking of a player who is online. It lives as long as the home scene. A new listener asks the
/// server what the player is doing, and resumes a battle that is still running. It has one current state,
/// which does the work; MatchMakingState.cpp lists all states.
class MatchMakingListener : public SingletonComponent<MatchMakingListener>, public IPlayerStateClient {
public:
    static constexpr SingletonAttribute singleton{.destroyOnLoad = true};

    MatchMakingStateType GetStateType() const override { return stateType; }
    RemotePlayerState GetMyRemotePlayerState() const override { return sharedData.myRemotePlayerState; }
    std::int64_t GetBannedExpireUnixTimeS() const override { return sharedData.bannedExpireUnixTimeS; }
    /// The localized message for the player.
    std::string GetLastError() const override { return lastError.message; }
    /// The cause of the last error, for the log.
    const std::string& GetLastCause() const { return lastError.cause; }

    // The states of friends are only known while the player is idle.
    bool IsPlayerOnline(const std::string& player) const override;
    std::optional<FriendStatesData> GetFriendState(const std::string& player) const override;
    bool IsPlayerAvailable(const std::string& player) const override;
    bool IsPlayerInPvPBattle(const std::string& player) const override;
    void CheckClientState(const std::string& player) override;
    void ForceCheckFriendStates() override;

    void RequesteMatch(const MMRequest& request) override;
    void RequestWatchFriendPvP(const std::string& player) override;
    void OnAbortChallenge() override { OnAbortEnqueue(); }
    void OnAbortEnqueue() override;
    bool HasCancelledRequest() const override { return hasCancelledRequest; }
    /// Called once the player has seen the error. Leaves the state Error, or Banned if the ban is over.
    void PopError() override;

protected:
    void InitManager() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    MatchMakingState& CurrentState() const { return *states[static_cast<std::size_t>(stateType)]; }
    void ChangeState(MatchMakingStateType next);
    void SetError(MatchFailure why);

    // The requests that the states have queued
    void SendNextAction();
    void FetchAction(const std::shared_ptr<PendingMatchAction>& pending);
    void OnActionCallback(const std::shared_ptr<PendingMatchAction>& pending);
    void RetryLater(const std::shared_ptr<PendingMatchAction>& pending);
    void OnServerEvent(const ServerEvent& event);

    MatchMakingStateType stateType = MatchMakingStateType::None;
    MatchMakingSharedData sharedData;
    std::array<std::unique_ptr<MatchMakingState>, static_cast<std::size_t>(MatchMakingStateType::Count)>
        states;
    MatchFailure lastError;
    bool hasCancelledRequest = false;
};
