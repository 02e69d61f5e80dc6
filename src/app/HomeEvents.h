#pragma once

#include "app/kit/Payload.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

/// What the home's screens tell one another over HomeEvents. Behind each stands what comes with it. The
/// numbers are fixed.
enum class HomeEventId {
    None,
    OnPopPage,
    OnMyVexosSelectVexo,   ///< int: the creature
    OnMyVexosSwitchVexo,   ///< int: -1 for the one before, 1 for the next
    OnHomeFadeInGroup,     ///< UIFXGroup
    OnHomeFadeOutGroup,    ///< UIFXGroup
    OnAddUIFXComponent,    ///< UIFXComponentEntry
    OnRemoveUIFXComponent, ///< UIFXComponentEntry
    OnFilterAddPartTag,    ///< std::string: the part
    OnFilterRemovePartTag, ///< std::string
    OnReplayBattle,        ///< std::string: the battle
    OnSetDefaultMyTeamEntry,
    OnToggleFavoriteTeam,        ///< std::string: the team
    OnPvELobbyLevelIndexChanged, ///< int: the stage
    OnOnlineUsersChanged,
    OnSentRequestChallenge, ///< std::string: the challenged player
    OnAbortedChallenge,     ///< std::string
    OnStartListenAddress,   ///< std::string: a player
    OnRemoveDirectAddress,  ///< std::string
    OnAddDirectAddress,     ///< std::string
    OnNewsViewClosed
};

/// Parts of the home that appear and go together.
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

/// How pieces of the home talk that don't know each other. Listeners are called in the order in which they
/// came, until their owners end or the home's scene does. Elsewhere nothing is heard and nobody listens.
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
/// For an event that brings something. Anything of another type is an error in the log, and reads as empty:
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
