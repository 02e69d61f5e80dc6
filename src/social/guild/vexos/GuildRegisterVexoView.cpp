/*
 * Lets the player pick their own Vexos and lend them to the guild. Refresh builds the choice from
 * two lists in the store, the player's Vexos without those the guild already has, and runs again
 * when either list changes or a fetch ends. OnSubmit asks for confirmation and sends the selected
 * ids, and OnLent closes the view after success.
 */
#include "social/guild/vexos/GuildRegisterVexoView.h"

#include "content/creatures/GuildVexosLoader.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "models/creatures/MyVexosData.h"
#include "roster/MyVexosLoader.h"
#include "roster/VexoFilterQuery.h"
#include "social/guild/vexos/GuildVexosView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>

#include <unordered_set>

REFLECT(GuildRegisterVexoView, BaseUIView) {
    FIELDS(vexos, buttonRegister, tmpSelectingVexos);
    METHODS(OnSubmit, OnRefresh);
}

void GuildRegisterVexoView::OnCreated() {
    vexos->onSelectChanged.Add(this, &GuildRegisterVexoView::OnSelectChanged);
}

void GuildRegisterVexoView::OnFirstFrame() {
    Follow<MyVexosData, GuildVexosData>(this, &GuildRegisterVexoView::Refresh);
}

void GuildRegisterVexoView::OnShown() {
    // Ids chosen during an earlier showing may have been lent since, so the selection starts
    // empty.
    vexos->ClearSelected();
    // With a filter in the roster, the store may not have all of the player's Vexos.
    if (GameServerAPI::Store()->GetMyVexos()->items.empty() || !VexoFilterQuery::Instance().IsDefault())
        OnRefresh();
}

void GuildRegisterVexoView::OnRefresh() {
    // The fetch starts first, so that the Refresh below already finds it running and shows the
    // loading state. The callback refreshes again to replace that state.
    MyVexosLoader::Instance()->FetchAll({this, &GuildRegisterVexoView::Refresh});
    Refresh();
}

void GuildRegisterVexoView::Refresh() {
    const auto store = GameServerAPI::Store();
    // A set of ids makes each check below a single lookup instead of a pass through the guild's
    // whole list.
    std::unordered_set<int> lent;
    for (const GuildVexo& one : store->GetGuildVexos()->items) lent.insert(one.fighterID);
    std::vector<GuildVexo> mine;
    for (const VexoRecord& one : store->GetMyVexos()->items) {
        // Skips Vexos that belong to another address or that the guild already has. If the player
        // owns 1, 2 and 3 and has lent 2, the cards are 1 and 3.
        if (!store->GetLoginData()->IsMyAddress(one.ownerAddress) || lent.contains(one.id)) continue;
        mine.push_back({.fighterID = one.id,
                        .status = GuildVexoStatus::free,
                        .vexo = VexoData::FromGenes(one.genes512, one.id)});
    }
    // An empty list has been read if it has the server's paging data.
    const bool isRead = !store->GetMyVexos()->items.empty() || store->GetMyVexos()->GetPagination();
    LoadingScrollerMode mode = isRead ? LoadingScrollerMode::Idle : LoadingScrollerMode::Failed;
    // This comes last because a running fetch outranks both other states: a list that hasn't been
    // read yet isn't a failure while its request is under way.
    if (MyVexosLoader::Instance()->IsFetching()) mode = LoadingScrollerMode::Loading;
    vexos->maxSelected = RemoteConfigRoot::Current().guild.maxLend;
    vexos->Setup(std::move(mine), mode);
}

void GuildRegisterVexoView::OnSelectChanged() {
    const std::size_t count = vexos->GetSelected().size();
    tmpSelectingVexos->SetText(
        fmt::format("{} ({}/{})", LocText::Guild::Register(), count, vexos->maxSelected));
    // An empty selection disables the button, so that there is at least one id to lend.
    buttonRegister->SetInteractable(count > 0);
}

void GuildRegisterVexoView::OnSubmit() {
    // The ids are copied when the question opens, so a later change of the selection doesn't alter
    // what is sent. If the player declines, nothing is sent and the selection stays.
    const auto onAnswer = [this, ids = vexos->GetSelected()](bool isSure) {
        if (isSure) change.Send(StoreActions::Guild_LendVexos(ids), {this, &GuildRegisterVexoView::OnLent});
    };
    UIManager::Instance()->ShowConfirmPopup(LocText::Guild::RegisterConfirm(),
                                            LocText::Guild::RegisterConfirmMessage(), {this, onAnswer},
                                            {.confirmText = LocText::Guild::Register()});
}

void GuildRegisterVexoView::OnLent(const ActionPtr& action) {
    const bool hasVexos = !action->answer["items"].Items().empty();
    // The fetch brings the guild's list up to date, on which Refresh relies to leave out the Vexos
    // just lent. The view closes without waiting for it.
    if (!hasVexos) GuildVexosLoader::Instance()->Fetch(); // the response has only confirmed the change
    ToastHelper::Show(LocText::Success());
    Hide();
}
