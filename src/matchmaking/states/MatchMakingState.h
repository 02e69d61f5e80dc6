#pragma once

#include "matchmaking/MatchFailure.h"
#include "matchmaking/MatchMakingSharedData.h"

#include <memory>
#include <string>

struct FriendStatesData;
struct MatchMode;

/// A place on the way into a battle. MatchMakingListener has an object for each MatchMakingStateType and lets
/// the current one decide, frame by frame, which is the next. Nothing but `sharedData` is carried over: each
/// state begins anew in OnEnter.
class MatchMakingState : public Object {
public:
    static std::unique_ptr<MatchMakingState> Create(MatchMakingStateType stateType,
                                                    MatchMakingSharedData& sharedData);

    virtual void OnEnter() {}
    virtual void OnExit() {}
    /// The next state, or the own one to stay.
    virtual MatchMakingStateType Tick() { return stateType; }
    /// The player doesn't want the battle any more. False when that can't be helped.
    virtual bool Abort() { return false; }

    /// What a friend does; none when that isn't known here.
    virtual const FriendStatesData* FindFriend(const std::string&) const { return nullptr; }

    /// Why the last Tick led to Error.
    const MatchFailure& GetFailure() const { return failure; }

protected:
    MatchMakingStateType Fail(MatchFailure why);
    /// Leads to the battle server that a ticket names.
    MatchMakingStateType GoToBattleServer(const MatchMode& mode, const std::string& connection);

    /// For the statistics.
    static void Track(const std::string& mode, const std::string& status);

    MatchMakingStateType stateType = MatchMakingStateType::None;
    MatchMakingSharedData* sharedData = nullptr;

private:
    MatchFailure failure;
};
