/*
 * Decides whether a player needs a starter team and lets the player choose classes for it. Each
 * toggle change updates the description and then the limits on further choices. The Next button
 * hands the names of the selected classes to the team recommendation as tags.
 */
#include "roster/ChooseYourClass.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/TeamData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "roster/ChooseClassCell.h"
#include "roster/MyVexosLoader.h"
#include "roster/RecommendTeamDialog.h"
#include "roster/VexoFilterQuery.h"
#include "store/GameServerAPI.h"
#include "store/config/AccountMode.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/UIManager.h"

#include <algorithm>
#include <set>

REFLECT(ChooseYourClass, BaseUIView) {
    FIELDS(textDetail, cells, buttonNext);
    METHODS(OnClickNext);
}

/// Counts the player's own Vexos and those that the guild lends to the player.
static std::size_t CountUsableVexos() {
    const DataStore::RootState store = GameServerAPI::Store();
    const auto me = store->GetLoginData();
    // A set, so that a Vexo found in more than one of the lists counts once.
    std::set<int> ids;
    for (const VexoRecord& own : store->GetMyVexos()->items) ids.insert(own.id);
    for (const GuildVexo& lent : store->GetGuildVexos()->items) {
        if (lent.IsBorrowedByMe(*me)) ids.insert(lent.fighterID);
    }
    for (const GuildDelegatedVexo& given : store->GetGuildDelegatedVexos()->items) {
        if (given.IsAssignedToMe(*me)) ids.insert(given.fighterID);
    }
    return ids.size();
}

bool ChooseYourClass::IsNeeded() {
    constexpr std::size_t teamSize = 3;
    const DataStore::RootState store = GameServerAPI::Store();
    const auto isMine = [&](const auto& entry) { return store->GetLoginData()->IsMe(entry.second->owner); };
    // Either a team of the player's own or enough Vexos settles it: two owned and one borrowed
    // make three, so the answer is false.
    if (std::ranges::any_of(store->GetTeams()->entries, isMine) || CountUsableVexos() >= teamSize)
        return false;
    // Players with a wallet may have more Vexos than are loaded: MyVexosLoader may still be busy, and usually
    // loads only those that match the player's filter. Return true only if there are certainly no others.
    const bool areAllLoaded =
        !MyVexosLoader::Instance()->IsFetching() && VexoFilterQuery::Instance().IsDefault();
    // In Web2 mode the answer doesn't depend on the loader or the filter.
    return AccountMode::IsWeb2Mode() || areAllLoaded;
}

void ChooseYourClass::OnFirstFrame() {
    // The cell's index is cast to its class, so the layout must list the cells in the order of the
    // enum and have no more cells than classes.
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->Setup(static_cast<CharacterClass>(i));
        cells[i]->onToggleChanged.Set(this, &ChooseYourClass::OnToggleChanged);
    }
    // The configured message serves both as the key and as the fallback text.
    const std::string& message = RemoteConfigRoot::Current().onboard.chooseClassMsg;
    textDetail->SetText(LocText::Get(message, message));
    Refresh();
}

void ChooseYourClass::OnToggleChanged(const ChooseClassCell& cell) {
    // Describes the class touched last, even if the player has just deselected it.
    textDetail->SetText(LocText::Get("onboard.detail." + std::string(NameOf(cell.GetClass()))));
    Refresh();
}

int ChooseYourClass::CountSelected() const {
    return static_cast<int>(
        std::ranges::count_if(cells, [](const auto& cell) { return cell->IsSelected(); }));
}

void ChooseYourClass::Refresh() {
    const OnboardConfig& config = RemoteConfigRoot::Current().onboard;
    const int count = CountSelected();
    // Both limits are inclusive. OnFirstFrame calls this too, so the button has the right state
    // before the first tap.
    buttonNext->SetInteractable(count >= config.minClass && count <= config.maxClass);
    // Selected cells stay interactable so that the player can change their mind. If `maxClass` is
    // 2, choosing two locks the others, and deselecting one unlocks them.
    for (const Ref<ChooseClassCell>& cell : cells)
        cell->SetInteractable(cell->IsSelected() || count < config.maxClass);
}

void ChooseYourClass::OnClickNext() {
    RecommendTeamData data;
    // The tags follow the order of the cells, not the order of the taps.
    for (const Ref<ChooseClassCell>& cell : cells) {
        if (cell->IsSelected()) data.tags.emplace_back(NameOf(cell->GetClass()));
    }
    UIManager::Instance()->Show(ViewNames::RecommendTeam, {.initData = data});
}
