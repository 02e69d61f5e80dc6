#pragma once

#include "models/battle/IPlayerStateClient.h"
#include "store/StoreAction.h"

#include <optional>
#include <string_view>

/// How a battle of one mode is requested, and how its ticket leads into the battle.
struct MatchMode {
    /// Text key of the mode's name.
    const char* title;
    /// The mode's name in statistics. If the mode has no queue, it's also the value of MyStatesData::mode for
    /// players who have a ticket.
    const char* name;
    /// The argument of BattleRequestFactory::StartGame.
    const char* startCommand;
    /// The player's state once there is a ticket.
    RemotePlayerState playerState;
    /// The matchmaking's state that requests the ticket, and the next one, which uses it.
    MatchMakingStateType requestState, nextState;
    ActionPtr (*createTicketRequest)(const MMRequest& request);
    /// The command that leaves the mode's queue; null if it has none.
    const char* dequeueCommand = nullptr;
    /// The view that opens after the battle; null for the home screen.
    const char* page = nullptr;

    static const MatchMode& Get(MMRequest::MatchMode mode);
    /// Returns the mode with this `name` if it has no queue, or else null.
    static const MatchMode* FindWithoutQueue(std::string_view name);
    /// Returns the first mode whose battles put the player into this state.
    static std::optional<MMRequest::MatchMode> FindByPlayerState(RemotePlayerState playerState);

    bool HasQueue() const { return dequeueCommand; }
};
