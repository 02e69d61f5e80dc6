#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// Requests a ticket for the battle that the player wants. Four states use this class; MatchMode has
/// everything in which they differ.
class RequestingMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;

private:
    StoreActionType ticketActionType{};
};
