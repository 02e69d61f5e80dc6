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
    if (!RemoteConfigRoot::Current().bracket.homeButton ||
        !GameServerAPI::Store()->GetBracket()->IsOutdated())
        return;
    SetFetching(true);
    GameServerAPI::Dispatch(StoreActions::Bracket_GetTournament(),
                            {this, [this](const ActionPtr&) { SetFetching(false); }});
}

void BracketEntrance::Refresh() {
    root->GetObject()->SetActive(RemoteConfigRoot::Current().bracket.homeButton &&
                                 GameServerAPI::Store()->GetBracket()->IsValid());
}

void BracketEntrance::SetFetching(bool isFetching) {
    root->SetInteractable(!isFetching);
}
