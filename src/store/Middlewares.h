#pragma once

#include "store/DataStore.h"

/// The steps that every action passes through in the store, in this order. Each one always calls `next`.
namespace Middlewares {

/// Sends the action's request, if it has one, and waits for the result.
void StoreApi(const DataStore::RootState& state, const ActionPtr& action, const DataStore::Next& next);

/// Saves a slice or deletes its saved copy, if that's what the action is for.
void StorePersistence(const DataStore::RootState& state, const ActionPtr& action,
                      const DataStore::Next& next);

/// Dispatches the action's `next` two frames later. By then, the action itself has been reduced.
void StoreNextAction(const DataStore::RootState& state, const ActionPtr& action, const DataStore::Next& next);

/// Dispatches the actions that a ListActions contains.
void StoreListActions(const DataStore::RootState& state, const ActionPtr& action,
                      const DataStore::Next& next);

} // namespace Middlewares
