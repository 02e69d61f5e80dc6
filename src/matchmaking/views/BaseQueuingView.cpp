/*
 * Keeps a queue screen in step with the matchmaking by comparing its state in each frame. While
 * isQueuing is set, FollowQueue turns each change of state into a progress step or closes the
 * view. Cancelling takes two stages: OnCancel sets isCanceling, which disables the button, and
 * AbortEnqueue later leaves the queue if that is still possible. All access to the matchmaking
 * goes through MatchMakingService.
 */
#include "matchmaking/views/BaseQueuingView.h"

#include "app/audio/AudioManager.h"
#include "app/kit/Locator.h"
#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"

REFLECT(BaseQueuingView, BaseUIView) {
    FIELDS(cancelButton);
    METHODS(OnCancel);
}

using State = MatchMakingStateType;

IPlayerStateClient& BaseQueuingView::MatchMakingService() {
    // Stands in while no client is registered, so callers needn't check for null.
    static IPlayerStateClient offline;
    IPlayerStateClient* service = Locator<IPlayerStateClient>::Instance();
    return service ? *service : offline;
}

bool BaseQueuingView::IsConnecting() {
    const State state = MatchMakingService().GetStateType();
    return state == State::None || state == State::Connected || state == State::Waiting;
}

bool BaseQueuingView::IsOpponentFound() {
    const State state = MatchMakingService().GetStateType();
    return state == State::JoinGame || state == State::Ready; // modes with a lobby skip JoinGame
}

bool BaseQueuingView::IsSearching() {
    return MatchMakingService().IsSearching();
}

void BaseQueuingView::OnShown() {
    AudioManager::Instance()->PlayMusic("BattleWaiting");
    isQueuing = IsQueueRunning();
    // A cancellation outlives hiding the view only while the queue still runs. Otherwise the old
    // flag would keep the button disabled for the next queue.
    isCanceling = isCanceling && isQueuing;
    // Forgetting the last state makes FollowQueue show the current step again, even if it didn't
    // change while the view was hidden.
    lastMatchingState = State::None;
}

void BaseQueuingView::OnFrame() {
    if (isQueuing) FollowQueue();
    cancelButton->SetInteractable(CanCancel());
}

void BaseQueuingView::OnHided() {
    AudioManager::Instance()->PlayMusic("Home");
}

void BaseQueuingView::FollowQueue() {
    const State state = MatchMakingService().GetStateType();
    // ShowProgress and Hide are triggered by a change of state, not repeated in each frame.
    if (state == lastMatchingState) return;
    lastMatchingState = state;
    switch (state) {
    case State::None:
        if (isCanceling) Hide(); // the player has left the queue
        break;
    case State::Idle:
    case State::PvPExiting:
        Hide();
        break;
    case State::Requesting:
        ShowProgress(requestingText);
        break;
    case State::PvPLobby:
    case State::Requested:
        ShowProgress(Queuing);
        break;
    case State::JoinGame:
    case State::Ready:
        ShowProgress(OpponentFound);
        break;
    case State::Error:
        // There's no queue left to leave. Clearing the flag enables the button again and makes an
        // AbortEnqueue that is still scheduled return early.
        isCanceling = false;
        ShowProgress(Connecting);
        break;
    default:
        break;
    }
}

bool BaseQueuingView::CanCancel() const {
    const State state = MatchMakingService().GetStateType();
    if (isCanceling) return false;
    // The request to leave the lobby needs the connection to the battle server.
    if (state == State::PvPLobby) return BattleConnectorV2::Instance()->IsAuthorized();
    // Without a queue the button merely closes the view, so it stays enabled. In JoinGame and
    // Ready it's disabled, because the battle is about to start.
    return state == State::Requested || !IsQueueRunning();
}

void BaseQueuingView::OnCancel() {
    if (!IsQueueRunning()) return Hide();
    if (isCanceling) return;
    isCanceling = true;
    Later::Call(1, {this, &BaseQueuingView::AbortEnqueue});
}

void BaseQueuingView::AbortEnqueue() {
    // The queue may have ended since OnCancel, and the player may have joined another one.
    if (!isCanceling || IsOpponentFound()) return;
    // The player can press Escape before joining the queue, but only leave it afterwards.
    const auto hasJoined = [] { return MatchMakingService().GetStateType() != State::Requesting; };
    if (hasJoined()) {
        MatchMakingService().OnAbortEnqueue();
    } else {
        // AbortEnqueue then runs from the top, so both checks are repeated: an opponent may have
        // been found while the request was being sent.
        Later::Call(Until(hasJoined), {this, &BaseQueuingView::AbortEnqueue});
    }
}
