#pragma once

#include "app/kit/SingletonComponent.h"
#include "store/StateSliceReducer.h"
#include "store/StoreAction.h"
#include "store/StoreState.h"

#include <deque>
#include <functional>
#include <memory>
#include <vector>

/// The store. Every request and every change of the state passes through here: first through the middlewares
/// in order, then through all reducers, which build the next root state. Only GameServerAPI sets it up and
/// dispatches actions to it.
///
/// After the reducers, the action's callback runs, then eventStateChange, then eventDataStoreChange.
class DataStore : public SingletonComponent<DataStore> {
public:
    using RootState = std::shared_ptr<const StoreState>;
    using Reducers = std::vector<std::unique_ptr<StateSliceReducer>>;
    using Next = std::function<void(const ActionPtr&)>;
    /// Does its work, now or later, and then calls `next` once, with the same action or a replacement.
    using Middleware = std::function<void(const RootState&, const ActionPtr&, const Next&)>;

    /// Gives every slice its default value.
    void Initialize(std::vector<Middleware> middlewares, Reducers reducers);

    /// Queues the action. Each frame advances one action by one step.
    void Dispatch(const ActionPtr& action, ActionCallback callback = {});
    /// Runs the action alongside the queue. If it sends no request, it is already reduced when this returns.
    /// Actions that are dispatched by a reducer wait for the next frame, though.
    void DispatchNoWait(const ActionPtr& action, ActionCallback callback = {});

    /// The current root state; null before Initialize. Copy the pointer to keep a snapshot.
    static const RootState& Store() { return rootState; }
    /// Null if there's no slice with this name.
    const StateSliceReducer* FindReducer(const std::string& name) const;

#ifndef NDEBUG
    /// Writes each slice to a file in the folder "store", for debugging. Secrets are replaced.
    void LogStore() const;
#endif

    /// Raised after every action, with the old and the new root state.
    static inline Event<const RootState&, const RootState&> eventDataStoreChange;
    /// Raised for each slice that an action has changed, with its old and new value.
    static inline Event<const Slice&, const Slice&> eventStateChange;
    /// Raised in the next frame in which no action is taken from the queue. Its listeners are then removed.
    static inline Event<> eventAllWorkDone;

protected:
    void OnFrame() override;
    void OnDestroyed() override;

private:
    /// An action that is being processed
    struct Work {
        ActionPtr action;
        ActionCallback callback;
        int playerNumber;                ///< The player whose tokens it carries
        std::size_t middlewareIndex = 0; ///< The next middleware, or the one that is working
        bool isInMiddleware = false;     ///< Whether a middleware is working on the action
        bool isReduced = false;
    };
    using WorkPtr = std::shared_ptr<Work>;

    WorkPtr CreateWork(const ActionPtr& action, ActionCallback callback) const;
    void Advance(const WorkPtr& work);
    void AdvanceUntilWaiting(const WorkPtr& work);
    Routine AdvanceEachFrame(WorkPtr work);
    void CallMiddleware(const WorkPtr& work);
    void Finish(const WorkPtr& work);
    void Reduce(StoreAction& action);
    static void NotifyChanges(const RootState& before);

    static inline RootState rootState;

    std::vector<Middleware> middlewares;
    Reducers reducers;
    std::deque<WorkPtr> queue;
    WorkPtr current;
    bool isReducing = false;
    /// Increases whenever another player signs in.
    int playerNumber = 0;
};
