/*
 * Draws balances, guild, first team and chest button from the store, and claims a ready chest on
 * request. Enabling it registers Show for store changes, draws once from what is there, and then
 * sends the requests. Those have no callbacks here, so their results appear through the store and
 * another Show. A claim also answers to OnOpened, which releases the button again.
 */
#include "startup/PlayerSummary.h"

#include "app/util/CommonUtil.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfile.h"
#include "models/creatures/TeamData.h"
#include "models/economy/ChestListData.h"
#include "models/economy/CurrencyAmount.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/TeamActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(PlayerSummary, Component) {
    FIELDS(gold, gems, guild, fighter, openChest);
    METHODS(OpenChest);
}

/// None while all are locked.
static const ChestData* ReadyChest(const ChestListData& chests) {
    // Takes the first chest in list order that can be opened. The result points into the given
    // list, so it must not be kept beyond it.
    const auto found = std::ranges::find_if(chests.items, &ChestData::canOpen);
    return found == chests.items.end() ? nullptr : &*found;
}

void PlayerSummary::OnEnabled() {
    GameServerAPI::RegisterDataStoreChangeEvent(this, &PlayerSummary::Show);
    Show();
    AskForPossessions();
    GameServerAPI::Dispatch(StoreActions::GetPlayerTeams(20));
}

void PlayerSummary::AskForPossessions() {
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    GameServerAPI::Dispatch(StoreActions::GetChests());
}

void PlayerSummary::Show() {
    const DataStore::RootState store = GameServerAPI::Store();
    gold->SetText(NumberText::Group(store->GetCurrencies()->GetAmountInt(CurrencyId::gold)));
    gems->SetText(NumberText::Group(store->GetCurrencies()->GetAmountInt(CurrencyId::gem)));
    const auto profile = store->GetMyProfile();
    guild->SetText(profile ? profile->guild.name : "");
    // Switches the label's parent, so whatever else sits under it disappears with an empty guild
    // name.
    guild->GetObject()->GetParent()->SetActive(!guild->GetText().empty());

    const auto teams = store->GetTeams();
    const auto first = teams->entries.begin();
    CommonUtil::ShowCachedViews<SceneObject>(
        fighter, first == teams->entries.end() ? std::vector<TeamMemberData>() : first->second->fighters,
        team, &PlayerSummary::ShowFighter);
    openChest->GetObject()->SetActive(ReadyChest(*store->GetChests()));
}

void PlayerSummary::ShowFighter(SceneObject& entry, const TeamMemberData& fighter) {
    const VexoData vexo = fighter.GetVexoData();
    entry.Find("icon")->GetComponent<Image>()->SetSprite(UIHelper::Assets().GetClass(vexo.characterClass));
    // The class's number completes the text key, so class 3 reads the prefix followed by "3".
    // Renumbering the classes would mix up their names.
    const auto number = static_cast<int>(vexo.characterClass);
    entry.Find("class")->GetComponent<Label>()->SetText(
        LocText::Get(TextKeys::Prefix::VexoClass + std::to_string(number)));
    entry.Find("health")->GetComponent<Label>()->SetText(std::to_string(vexo.hp));
}

void PlayerSummary::OpenChest() {
    // Looks again at the moment of the press, since the store may have changed after the button
    // was drawn.
    const ChestData* chest = ReadyChest(*GameServerAPI::Store()->GetChests());
    if (!chest) return;
    // Stays off until OnOpened, so that a second press can't send another claim meanwhile.
    openChest->SetInteractable(false);
    GameServerAPI::Dispatch(StoreActions::ClaimChest(chest->index, chest->chestType),
                            ActionCallback(this, &PlayerSummary::OnOpened));
}

void PlayerSummary::OnOpened(const ActionPtr& opening) {
    // Comes before the error check, because the button must work again after either outcome.
    openChest->SetInteractable(true);
    if (!opening->error) return;
    ToastHelper::Show(opening->error->errorMessage);
    AskForPossessions(); // the chest may be open all the same, and only the answer lost
}
