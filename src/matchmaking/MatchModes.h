#pragma once

#include "models/battle/IPlayerStateClient.h"
#include "store/StoreAction.h"

#include <optional>
#include <string_view>

/// How a kind of battle is asked for, and how the player gets from its ticket into the battle.
struct MatchMode {
    /// What players call it: the key of a text.
    const char* title;
    /// For the statistics. Servers say of a player who waits for such a battle, when no queue comes before
    /// it, that this is its mode.
    const char* name;
    /// For BattleRequestFactory::StartGame.
    const char* startCommand;
    /// What the player does once there is a ticket.
    RemotePlayerState playerState;
    /// The state that requests the ticket, and the one that follows with it.
    MatchMakingStateType requestState, nextState;
    ActionPtr (*createTicketRequest)(const MMRequest& request);
    /// Leaves the mode's queue; none where there is no queue.
    const char* dequeueCommand = nullptr;
    /// The view from which the player went, and to which he returns; none where that is the home.
    const char* page = nullptr;

    static const MatchMode& Get(MMRequest::MatchMode mode);
    /// The mode without a queue that a player's state names; none for the others.
    static const MatchMode* FindWithoutQueue(std::string_view name);
    /// Whose battles are played so; the first, if there are several.
    static std::optional<MMRequest::MatchMode> FindByPlayerState(RemotePlayerState playerState);

    bool HasQueue() const { return dequeueCommand; }
};
