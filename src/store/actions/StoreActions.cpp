/*
 * Makes the actions that the store handles itself, without a request: saving and restoring state,
 * bundling actions, changing tokens and signalling events. FetchUrl is the exception and does send
 * one.
 */
#include "store/actions/StoreActions.h"

#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/slices/LoginStateReducer.h"

namespace StoreActions {

// Sets only the type and parameters. A follow-up must be assigned to `next` by hand, as there's no
// builder here.
static ActionPtr Local(StoreActionType type, StoreAction::Parameters parameters = {}) {
    return std::make_shared<StoreAction>(type, std::move(parameters));
}

ActionPtr PersistData(const std::string& stateName) {
    return Local(StoreActionType::PersistData, {{"stateName", stateName}});
}

ActionPtr RemoveData(const std::string& stateName) {
    return Local(StoreActionType::RemoveData, {{"stateName", stateName}});
}

ActionPtr RestoreData(const std::string& stateName, std::string savedText) {
    // The state's name is itself the key, with the saved text as its value. PersistData and
    // RemoveData pass the name under "stateName" instead.
    return Local(StoreActionType::RestoreData, {{stateName, std::move(savedText)}});
}

ActionPtr ListActions(const std::vector<ActionPtr>& actions) {
    ActionPtr list = Local(StoreActionType::ListActions);
    for (std::size_t i = 0; i < actions.size(); ++i) {
        // Keys count from child_0. Readers must go by the number, since as text child_10 sorts
        // before child_2.
        list->parameters["child_" + std::to_string(i)] = actions[i];
    }
    return list;
}

ActionPtr APIInitialized() {
    return Local(StoreActionType::APIInitialized);
}

ActionPtr OverrideZemboToken(const std::string& identityAddress, const std::string& newZemboToken) {
    ActionPtr action = Local(StoreActionType::OverrideZemboToken,
                             {{"identityAddress", identityAddress}, {"newZemboToken", newZemboToken}});
    // Saves the login state after the change, so that the new token is kept.
    action->next = Persist<LoginStateReducer>();
    return action;
}

ActionPtr CleanupToken(const std::string& tokenName) {
    ActionPtr action = Local(StoreActionType::CleanupToken, {{"tokenName", tokenName}});
    action->next = Persist<LoginStateReducer>();
    return action;
}

ActionPtr Guild_MarkVexosDirty() {
    return Local(StoreActionType::Guild_MarkVexosDirty);
}

ActionPtr BattlesOver() {
    return Local(StoreActionType::BattlesOver);
}

ActionPtr FetchUrl(const std::string& url) {
    // Takes a complete address, with no prefix added, and sends no game token to it.
    return ServerAction(StoreActionType::Nothing, url).WithoutToken();
}

} // namespace StoreActions
