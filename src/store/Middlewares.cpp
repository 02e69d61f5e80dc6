#include "store/Middlewares.h"

#include "engine/core/Later.h"
#include "store/ActionRequest.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActionType.h"
#include "store/slices/StoredSlices.h"

namespace Middlewares {

using RootState = DataStore::RootState;
using Next = DataStore::Next;

void StoreApi(const RootState&, const ActionPtr& action, const Next& next) {
    const auto finish = [action, next] {
        action->isDone = true;
        if (next) next(action);
    };
    if (action->apiUrl) return ActionRequest::FetchAction(action, finish);
    action->error.reset(); // may have been set by a caller that timed out
    finish();
}

void StorePersistence(const RootState& state, const ActionPtr& action, const Next& next) {
    const std::string name = action->Get<std::string>("stateName");
    if (const StateSliceReducer* reducer = DataStore::Instance()->FindReducer(name)) {
        if (action->Is(StoreActionType::RemoveData)) StoredSlices::Delete(name);
        if (action->Is(StoreActionType::PersistData)) {
            StoredSlices::Write(name, reducer->ToText(*state->GetState(name)));
        }
    }
    next(action);
}

void StoreNextAction(const RootState&, const ActionPtr& action, const Next& next) {
    // Removed from the action, so that dispatching it again doesn't repeat the follow-up.
    const ActionPtr followUp = std::exchange(action->next, nullptr);
    next(action);
    if (!followUp) return;
    // If another player has signed in since the action was dispatched, a follow-up request is dropped: it may
    // contain the previous player's id, and its answer would be stored for the new player.
    if (followUp->apiUrl && action->isOfEarlierPlayer) return;
    // Follow-ups without a request, such as saving a slice, don't wait in the queue behind requests, since
    // the player may quit before.
    const auto dispatch = followUp->apiUrl ? &GameServerAPI::Dispatch : &GameServerAPI::DispatchNoWait;
    // The action has to be reduced first. The store advances it by at least one step per frame, and two are
    // left: StoreListActions and the reducers.
    Later::Call(Frames(2), [followUp, dispatch] { dispatch(followUp, {}); });
}

void StoreListActions(const RootState&, const ActionPtr& action, const Next& next) {
    if (action->Is(StoreActionType::ListActions)) {
        for (const auto& [name, value] : action->parameters) {
            if (const auto child = value.Get<ActionPtr>()) GameServerAPI::Dispatch(child);
        }
    }
    next(action);
}

} // namespace Middlewares
