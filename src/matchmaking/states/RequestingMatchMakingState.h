#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// Asks for a ticket to the battle that the player wants. The four states of this class differ in nothing but
/// what MatchMode says.
class RequestingMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;

private:
    StoreActionType ticketType{};
};
