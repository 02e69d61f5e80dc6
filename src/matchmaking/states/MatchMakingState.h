#pragma once

#include "matchmaking/MatchFailure.h"
#include "matchmaking/MatchMakingSharedData.h"

#include <memory>
#include <string>

struct FriendStatesData;
struct MatchMode;

/// A step on the way into a battle. MatchMakingListener has one object per MatchMakingStateType, and calls
/// Tick on the current one in each frame to get the next state. The objects are reused, so OnEnter has to
/// reset all their data; states pass on data only in `sharedData`.
class MatchMakingState : public Object {
public:
    static std::unique_ptr<MatchMakingState> Create(MatchMakingStateType stateType,
                                                    MatchMakingSharedData& sharedData);

    virtual void OnEnter() {}
    virtual void OnExit() {}
    /// Returns the next state, or the current one to stay in it.
    virtual MatchMakingStateType Tick() { return stateType; }
    /// Cancels the player's request. Returns false if that isn't possible in this state.
    virtual bool Abort() { return false; }

    /// Returns what a friend is doing; null if this state doesn't know.
    virtual const FriendStatesData* FindFriend(const std::string&) const { return nullptr; }

    /// Why the last Tick returned Error.
    const MatchFailure& GetFailure() const { return failure; }

protected:
    MatchMakingStateType Fail(MatchFailure why);
    /// Prepares joining a battle with a ticket, and returns the next state. `connection` is the address of
    /// the battle server.
    MatchMakingStateType GoToBattleServer(const MatchMode& mode, const std::string& connection);

    /// Reports a step to the statistics.
    static void Track(const std::string& mode, const std::string& status);

    MatchMakingStateType stateType = MatchMakingStateType::None;
    MatchMakingSharedData* sharedData = nullptr;

private:
    MatchFailure failure;
};
