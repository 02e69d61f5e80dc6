/*
 * Polls the matchmaking client in each frame and reacts only when its state has changed. States
 * that lead towards a battle are remembered in awaitedState, so that OnIdle and OnError can tell
 * what the player was waiting for. A failure is reported once, until the client is idle or a new
 * search begins.
 */
#include "home/HomeMatchToasts.h"

#include "app/kit/Locator.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(HomeMatchToasts, Component) {}

using State = MatchMakingStateType;

static bool IsSearch(State state) {
    // Depends on the order of the enumeration: a state added between these two counts as a search.
    // Requested is compared separately.
    return (state >= State::RequestingCampain && state <= State::PvPLobby) || state == State::Requested;
}
/// Whether the client is entering a battle that has started already.
static bool IsJoiningBattle(State state) {
    return state == State::JoinGame || state == State::RequestingWatchFriendPvP;
}
static bool IsChallenge(State state) {
    return state == State::Challenging || state == State::ResponseChallenge;
}

void HomeMatchToasts::OnFrame() {
    auto* client = Locator<IPlayerStateClient>::Instance();
    if (!client) return;
    const State current = client->GetStateType();
    if (current == state) return;
    state = current;
    if (state == State::Idle) return OnIdle(*client);
    if (state == State::Error) return OnError(*client);
    if (IsSearch(state)) hasShownError = false; // report failures of the new search
    // Other states leave awaitedState alone, so passing through one doesn't forget what the player
    // waits for.
    if (IsSearch(state) || IsJoiningBattle(state) || IsChallenge(state)) awaitedState = state;
}

void HomeMatchToasts::OnIdle(const IPlayerStateClient& client) {
    hasShownError = false;
    // Cleared before the return below, so a cancelled request leaves nothing behind for the next
    // change.
    const State ended = std::exchange(awaitedState, State::None);
    if (client.HasCancelledRequest()) return;
    // A challenge that ends here shows no toast; it is remembered so that OnError treats its
    // failure as the player's concern.
    if (IsSearch(ended)) ToastHelper::Show(LocText::Get("locid.mm.queuelost"));
    if (IsJoiningBattle(ended)) ToastHelper::Show(LocText::Get("locid.mm.battleover"));
}

void HomeMatchToasts::OnError(IPlayerStateClient& client) {
    // Read before the next line resets it.
    const bool wasAwaited = awaitedState != State::None;
    awaitedState = State::None;
    const bool isOnMatchPage =
        UIManager::Instance()->GetTopView(LayerType::Panel) == ViewNames::HomeMatchMaking;
    // Don't report the failure of a background check that the player doesn't know about.
    const bool concernsPlayer = wasAwaited || isOnMatchPage;
    // Returning here leaves the error with the client, as PopError follows only after its text has
    // been shown.
    if (!concernsPlayer || hasShownError) return;
    hasShownError = true;
    ToastHelper::Show(client.GetLastError());
    client.PopError();
}
