#include "startup/PlayerGreeting.h"

#include "app/Main.h"
#include "config/SceneNames.h"
#include "engine/core/Reflect.h"
#include "localization/LocalizedText.h"
#include "models/GameProfilesData.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"

REFLECT(PlayerGreeting, Component) {
    FIELDS(title);
    METHODS(ChangeAccount);
}

void PlayerGreeting::OnEnabled() {
    GameServerAPI::RegisterDataStoreChangeEvent(this, &PlayerGreeting::ShowName);
    ShowName();
}

void PlayerGreeting::ShowName() {
    const auto profile = GameServerAPI::Store()->GetMyProfile();
    title->SetTokens({profile && !profile->name.empty() ? profile->name : std::string("Vexo")});
}

void PlayerGreeting::ChangeAccount() {
    GameServerAPI::Dispatch(StoreActions::RemoveData(LoginStateReducer::Name()));
    Main::LoadScene(SceneNames::Splash);
}
