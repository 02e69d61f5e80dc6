#pragma once

#include "models/battle/FriendsStatesData.h"
#include "models/battle/MMRequest.h"

#include <cstdint>
#include <optional>
#include <string>

/// The states of the matchmaking.
enum class MatchMakingStateType {
    None,
    Connected,
    Idle,
    Banned,
    ResponseChallenge,
    Challenging,
    RequestingCampain,
    RequestingTower,
    RequestingBracket,
    Requesting,
    PvPLobby,
    PvPExiting,
    Requested,
    RequestingWatchFriendPvP,
    JoinGame,
    Ready,
    Waiting,
    Error,
    Count
};

/// What the player is doing, as far as the matchmaking knows.
enum class RemotePlayerState {
    Unknown,
    Offline,
    Idle,
    Queueing,
    Queued,
    Challengeing,
    Challenged,
    BattleingPvP,
    BattleingPvE,
    BattleingSandbox,
    BattleingTower,
    BattleingBracket,
    WatchingPvP,
    CaptchaTriggered,
    Banned
};

/// The interface of the matchmaking, which starts battles and knows what friends are doing. Screens find it
/// as Locator<IPlayerStateClient>. The default implementations are for playing offline: nobody is online, and
/// requests do nothing.
class IPlayerStateClient {
public:
    virtual ~IPlayerStateClient() = default;

    virtual MatchMakingStateType GetStateType() const { return MatchMakingStateType::None; }
    /// Whether the player is waiting for an opponent, so that a battle may start at any moment.
    bool IsSearching() const {
        using enum MatchMakingStateType;
        const MatchMakingStateType state = GetStateType();
        return state == Requesting || state == PvPLobby || state == Requested;
    }
    virtual RemotePlayerState GetMyRemotePlayerState() const { return RemotePlayerState::Unknown; }
    virtual std::string GetLastError() const { return ""; }

    virtual bool IsPlayerOnline(const std::string&) const { return false; }
    virtual std::optional<FriendStatesData> GetFriendState(const std::string&) const { return std::nullopt; }
    virtual bool IsPlayerAvailable(const std::string&) const { return false; }
    virtual bool IsPlayerInPvPBattle(const std::string&) const { return false; }

    virtual void RequesteMatch(const MMRequest&) {}
    virtual void RequestWatchFriendPvP(const std::string&) {}
    virtual void ForceCheckFriendStates() {}
    virtual void CheckClientState(const std::string&) {}
    virtual void OnAbortChallenge() {}
    virtual void OnAbortEnqueue() {}
    /// Whether the player has cancelled the last request.
    virtual bool HasCancelledRequest() const { return false; }
    virtual void PopError() {}
    virtual void OnCaptchaFinish() {}

    /// The end of the player's ban in Unix seconds; 0 if the player isn't banned.
    virtual std::int64_t GetBannedExpireUnixTimeS() const { return 0; }
};
