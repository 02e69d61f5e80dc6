#include "store/GameServerAPI.h"

#include "engine/core/Clock.h"
#include "store/Middlewares.h"
#include "store/actions/StoreActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "store/slices/Reducers.h"
#include "store/slices/StoredSlices.h"

void GameServerAPI::InitManager() {
    using namespace Middlewares;
    DataStore::Instance()->Initialize({StoreApi, StorePersistence, StoreNextAction, StoreListActions},
                                      MakeReducers());
    const DataStore::RootState empty = Store();
    for (const auto& [name, slice] : empty->GetSlices()) RestoreState(name);
    Dispatch(StoreActions::APIInitialized(), ActionCallback(this, [this] { isInitialized = true; }));
}

DataStore::RootState GameServerAPI::Store() {
    if (!DataStore::Store()) TouchInstance();
    return DataStore::Store();
}

void GameServerAPI::RestoreState(const std::string& name) {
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

/// Waits until something has come of the action, or its time is up.
static Task<ActionPtr> Await(ActionPtr action, std::function<bool()> isOver, double timeoutSec) {
    const double start = Clock::RealTime();
    while (!isOver()) {
        const bool isLate = timeoutSec >= 0 && Clock::RealTime() - start >= timeoutSec;
        if (isLate && !action->isDone) {
            action->error = ApiError::Create(ApiErrorKind::RequestTimeout, "Request timeout");
            break;
        }
        co_await NextFrame();
    }
    co_return action;
}

Task<ActionPtr> GameServerAPI::DispatchAsync(ActionPtr action, double timeoutSec) {
    Dispatch(action);
    return Await(
        action, [action] { return action->isDone; }, timeoutSec);
}

Task<ActionPtr> GameServerAPI::DispatchReducedAsync(ActionPtr action, double timeoutSec) {
    const auto isReduced = std::make_shared<bool>(false);
    Dispatch(action, [isReduced](const ActionPtr&) { *isReduced = true; });
    return Await(
        action, [isReduced] { return *isReduced; }, timeoutSec);
}

Task<ActionPtr> GameServerAPI::DispatchCustomAsync(ActionPtr action, double timeoutSec) {
    action->ForgetOutcome();
    Middlewares::StoreApi(nullptr, action, nullptr);
    return Await(
        action, [action] { return action->isDone; }, timeoutSec);
}

void GameServerAPI::DispatchList(Callback<bool> callback, const std::vector<ActionPtr>& actions) {
    if (actions.empty()) return callback(true);
    struct Count {
        std::size_t left;
        bool success = true;
    };
    const auto count = std::make_shared<Count>(Count{actions.size()});
    const ActionCallback onReduced = [count, callback](const ActionPtr& action) {
        count->success &= !action->error;
        if (--count->left == 0) callback(count->success);
    };
    for (const ActionPtr& action : actions) Dispatch(action, onReduced);
}

Task<bool> GameServerAPI::DispatchListAsync(std::vector<ActionPtr> actions) {
    TaskSource<bool> source;
    DispatchList([source](bool success) { source.Finish(success); }, actions);
    return source.GetTask();
}
