#pragma once

#include "store/DataStore.h"

/// What every action passes on its way through the store, in this order. Each calls `next` whatever happens.
namespace Middlewares {

/// Sends the request, if there is one, and waits for its end.
void StoreApi(const DataStore::RootState& state, const ActionPtr& action, const DataStore::Next& next);

/// Stores a slice, or deletes its stored copy.
void StorePersistence(const DataStore::RootState& state, const ActionPtr& action,
                      const DataStore::Next& next);

/// Dispatches the follow-up two frames later, when the action has been reduced.
void StoreNextAction(const DataStore::RootState& state, const ActionPtr& action, const DataStore::Next& next);

/// Dispatches the actions that a list carries.
void StoreListActions(const DataStore::RootState& state, const ActionPtr& action,
                      const DataStore::Next& next);

} // namespace Middlewares
