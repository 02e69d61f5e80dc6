#pragma once

#include "engine/core/Task.h"
#include "store/DataStore.h"
#include "store/TransparentActionQueue.h"

#include <string>
#include <vector>

/// The front of the store: everybody dispatches actions here, reads the state, and hears of its changes.
///
///     GameServerAPI::Dispatch(StoreActions::GetPlayerStats(), ActionCallback(this, &HomeView::OnStats));
///     const std::string id = GameServerAPI::Store()->GetLoginData()->userId;
///
/// The first access builds the store and restores its slices, so EnvironmentConfig::Profile is set before.
class GameServerAPI : public SingletonComponent<GameServerAPI> {
public:
    /// The slices as they are now.
    static DataStore::RootState Store();

    /// Sends the action on its way: at once and beside others, or through the queue when the remote
    /// configuration says so. The callback is told when it has been reduced; the action's `error` says
    /// whether it failed.
    static void Dispatch(const ActionPtr& action, ActionCallback callback = {});
    /// At once, whatever the configuration says.
    static void DispatchNoWait(const ActionPtr& action, ActionCallback callback = {});

    // These end with the action: with its answer or an error, and with the error RequestTimeout after so many
    // seconds (a negative number waits for ever). The request still goes on then, and its answer reaches the
    // slices.
    /// Ends with the answer. The slices may follow some frames later.
    static Task<ActionPtr> DispatchAsync(ActionPtr action, double timeoutSec = 15);
    /// Ends when the slices have the answer too.
    static Task<ActionPtr> DispatchReducedAsync(ActionPtr action, double timeoutSec = 15);
    /// Only asks the server: no slice changes, and `next` isn't dispatched.
    static Task<ActionPtr> DispatchCustomAsync(ActionPtr action, double timeoutSec = 15);

    /// Tells once all have been reduced whether none has failed.
    static void DispatchList(Callback<bool> callback, const std::vector<ActionPtr>& actions);
    static Task<bool> DispatchListAsync(std::vector<ActionPtr> actions);

    /// Tells the old and the new state after every action: void OnStoreChange(const DataStore::RootState&
    /// old, const DataStore::RootState& now).
    template <class Owner, class F>
    static void RegisterDataStoreChangeEvent(Owner* owner, F operation) {
        DataStore::eventDataStoreChange.Set(owner, operation);
    }
    template <class Owner, class F>
    static void UnregisterDataStoreChangeEvent(Owner* owner, F operation) {
        DataStore::eventDataStoreChange.Remove(owner, operation);
    }

    /// Tells the old and the new value of one slice whenever it has changed:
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

    /// For what the player doesn't wait for: such actions are dispatched one after another, the most urgent
    /// first.
    static void EnqueueTransparentAction(ActionPtr action, TransparentActionPriority priority);
    /// Forgets those whose turn hasn't come.
    static void ClearTransparentActions();

    /// Reads a slice again as it was stored.
    static void RestoreState(const std::string& name);

    /// All stored slices are there.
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
        // Not what derives from it: that is another slice.
        if (typeid(*now) != typeid(Data)) return;
        stateChangeListeners<Data>(std::static_pointer_cast<const Data>(old),
                                   std::static_pointer_cast<const Data>(now));
    }

    bool isInitialized = false;
    TransparentActionQueue transparentActionQueue;
};
