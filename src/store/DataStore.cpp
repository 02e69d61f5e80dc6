#include "store/DataStore.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "engine/platform/Files.h"

#include <algorithm>

void DataStore::Initialize(std::vector<Middleware> newMiddlewares, Reducers newReducers) {
    middlewares = std::move(newMiddlewares);
    reducers = std::move(newReducers);
    const auto defaults = std::make_shared<StoreState>();
    for (const auto& reducer : reducers) defaults->SetState(reducer->name, reducer->defaultValues);
    rootState = defaults;
}

void DataStore::OnDestroyed() {
    rootState.reset();
}

void DataStore::Dispatch(const ActionPtr& action, ActionCallback callback) {
    if (action) queue.push_back(CreateWork(action, std::move(callback)));
}

void DataStore::DispatchNoWait(const ActionPtr& action, ActionCallback callback) {
    if (!action) return;
    const WorkPtr work = CreateWork(action, std::move(callback));
    AdvanceUntilWaiting(work);
    if (!work->isReduced) StartRoutine(AdvanceEachFrame(work));
}

DataStore::WorkPtr DataStore::CreateWork(const ActionPtr& action, ActionCallback callback) const {
    action->ClearOutcome();
    return std::make_shared<Work>(
        Work{.action = action, .callback = std::move(callback), .playerNumber = playerNumber});
}

Routine DataStore::AdvanceEachFrame(WorkPtr work) {
    while (!work->isReduced) {
        co_await NextFrame();
        AdvanceUntilWaiting(work);
    }
}

void DataStore::OnFrame() {
    if (current) Advance(current);
    if (current && current->isReduced) current.reset();
    if (!current && !queue.empty()) {
        current = std::move(queue.front());
        queue.pop_front();
    } else {
        // Despite its name, the event only means that no action was taken from the queue in this frame.
        // `current` may still be waiting for its answer.
        const Event<> listeners = std::exchange(eventAllWorkDone, {});
        listeners();
    }
}

void DataStore::AdvanceUntilWaiting(const WorkPtr& work) {
    // Reducing an action while another one is being reduced would lose changes, so this one has to wait.
    while (!work->isReduced && !work->isInMiddleware && !isReducing) Advance(work);
}

void DataStore::Advance(const WorkPtr& work) {
    if (work->isInMiddleware) return;
    // The request gets the tokens of the current player, who may have signed in while it was in the queue.
    if (work->middlewareIndex == 0) work->playerNumber = playerNumber;
    work->action->isOfEarlierPlayer = work->playerNumber != playerNumber;
    if (work->middlewareIndex < middlewares.size()) {
        CallMiddleware(work);
    } else {
        Finish(work);
    }
}

void DataStore::Finish(const WorkPtr& work) {
    const RootState before = rootState;
    Reduce(*work->action);
    if (work->action->playerChanged) {
        ++playerNumber;
        SignalHub::Emit(PlayerChangedSignal{});
    }
    work->isReduced = true;
    try {
        work->callback(work->action);
    } catch (...) {
        Log::Exception("An action's callback failed");
    }
    NotifyChanges(before);
}

void DataStore::NotifyChanges(const RootState& before) {
    // Reads the current state, not the one that this action produced: the callback may have dispatched
    // further actions, and listeners must never get an outdated state.
    for (const auto& [name, old] : before->GetSlices()) {
        const Slice now = rootState->GetState(name);
        if (now != old) eventStateChange(old, now);
    }
    eventDataStoreChange(before, rootState);
}

void DataStore::CallMiddleware(const WorkPtr& work) {
    const std::size_t index = work->middlewareIndex;
    const auto handOn = [work, index](const ActionPtr& action) {
        const bool isHandedOn = work->middlewareIndex != index;
        if (isHandedOn) return;
        work->action = action;
        work->isInMiddleware = false;
        ++work->middlewareIndex;
    };
    work->isInMiddleware = true;
    try {
        middlewares[index](rootState, work->action, handOn);
    } catch (...) {
        Log::Exception("A middleware failed");
        handOn(work->action);
    }
}

void DataStore::Reduce(StoreAction& action) {
    const RootState before = rootState;
    const auto next = std::make_shared<StoreState>(*before);
    rootState = next; // so that each reducer sees the new slices of those before it
    isReducing = true;
    for (const auto& reducer : reducers) {
        try {
            next->SetState(reducer->name, reducer->Reduce(before->GetState(reducer->name), action));
        } catch (...) {
            Log::Exception("The reducer of " + reducer->name + " failed");
        }
    }
    isReducing = false;
}

const StateSliceReducer* DataStore::FindReducer(const std::string& name) const {
    const auto found = std::ranges::find(reducers, name, [](const auto& reducer) { return reducer->name; });
    return found == reducers.end() ? nullptr : found->get();
}

#ifndef NDEBUG
/// Replaces tokens, keys and other secrets with "hidden".
static Json HideSecrets(const Json& json) {
    if (json.IsList()) {
        Json list = Json::List();
        for (const Json& item : json.Items()) list.Add(HideSecrets(item));
        return list;
    }
    if (!json.IsObject()) return json;
    Json object = Json::Object();
    for (const auto& [key, member] : json.Members()) {
        const std::string name = Letters::Lower(key);
        const bool isSecret = name.ends_with("token") || name.ends_with("signature") ||
                              name.ends_with("key") || name.ends_with("password");
        object.Set(key, isSecret ? "hidden" : HideSecrets(member));
    }
    return object;
}

void DataStore::LogStore() const {
    for (const auto& reducer : reducers) {
        const Json slice = Json::Parse(reducer->ToText(*rootState->GetState(reducer->name)));
        Files::Write("store/" + reducer->name, HideSecrets(slice).ToIndentedText());
    }
}
#endif
