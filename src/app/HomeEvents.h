#pragma once

#include "app/kit/Payload.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

/// Messages that the home's screens send one another through HomeEvents, each with its payload type. Their
/// numbers are fixed.
enum class HomeEventId {
    None,
    OnPopPage,
    OnMyVexosSelectVexo,   ///< int: the creature's id
    OnMyVexosSwitchVexo,   ///< int: -1 for the previous creature, 1 for the next
    OnHomeFadeInGroup,     ///< UIFXGroup
    OnHomeFadeOutGroup,    ///< UIFXGroup
    OnAddUIFXComponent,    ///< UIFXComponentEntry
    OnRemoveUIFXComponent, ///< UIFXComponentEntry
    OnFilterAddPartTag,    ///< std::string: the part's id
    OnFilterRemovePartTag, ///< std::string: the part's id
    OnReplayBattle,        ///< std::string: the battle's id
    OnSetDefaultMyTeamEntry,
    OnToggleFavoriteTeam,        ///< std::string: the team's id
    OnPvELobbyLevelIndexChanged, ///< int: the stage's index
    OnOnlineUsersChanged,
    OnSentRequestChallenge, ///< std::string: the challenged player's id
    OnAbortedChallenge,     ///< std::string: the challenged player's id
    OnStartListenAddress,   ///< std::string: a player's id
    OnRemoveDirectAddress,  ///< std::string: a player's id
    OnAddDirectAddress,     ///< std::string: a player's id
    OnNewsViewClosed
};

/// Groups of home elements that are shown and hidden together.
enum class UIFXGroup {
    MyVexos,
    MyVexosVexoDetailIn,
    MyVexosVexoDetailOut,
    MyVexosVexoFilter,
    Setting,
    Inventory,
    Friends,
    MatchHistory,
    PvELobby,
    Leaderboard
};

/// An event bus for screens of the home that don't know each other. Listeners are called in the order in
/// which they were added, until their owner or the home's scene is destroyed. Outside the home, events and
/// new listeners are ignored.
///
///     HomeEvents::AddListener(HomeEventId::OnSetDefaultMyTeamEntry, this, &TeamArtifactView::Refresh);
///     HomeEvents::Emit(HomeEventId::OnSetDefaultMyTeamEntry);
namespace HomeEvents {

void Emit(HomeEventId event, const Any& payload = {});

void AddListener(HomeEventId event, Callback<const Any&> listener);
template <class Owner, class F>
void AddListener(HomeEventId event, Owner* owner, F operation) {
    AddListener(event, Callback<const Any&>(owner, std::move(operation)));
}
/// For an event with a payload. If the payload has another type, that is logged as an error, and the listener
/// gets an empty value:
///
///     HomeEvents::AddListener<int>(HomeEventId::OnMyVexosSelectVexo, this, &MyVexosView::OnSelect);
template <class Payload, class Owner, class F>
void AddListener(HomeEventId event, Owner* owner, F operation) {
    Callback<const Payload&> listener(owner, std::move(operation));
    const auto callWithPayload = [event, listener](const Any& payload) {
        const std::string receiver = "A listener of HomeEventId " + std::to_string(static_cast<int>(event));
        listener(ReadPayload<Payload>(payload, receiver));
    };
    AddListener(event, owner, callWithPayload);
}
void RemoveListener(HomeEventId event, const Callback<const Any&>& listener);

} // namespace HomeEvents
