#pragma once

#include "app/kit/SingletonComponent.h"
#include "store/StateSliceReducer.h"
#include "store/StoreAction.h"
#include "store/StoreState.h"

#include <deque>
#include <functional>
#include <memory>
#include <vector>

/// The one road of every request and every change of stored state: through the middlewares in order, then
/// through all reducers, which build the next root state. GameServerAPI sets it up and is the only one to
/// dispatch into it.
///
/// What came of an action is told in this order: the reducers, its callback, eventStateChange,
/// eventDataStoreChange.
class DataStore : public SingletonComponent<DataStore> {
public:
    using RootState = std::shared_ptr<const StoreState>;
    using Reducers = std::vector<std::unique_ptr<StateSliceReducer>>;
    using Next = std::function<void(const ActionPtr&)>;
    /// Does its work, now or later, and then calls `next` once, with this action or another in its place.
    using Middleware = std::function<void(const RootState&, const ActionPtr&, const Next&)>;

    /// Every slice gets its default value.
    void Initialize(std::vector<Middleware> middlewares, Reducers reducers);

    /// Queues the action. One step of one action is taken each frame.
    void Dispatch(const ActionPtr& action, ActionCallback callback = {});
    /// Runs the action beside the queue. One that waits for nothing is reduced when this returns, unless a
    /// reducer dispatched it: then it goes on in the next frame.
    void DispatchNoWait(const ActionPtr& action, ActionCallback callback = {});

    /// The root state as it is now; none before Initialize. One that was read stays as it was.
    static const RootState& Store() { return rootState; }
    /// None when no slice has that name.
    const StateSliceReducer* FindReducer(const std::string& name) const;

#ifndef NDEBUG
    /// Writes each slice to a file in the folder "store", for developers to look at. Tokens are left out.
    void LogStore() const;
#endif

    /// The old and the new root state, after every action.
    static inline Event<const RootState&, const RootState&> eventDataStoreChange;
    /// The old and the new value of each slice that an action has changed.
    static inline Event<const Slice&, const Slice&> eventStateChange;
    /// Once after the next step that takes nothing from the queue; the listeners are then gone.
    static inline Event<> eventAllWorkDone;

protected:
    void OnFrame() override;
    void OnDestroyed() override;

private:
    /// An action on its way.
    struct Work {
        ActionPtr action;
        ActionCallback callback;
        int playerNumber;                ///< Whose tokens it carries.
        std::size_t middlewareIndex = 0; ///< The next one, or the one that has the action.
        bool isInMiddleware = false;     ///< A middleware has it.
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
    /// Grows whenever another player signs in.
    int playerNumber = 0;
};
