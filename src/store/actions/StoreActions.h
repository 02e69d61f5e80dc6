#pragma once

#include "store/StoreAction.h"

#include <string>
#include <vector>

/// Creates the actions that GameServerAPI dispatches. This header has the local ones and FetchUrl. The
/// requests to servers are in the other headers of this folder, by topic, and are built with ServerAction.
/// The functions use the store's state at the time of the call.
namespace StoreActions {

/// Saves a slice, so that it is restored after a restart.
ActionPtr PersistData(const std::string& stateName);
template <class Reducer>
ActionPtr Persist() {
    return PersistData(Reducer::Name());
}
/// Resets a slice to its default value and deletes its saved copy.
ActionPtr RemoveData(const std::string& stateName);
ActionPtr RestoreData(const std::string& stateName, std::string savedText);

/// Creates an action that dispatches all of these in order.
ActionPtr ListActions(const std::vector<ActionPtr>& actions);
ActionPtr APIInitialized();

/// Stores the hub's token and removes the account token.
ActionPtr OverrideZemboToken(const std::string& identityAddress, const std::string& newZemboToken);
/// Removes a token from the login slice: "gameToken", "accountToken" or "zemboToken".
ActionPtr CleanupToken(const std::string& tokenName);

/// Marks the guild's creatures as outdated, so that they are loaded again.
ActionPtr Guild_MarkVexosDirty();
/// Marks the data of tournaments, towers and the leaderboard as outdated, since battles may have changed it.
ActionPtr BattlesOver();

/// Loads any address, without a token. No reducer reads the answer.
ActionPtr FetchUrl(const std::string& url);

} // namespace StoreActions
