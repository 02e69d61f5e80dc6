#include "store/DataStore.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "engine/platform/Files.h"

#include <algorithm>

void DataStore::Initialize(std::vector<Middleware> inOrder, Reducers ofSlices) {
    middlewares = std::move(inOrder);
    reducers = std::move(ofSlices);
    const auto first = std::make_shared<StoreState>();
    for (const auto& reducer : reducers) first->SetState(reducer->name, reducer->defaultValues);
    states = first;
}

void DataStore::OnDestroyed() {
    states.reset();
}

void DataStore::Dispatch(const ActionPtr& action, ActionCallback callback) {
    if (action) queue.push_back(Begin(action, std::move(callback)));
}

void DataStore::DispatchNoWait(const ActionPtr& action, ActionCallback callback) {
    if (!action) return;
    const WorkPtr work = Begin(action, std::move(callback));
    AdvanceToWait(work);
    if (!work->isReduced) StartRoutine(GoOn(work));
}

DataStore::WorkPtr DataStore::Begin(const ActionPtr& action, ActionCallback callback) const {
    action->ForgetOutcome();
    return std::make_shared<Work>(Work{action, std::move(callback), player});
}

Routine DataStore::GoOn(WorkPtr work) {
    while (!work->isReduced) {
        co_await NextFrame();
        AdvanceToWait(work);
    }
}

void DataStore::OnFrame() {
    if (current) Advance(current);
    if (current && current->isReduced) current.reset();
    if (!current && !queue.empty()) {
        current = std::move(queue.front());
        queue.pop_front();
    } else {
        std::exchange(eventAllWorkDone, {})();
    }
}

void DataStore::AdvanceToWait(const WorkPtr& work) {
    // Within a pass of the reducers another one would lose what they have done so far.
    while (!work->isReduced && !work->isWorking && !isReducing) Advance(work);
}

void DataStore::Advance(const WorkPtr& work) {
    if (work->isWorking) return;
    if (work->middleware == 0) work->player = player;
    work->action->isOfEarlierPlayer = work->player != player;
    if (work->middleware < middlewares.size()) return CallMiddleware(work);

    const RootState before = states;
    Reduce(*work->action);
    if (work->action->playerChanged) {
        ++player;
        SignalHub::Emit(PlayerChangedSignal{});
    }
    work->isReduced = true;
    try {
        work->callback(work->action);
    } catch (...) {
        Log::Exception("The callback of an action failed");
    }
    TellChanges(before);
}

void DataStore::TellChanges(const RootState& before) {
    // Callbacks and listeners may have gone further already; nobody is told of a state that is past.
    for (const auto& [name, old] : before->GetSlices()) {
        const Slice now = states->GetState(name);
        if (now != old) eventStateChange(old, now);
    }
    eventDataStoreChange(before, states);
}

void DataStore::CallMiddleware(const WorkPtr& work) {
    const std::size_t index = work->middleware;
    const auto next = [work, index](const ActionPtr& action) {
        if (work->middleware != index) return;
        work->action = action;
        work->isWorking = false;
        ++work->middleware;
    };
    work->isWorking = true;
    try {
        middlewares[index](states, work->action, next);
    } catch (...) {
        Log::Exception("A middleware failed");
        next(work->action);
    }
}

void DataStore::Reduce(StoreAction& action) {
    const RootState before = states;
    const auto now = std::make_shared<StoreState>(*before);
    states = now; // so that reducers see what those before them have done
    isReducing = true;
    for (const auto& reducer : reducers) {
        try {
            now->SetState(reducer->name, reducer->Reduce(before->GetState(reducer->name), action));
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
/// The same without what would let a reader act as the player.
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
        const Json slice = Json::Parse(reducer->ToText(*states->GetState(reducer->name)));
        Files::Write("store/" + reducer->name, HideSecrets(slice).ToIndentedText());
    }
}
#endif
