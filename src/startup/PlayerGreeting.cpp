/*
 * Greets the player by name and shows some of their creatures with what they wear. Each time the
 * component is enabled, a chain of requests starts: first the creatures, then their genes, which
 * also tell the equipment, and only then are the figures filled. The steps pass nothing to each
 * other directly; each reads the results of the one before from the store. The number of figures
 * in the layout limits how many creatures are requested and shown.
 */
#include "startup/PlayerGreeting.h"

#include "app/Main.h"
#include "config/SceneNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/SkeletonGraphic.h"
#include "localization/LocalizedText.h"
#include "mixer/AccessoryController.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/MyVexosData.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "ui/figures/DynamicVexoFigure.h"

REFLECT(PlayerGreeting, Component) {
    FIELDS(title, vexos);
    METHODS(ChangeAccount);
}

static void Dress(const SkeletonGraphic& figure, const AccessoryEquipmentsData& worn) {
    auto* accessories =
        SceneObject::CreateRect("accessory", figure.GetObject())->AddComponent<AccessoryController>();
    accessories->Init(figure.asset->data->scale);
    for (const std::string& name : worn.equipments) accessories->Equip(name);
}

void PlayerGreeting::OnEnabled() {
    GameServerAPI::RegisterDataStoreChangeEvent(this, &PlayerGreeting::ShowName);
    // The registration only reports later changes, so the name already in the store is shown here.
    ShowName();
    const Json own{{"clientID", GameServerAPI::Store()->GetLoginData()->userId}, {"classes", Json::List()}};
    // Asks from offset 0 for as many creatures as there are figures.
    GameServerAPI::Dispatch(StoreActions::GetMyVexos(own, 0, static_cast<int>(vexos.size())),
                            ActionCallback(this, &PlayerGreeting::AskForGenes));
}

void PlayerGreeting::ShowName() {
    const auto profile = GameServerAPI::Store()->GetMyProfile();
    // Until the profile is loaded, or if its name is empty, "Vexo" fills the gap in the title.
    title->SetTokens({profile && !profile->name.empty() ? profile->name : std::string("Vexo")});
}

void PlayerGreeting::AskForGenes() {
    std::vector<std::string> ids;
    for (const VexoRecord& vexo : GameServerAPI::Store()->GetMyVexos()->items)
        ids.push_back(std::to_string(vexo.id));
    if (ids.empty()) return;
    // The store can hold more creatures than there are figures. The size check matters, since
    // resize also lengthens: with 2 ids and 3 figures it would add an empty id.
    if (ids.size() > vexos.size()) ids.resize(vexos.size());
    GameServerAPI::Dispatch(StoreActions::GetVexosGenes(ids),
                            ActionCallback(this, &PlayerGreeting::ShowVexos));
}

void PlayerGreeting::ShowVexos() {
    const auto own = GameServerAPI::Store()->GetMyVexos();
    const auto genes = GameServerAPI::Store()->GetGenes();
    // Figure i shows creature i, the same leading part of the list for which AskForGenes requested
    // genes. With 3 figures and 2 creatures, the third figure isn't touched.
    for (std::size_t i = 0; i < std::min(vexos.size(), own->items.size()); ++i) {
        vexos[i]->GetObject()->SetActive(true);
        vexos[i]->SetData(std::to_string(own->items[i].id));
        const auto* worn = genes->GetVexoEquipments(own->items[i].id);
        // A creature without known equipment stays undressed, and so does a figure that has no
        // skeleton at this point.
        if (worn && vexos[i]->GetSkeleton()) Dress(*vexos[i]->GetSkeleton(), *worn);
    }
}

void PlayerGreeting::ChangeAccount() {
    // The login data has to be gone before the splash scene loads, so that the scene doesn't find
    // the old account in the store.
    GameServerAPI::Dispatch(StoreActions::RemoveData(LoginStateReducer::Name()));
    Main::LoadScene(SceneNames::Splash);
}
