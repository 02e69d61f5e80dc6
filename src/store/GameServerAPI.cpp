/*
 * Sets up the store with its middlewares and reducers, restores the saved slices, and then passes
 * actions on to DataStore. The task versions dispatch an action and check once per frame in
 * WaitUntil whether it is finished. DispatchCustomAsync bypasses the store and calls the StoreApi
 * middleware directly.
 */
#include "store/GameServerAPI.h"

#include "engine/core/Clock.h"
#include "store/Middlewares.h"
#include "store/actions/StoreActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "store/slices/Reducers.h"
#include "store/slices/StoredSlices.h"

void GameServerAPI::InitManager() {
    using namespace Middlewares;
    // The order matters: StoreNextAction delays its follow-up by two frames because just
    // StoreListActions and the reducers come after it. Another middleware behind it would need a
    // longer delay.
    DataStore::Instance()->Initialize({StoreApi, StorePersistence, StoreNextAction, StoreListActions},
                                      MakeReducers());
    // Holding this pointer keeps the slices alive during the loop, although the restoring actions
    // replace the root state.
    const DataStore::RootState empty = Store();
    for (const auto& [name, slice] : empty->GetSlices()) RestoreState(name);
    Dispatch(StoreActions::APIInitialized(), ActionCallback(this, [this] { isInitialized = true; }));
}

DataStore::RootState GameServerAPI::Store() {
    if (!DataStore::Store()) TouchInstance();
    return DataStore::Store();
}

void GameServerAPI::RestoreState(const std::string& name) {
    // A slice without a saved text gets no action and keeps its current value.
    if (auto text = StoredSlices::Read(name)) Dispatch(StoreActions::RestoreData(name, std::move(*text)));
}

void GameServerAPI::EnqueueTransparentAction(ActionPtr action, TransparentActionPriority priority) {
    Instance()->transparentActionQueue.Enqueue(std::move(action), priority);
}

void GameServerAPI::ClearTransparentActions() {
    Instance()->transparentActionQueue.Clear();
}

void GameServerAPI::Dispatch(const ActionPtr& action, ActionCallback callback) {
    TouchInstance();
    if (RemoteConfigRoot::Current().common.dispatchNoWait) {
        DataStore::Instance()->DispatchNoWait(action, std::move(callback));
    } else {
        DataStore::Instance()->Dispatch(action, std::move(callback));
    }
}

void GameServerAPI::DispatchNoWait(const ActionPtr& action, ActionCallback callback) {
    TouchInstance();
    DataStore::Instance()->DispatchNoWait(action, std::move(callback));
}

/// Waits until `isFinished` returns true. After `timeoutSec`, sets a timeout error instead.
static Task<ActionPtr> WaitUntil(std::function<bool()> isFinished, ActionPtr action, double timeoutSec) {
    const double start = Clock::RealTime();
    while (!isFinished()) {
        const bool hasTimedOut = timeoutSec >= 0 && Clock::RealTime() - start >= timeoutSec;
        // An action that has its answer but isn't reduced yet gets no timeout error. With a limit
        // of 15 seconds, an answer after 14 and reducing after 16 still count as success in
        // DispatchReducedAsync.
        if (hasTimedOut && !action->isDone) {
            action->error = ApiError::Create(ApiErrorKind::RequestTimeout, "Request timeout");
            break;
        }
        co_await NextFrame();
    }
    co_return action;
}

Task<ActionPtr> GameServerAPI::DispatchAsync(ActionPtr action, double timeoutSec) {
    Dispatch(action);
    const auto isDone = [action] { return action->isDone; };
    return WaitUntil(isDone, action, timeoutSec);
}

Task<ActionPtr> GameServerAPI::DispatchReducedAsync(ActionPtr action, double timeoutSec) {
    // Shared with the callback, which may run after the task has timed out and ended.
    const auto isReduced = std::make_shared<bool>(false);
    Dispatch(action, [isReduced](const ActionPtr&) { *isReduced = true; });
    const auto isFinished = [isReduced] { return *isReduced; };
    return WaitUntil(isFinished, action, timeoutSec);
}

Task<ActionPtr> GameServerAPI::DispatchCustomAsync(ActionPtr action, double timeoutSec) {
    // If the action was sent before, an isDone left over from then would end the wait at once.
    action->ClearOutcome();
    // StoreApi doesn't use the state, and without a `next` it just marks the action as done.
    Middlewares::StoreApi(nullptr, action, nullptr);
    const auto isDone = [action] { return action->isDone; };
    return WaitUntil(isDone, action, timeoutSec);
}

void GameServerAPI::DispatchList(Callback<bool> callback, const std::vector<ActionPtr>& actions) {
    if (actions.empty()) return callback(true); // nothing has failed
    struct Progress {
        std::size_t pending;
        bool hasSucceeded = true;
    };
    // Starts at the full count, because an action without a request may be reduced inside
    // Dispatch. Counting up in the loop could call back too early.
    const auto progress = std::make_shared<Progress>(Progress{.pending = actions.size()});
    const ActionCallback onReduced = [progress, callback](const ActionPtr& action) {
        // A failure doesn't stop the others. If the second of three actions fails, the callback
        // still runs once, after the last, with false.
        if (action->error) progress->hasSucceeded = false;
        --progress->pending;
        if (progress->pending == 0) callback(progress->hasSucceeded);
    };
    for (const ActionPtr& action : actions) Dispatch(action, onReduced);
}

Task<bool> GameServerAPI::DispatchListAsync(std::vector<ActionPtr> actions) {
    TaskSource<bool> source;
    DispatchList([source](bool success) { source.Finish(success); }, actions);
    return source.GetTask();
}
