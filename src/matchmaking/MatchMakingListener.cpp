/*
 * Runs the matchmaking as a state machine that ticks one state object per frame. The states put
 * requests into the shared data. The listener takes one per frame from that queue and sends it,
 * and OnActionCallback either schedules a retry or marks it done, so that a state can collect it
 * with PopActionResult. Server events join the same path as answers to a MyStates request. Calls
 * from outside, such as RequesteMatch, change the state immediately instead of waiting for the
 * next tick.
 */
#include "matchmaking/MatchMakingListener.h"

#include "app/Main.h"
#include "app/WebRequestQueue.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/FormatUtil.h"
#include "app/util/JsonUtil.h"
#include "config/EnvironmentConfig.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/data/Date.h"
#include "engine/net/WebRequest.h"
#include "localization/LocText.h"
#include "matchmaking/MatchModes.h"
#include "models/battle/FriendsStatesData.h"
#include "store/ActionRequest.h"
#include "store/ServerEvents.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"
#include "store/config/RemoteConfigRoot.h"

#include <algorithm>

REFLECT(MatchMakingListener, Component) {}

using State = MatchMakingStateType;

void MatchMakingListener::InitManager() {
    // The index is the enum's value, which is how CurrentState finds the object for stateType.
    for (std::size_t i = 0; i < states.size(); i++)
        states[i] = MatchMakingState::Create(static_cast<State>(i), sharedData);
}

void MatchMakingListener::OnFirstFrame() {
    ServerEvents::Instance()->stream.received.Add(this, &MatchMakingListener::OnServerEvent);
}

void MatchMakingListener::OnFrame() {
    // Sending comes before the tick, so an action queued by Tick leaves in the next frame at the
    // earliest.
    SendNextAction();
    const State next = CurrentState().Tick();
    if (next == stateType) return;
    // The failure has to be read from the state that reports it, before ChangeState makes another
    // one current.
    if (next == State::Error) return SetError(CurrentState().GetFailure());
    Main::LogWarning("Current State: {}", NameOf(next));
    ChangeState(next);
}

void MatchMakingListener::ChangeState(State next) {
    if (stateType == State::Idle) hasCancelledRequest = false; // a new request begins
    // The same state may be entered again: a match requested during Error runs OnExit and OnEnter
    // of Error.
    CurrentState().OnExit();
    stateType = next;
    CurrentState().OnEnter();
}

void MatchMakingListener::SetError(MatchFailure why) {
    Main::LogWarning("Matchmaking failed in {}: {}", NameOf(stateType), why.cause);
    // The error is stored before the change, so that the new message is there once the state is
    // Error.
    lastError = std::move(why);
    ChangeState(State::Error);
}

void MatchMakingListener::PopError() {
    const bool isBanOver =
        stateType == State::Banned && sharedData.bannedExpireUnixTimeS <= Date::Now().Seconds();
    // None is where a new listener starts, so the player's state is established anew before Idle.
    // In other states, or during a ban, nothing happens.
    if (stateType == State::Error || isBanOver) ChangeState(State::None);
}

void MatchMakingListener::RequesteMatch(const MMRequest& request) {
    if (stateType == State::Banned) {
        // If the ban ends at 1000 and it is 940 now, the message tells the player to wait 60
        // seconds. From 1000 on, the ban is popped instead, and this request isn't kept.
        const std::int64_t seconds = sharedData.bannedExpireUnixTimeS - Date::Now().Seconds();
        // Once the server has confirmed that the ban is over, the player can request the match again.
        if (seconds <= 0) return PopError();
        return SetError(
            LocText::Format("locid.captcha.slider.banned", {FormatUtil::FormatDuration(seconds)}));
    }
    if (stateType == State::None) return SetError(MatchFailure::NoConnection);
    if (stateType != State::Idle) return SetError(MatchFailure::InvalidAction);
    // The request is stored first, because ChangeState immediately enters the state that may read
    // it.
    sharedData.requestingMatch = request;
    ChangeState(MatchMode::Get(request.matchMode).requestState);
}

void MatchMakingListener::RequestWatchFriendPvP(const std::string& player) {
    const FriendStatesData* found = CurrentState().FindFriend(player);
    if (!found || found->serverIp.empty())
        return SetError(stateType == State::None ? MatchFailure::NoConnection : MatchFailure::InvalidAction);
    // Both values are copied before ChangeState leaves the state that supplied `found`.
    sharedData.connectionIp = found->serverIp;
    sharedData.watchedFriend = player;
    ChangeState(State::RequestingWatchFriendPvP);
}

void MatchMakingListener::OnAbortEnqueue() {
    const bool isAborted = CurrentState().Abort();
    if (isAborted) {
        // The flag is set only if the current state agreed to abort, and stays set until Idle is
        // left again.
        hasCancelledRequest = true;
    } else {
        Main::Log("OnAbortEnqueue when in {}", NameOf(stateType));
    }
}

bool MatchMakingListener::IsPlayerOnline(const std::string& player) const {
    const FriendStatesData* found = CurrentState().FindFriend(player);
    return found && found->isOnline;
}

std::optional<FriendStatesData> MatchMakingListener::GetFriendState(const std::string& player) const {
    const FriendStatesData* found = CurrentState().FindFriend(player);
    return found ? std::optional(*found) : std::nullopt;
}

bool MatchMakingListener::IsPlayerAvailable(const std::string& player) const {
    const FriendStatesData* found = CurrentState().FindFriend(player);
    // A player who isn't found counts as available while this client is idle, whereas the other
    // queries treat them as offline or not in battle.
    return found ? found->state == MMState::Idle : stateType == State::Idle;
}

bool MatchMakingListener::IsPlayerInPvPBattle(const std::string& player) const {
    const FriendStatesData* found = CurrentState().FindFriend(player);
    return found && found->state == MMState::InGamePvP;
}

void MatchMakingListener::CheckClientState(const std::string& player) {
    // Outside Idle the check is dropped, not postponed.
    if (stateType == State::Idle) sharedData.EnqueueAction(StoreActions::FriendStates(player));
}

void MatchMakingListener::ForceCheckFriendStates() {
    if (stateType == State::Idle) sharedData.EnqueueAction(StoreActions::FriendsStates());
}

void MatchMakingListener::SendNextAction() {
    auto& waiting = sharedData.pendingActions;
    if (waiting.empty()) return;
    // The action must be in activeActions before it's sent: PopActionResult searches only there,
    // and a delayed retry gives up if it's missing.
    sharedData.activeActions.push_back(waiting.front());
    waiting.pop_front();
    FetchAction(sharedData.activeActions.back());
}

void MatchMakingListener::FetchAction(const std::shared_ptr<PendingMatchAction>& pending) {
    using enum StoreActionType;
    constexpr StoreActionType slowTypes[] = {ColiseumQueue, QueuePvE, QueuePvP, GetTicketAssignment};
    const auto isOfType = [&](StoreActionType type) { return pending->action->Is(type); };
    const bool isSlow = std::ranges::any_of(slowTypes, isOfType);
    const double timeout = isSlow ? 61 : 15; // seconds
    // The lambda copies the shared pointer, so a dropped action outlives its request. Its late
    // answer still arrives here, but no state can find it.
    const auto onDone = [=, this] { OnActionCallback(pending); };
    ActionRequest::FetchAction(pending->action, Callback<>(this, onDone),
                               {.timeout = timeout, .lane = WebRequestQueue::Lane::Matchmaking});
}

/// Whether sending the request again may help.
static bool MayRetry(const ApiError& error) {
    // Among HTTP errors, 429 or 503 is retried, but 404 or 500 isn't. Status 0 is retried unless
    // the request timed out.
    constexpr int final[] = {400, 401, 404, 500};
    if (error.status == 0) return error.errorMessage != WebAnswer::timeoutError;
    return error.status >= 400 && std::ranges::find(final, error.status) == std::end(final);
}

void MatchMakingListener::OnActionCallback(const std::shared_ptr<PendingMatchAction>& pending) {
    // The first attempt isn't counted, so an action is sent up to four times.
    constexpr int maxRetry = 3;
    StoreAction& action = *pending->action;
    // "OK" isn't JSON, but is enough for states that need no content. PopActionResult turns it into an error
    // for the others.
    if (action.error && action.error->Is(ApiErrorKind::RequestNotJson) && action.error->status < 300)
        action.error.reset();
    if (action.error) {
        // This depends on errorCode, while MayRetry looks at status. It's emitted before the
        // decision to retry, so it can occur on each attempt.
        if (action.error->errorCode == 401) SignalHub::Emit(UnauthorizedErrorSignal{pending->action});
        Main::LogWarning("[{0}] retry: {1}. error: {2}", action.apiUrl.value_or(""), pending->retry,
                         action.error->errorMessage);
        // Until the last attempt, isDone stays false, so the waiting state sees neither an answer
        // nor an error.
        if (MayRetry(*action.error) && pending->retry < maxRetry) return RetryLater(pending);
    } else if (action.Is(StoreActionType::MyStates)) {
        const std::int64_t time = JsonUtil::GetLong(action.answer, "lastTimeOnline");
        if (time > 0) SignalHub::Emit(ServerTimeSignal{time});
    }
    // Failed actions are done, too. The state that takes the action tells them apart by its error.
    action.isDone = true;
}

void MatchMakingListener::RetryLater(const std::shared_ptr<PendingMatchAction>& pending) {
    constexpr int secondsPerTry = 4;
    // Counting first makes the delays 4, 8 and 12 seconds. Otherwise the first retry would follow
    // without a pause.
    pending->retry++;
    const auto retry = [=, this] {
        // The request may have been dropped meanwhile.
        const auto& active = sharedData.activeActions;
        if (std::ranges::find(active, pending) != active.end()) FetchAction(pending);
    };
    Later::Call(secondsPerTry * pending->retry, Callback<>(this, retry));
}

void MatchMakingListener::OnServerEvent(const ServerEvent& event) {
    if (event.name != "state" || !RemoteConfigRoot::Current().common.sseSyncState) return;
    // The event is treated as the answer to a MyStates request, and replaces all requests of that kind.
    const ActionPtr action = StoreActions::MyStates();
    const bool isReadable = action->TakeResponse(event.data);
    if (!isReadable || action->answer["state"].IsAbsent()) return;
    action->apiUrl = EnvironmentConfig::MatchMakerPrefix; // so that the battle server in the event is trusted
    // An older answer still on its way could otherwise be taken after the event and bring back an
    // outdated state. Unreadable events have returned above and leave those requests alone.
    sharedData.DropActions(StoreActionType::MyStates);
    // The event may have only the state, but not its details, such as the challenger. Then request them.
    const bool needsDetails = action->answer["state"].Text() != "idle";
    const bool hasDetails = !action->answer["data"].IsNone(); // neither absent nor null
    // An "idle" event is complete without data. Any other state without it costs one more request,
    // and the event itself is discarded.
    if (needsDetails && !hasDetails) return sharedData.EnqueueAction(StoreActions::MyStates());
    sharedData.activeActions.push_back(std::make_shared<PendingMatchAction>(action));
    // Nothing has to be fetched, so the event skips the queue and is marked done right here.
    OnActionCallback(sharedData.activeActions.back());
}
