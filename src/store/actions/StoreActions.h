#pragma once

#include "store/StoreAction.h"

#include <string>
#include <vector>

/// Makes the actions that GameServerAPI dispatches, one operation each. Those here send nothing (but for
/// FetchUrl); those of the servers stand beside this file by topic, and are made of ServerAction. They read
/// the state as it is when they are called.
namespace StoreActions {

/// Writes a slice to where it is found after a restart.
ActionPtr PersistData(const std::string& stateName);
template <class Reducer>
ActionPtr Persist() {
    return PersistData(Reducer::Name());
}
/// Empties a slice and forgets what was stored of it.
ActionPtr RemoveData(const std::string& stateName);
ActionPtr RestoreData(const std::string& stateName, std::string savedText);

/// Dispatches several actions in order.
ActionPtr ListActions(const std::vector<ActionPtr>& actions);
ActionPtr APIInitialized();

/// Keeps the hub's token; the account token goes.
ActionPtr OverrideZemboToken(const std::string& identityAddress, const std::string& newZemboToken);
/// Forgets one token of the login slice: "gameToken", "accountToken" or "zemboToken".
ActionPtr CleanupToken(const std::string& tokenName);

/// The guild's creatures have to be fetched anew.
ActionPtr Guild_MarkVexosDirty();
/// Battles may have been fought since the modes were read: what they said counts as outdated.
ActionPtr BattlesOver();

/// Gets any address, without a token and without a slice that takes the answer.
ActionPtr FetchUrl(const std::string& url);

} // namespace StoreActions
