/*
 * Shows the home screen's button for the player's bracket and loads the bracket when it's missing
 * or outdated. Refresh decides from the remote config and the store whether the button is visible,
 * and calls Fetch if there's no valid bracket. Fetch may thus be called repeatedly, and isFetching
 * keeps it to one request at a time.
 */
#include "modes/bracket/BracketEntrance.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "models/modes/BracketData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"

REFLECT(BracketEntrance, Component) {
    FIELDS(root);
}

void BracketEntrance::OnFirstFrame() {
    Follow<BracketData>(this, &BracketEntrance::Refresh);
}

void BracketEntrance::OnEnabled() {
    Refresh();
    Fetch();
}

void BracketEntrance::Fetch() {
    if (isFetching || !RemoteConfigRoot::Current().bracket.homeButton ||
        !GameServerAPI::Store()->GetBracket()->IsOutdated())
        return;
    // Set before the dispatch, so that a Refresh during the request can't start another.
    SetFetching(true);
    GameServerAPI::Dispatch(StoreActions::Bracket_GetTournament(),
                            {this, [this](const ActionPtr&) { SetFetching(false); }});
}

void BracketEntrance::Refresh() {
    const bool isThere = GameServerAPI::Store()->GetBracket()->IsValid();
    root->GetObject()->SetActive(RemoteConfigRoot::Current().bracket.homeButton && isThere);
    if (!isThere) Fetch(); // loads the player's own bracket after they have closed another one
}

void BracketEntrance::SetFetching(bool value) {
    isFetching = value;
    root->SetInteractable(!value);
}
