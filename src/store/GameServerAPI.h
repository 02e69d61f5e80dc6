#pragma once

#include "engine/core/Task.h"
#include "store/DataStore.h"
#include "store/TransparentActionQueue.h"

#include <string>
#include <vector>

/// The interface of the store: dispatches actions, returns the state and reports its changes.
///
///     GameServerAPI::Dispatch(StoreActions::GetPlayerStats(), ActionCallback(this, &HomeView::OnStats));
///     const std::string id = GameServerAPI::Store()->GetLoginData()->userId;
///
/// The first access creates the store and restores its slices, so set EnvironmentConfig::Profile before.
class GameServerAPI : public SingletonComponent<GameServerAPI> {
public:
    /// The current state, with all slices.
    static DataStore::RootState Store();

    /// Dispatches the action: at once, alongside others, or through the queue if the remote
    /// configuration says so. The callback is called once the slices are updated. The action's `error`
    /// says whether it failed.
    static void Dispatch(const ActionPtr& action, ActionCallback callback = {});
    /// Dispatches the action at once, whatever the remote configuration says.
    static void DispatchNoWait(const ActionPtr& action, ActionCallback callback = {});

    // These tasks return the action with its answer or error. After `timeoutSec` seconds, they end with the
    // error RequestTimeout, but the request continues and its answer still updates the slices. A negative
    // value means no timeout.
    /// Ends when the answer has arrived. The slices may be updated some frames later.
    static Task<ActionPtr> DispatchAsync(ActionPtr action, double timeoutSec = 15);
    /// Ends when the slices are updated, too.
    static Task<ActionPtr> DispatchReducedAsync(ActionPtr action, double timeoutSec = 15);
    /// Only sends the request: no slice changes, and `next` isn't dispatched.
    static Task<ActionPtr> DispatchCustomAsync(ActionPtr action, double timeoutSec = 15);

    /// Calls back when all actions are reduced, with true if none has failed.
    static void DispatchList(Callback<bool> callback, const std::vector<ActionPtr>& actions);
    static Task<bool> DispatchListAsync(std::vector<ActionPtr> actions);

    /// Calls the member function after every action: void OnStoreChange(const DataStore::RootState& old,
    /// const DataStore::RootState& now).
    template <class Owner, class F>
    static void RegisterDataStoreChangeEvent(Owner* owner, F operation) {
        DataStore::eventDataStoreChange.Set(owner, operation);
    }
    template <class Owner, class F>
    static void UnregisterDataStoreChangeEvent(Owner* owner, F operation) {
        DataStore::eventDataStoreChange.Remove(owner, operation);
    }

    /// Calls the member function whenever the slice has changed:
    ///
    ///     GameServerAPI::RegisterStateChangeEvent<PlayerStatData>(this, &HomeView::OnStats);
    ///     void OnStats(const std::shared_ptr<const PlayerStatData>& old,
    ///                  const std::shared_ptr<const PlayerStatData>& now);
    template <class Data, class Owner, class F>
    static void RegisterStateChangeEvent(Owner* owner, F operation) {
        static const Callback<const Slice&, const Slice&> forward(&OnStateChange<Data>);
        DataStore::eventStateChange.Set(forward);
        stateChangeListeners<Data>.Set(owner, operation);
    }
    template <class Data, class Owner, class F>
    static void UnregisterStateChangeEvent(Owner* owner, F operation) {
        stateChangeListeners<Data>.Remove(owner, operation);
    }

    /// For actions that the player doesn't wait for. They are dispatched one after the other, the
    /// most urgent first.
    static void EnqueueTransparentAction(ActionPtr action, TransparentActionPriority priority);
    /// Removes the actions that haven't been dispatched yet.
    static void ClearTransparentActions();

    /// Loads a slice again from its saved form.
    static void RestoreState(const std::string& name);

    /// Whether all saved slices are restored.
    bool IsInitialized() const { return isInitialized; }

protected:
    void InitManager() override;

private:
    template <class Data>
    using DataPtr = std::shared_ptr<const Data>;
    template <class Data>
    static inline Event<const DataPtr<Data>&, const DataPtr<Data>&> stateChangeListeners;

    template <class Data>
    static void OnStateChange(const Slice& old, const Slice& now) {
        // Exact type only: a derived class belongs to another slice.
        if (typeid(*now) != typeid(Data)) return;
        stateChangeListeners<Data>(std::static_pointer_cast<const Data>(old),
                                   std::static_pointer_cast<const Data>(now));
    }

    bool isInitialized = false;
    TransparentActionQueue transparentActionQueue;
};
