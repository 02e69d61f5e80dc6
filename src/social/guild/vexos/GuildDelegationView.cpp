/*
 * Lists the Vexos that a guild can delegate and turns a selection into an assignment or a chat
 * request, depending on the player's rights. LoadVexos asks for the data, and FillData rebuilds
 * the cards from the store, `mode` and those rights. FillData runs when loading starts or ends and
 * when the followed data changes. Clicking a card is separate from selecting it: for an assigned
 * Vexo it leads through a question to Revoke.
 */
#include "social/guild/vexos/GuildDelegationView.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "social/chat/ChatTextHelper.h"
#include "social/guild/GuildService.h"
#include "social/guild/vexos/GuildVexoConfirmData.h"
#include "social/guild/vexos/GuildVexosView.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>

REFLECT(GuildDelegationView, BaseUIView) {
    FIELDS(vexos, buttonSubmit, tmpSubmit, tmpSelectingVexos);
    METHODS(OnSubmit, OnRefresh);
}

void GuildDelegationView::OnCreated() {
    vexos->onSelectChanged.Add(this, &GuildDelegationView::OnSelectChanged);
    vexos->onClick.Add(this, &GuildDelegationView::OnClickVexo);
    // The text is static, so the callback can use it without a capture after this function has
    // returned.
    static constexpr LocText::Text full{"locid.guild.vexos.full", "You can't choose more at once."};
    vexos->onLimitReached.Add(this, [] { ToastHelper::Show(full()); });
}

void GuildDelegationView::OnFirstFrame() {
    // The player's guild data is followed as well, because a new role changes what can be selected
    // and what the button says.
    Follow<GuildDelegatedVexosData, AllUserGuildData>(this, &GuildDelegationView::FillData);
}

void GuildDelegationView::OnShown() {
    // The view can be shown repeatedly, and a selection from the last time must not carry over.
    vexos->ClearSelected();
    LoadVexos();
    // Requests for Vexos mention the leaders by name.
    const auto fetchLeaderNames = [](const GuildService::Members& members) {
        for (const GuildMember& one : members->items) {
            // The result isn't used here. Asking now gives the cache time to get the names before
            // a request is written.
            if (one.CanAssign()) GameProfileStateCache::Instance()->GetProfileAsync(one.clientID);
        }
    };
    GuildService::GetMembers(GuildService::MyGuild().guildID, {this, fetchLeaderNames}, FetchMode::Auto);
}

void GuildDelegationView::OnRefresh() {
    LoadVexos(true);
}

void GuildDelegationView::LoadVexos(bool isForced) {
    // `mode` has to be set before FillData, which passes it to the list. Cards already in the
    // store are passed along while loading.
    mode = LoadingScrollerMode::Loading;
    FillData();
    const auto onLoaded = [this] {
        // The callback gets no result, so success is judged by the store: if its data is still
        // outdated afterwards, loading has failed.
        const bool isRead = !GameServerAPI::Store()->GetGuildDelegatedVexos()->IsOutdated();
        mode = isRead ? LoadingScrollerMode::Idle : LoadingScrollerMode::Failed;
        FillData();
    };
    GuildService::GetDelegatedVexos({this, onLoaded}, isForced);
}

void GuildDelegationView::FillData() {
    // There are three cases. A player who can assign may click cards, one who can chat may select
    // them, and one with neither right sees the list without the submit button.
    const UserGuild mine = GuildService::MyGuild();
    // Leaders assign the selected Vexos. Other members request them, which takes a message in the chat.
    const bool canSelect = mine.CanChat();
    buttonSubmit->GetObject()->SetActive(canSelect);
    tmpSubmit->SetText(mine.CanAssign() ? LocText::Guild::DelegationAssignButton()
                                        : LocText::Guild::RequestAdoptTitle());
    vexos->clickable = mine.CanAssign();
    vexos->checkable = canSelect;
    // The limit and both switches are set before Setup, so that the new cards and OnSelectChanged
    // work with current values.
    vexos->maxSelected = RemoteConfigRoot::Current().guild.maxAssign;
    std::vector<GuildVexo> all;
    for (const GuildDelegatedVexo& one : GameServerAPI::Store()->GetGuildDelegatedVexos()->items) {
        all.push_back(one.ToGuildVexo());
        // The cards show who has the Vexo now, not who once gave it to the guild.
        all.back().ownerID.clear();
    }
    vexos->Setup(std::move(all), mode);
}

void GuildDelegationView::OnSelectChanged() {
    const std::size_t count = vexos->GetSelected().size();
    // With 2 Vexos selected and a limit of 5, the text ends in "(2/5)". It is hidden for players
    // who can't select.
    tmpSelectingVexos->SetText(
        fmt::format("{} ({}/{})", LocText::Guild::Selecting(), count, vexos->maxSelected));
    tmpSelectingVexos->GetObject()->SetActive(vexos->checkable);
    buttonSubmit->SetInteractable(count > 0);
}

void GuildDelegationView::OnSubmit() {
    const std::vector<int> ids = vexos->GetSelected();
    // Without the right to assign, the ids go into a chat request that shares this view's
    // `change`. With it, nothing is sent yet: the ids are handed to the confirmation view.
    if (!GuildService::MyGuild().CanAssign()) return ChatTextHelper::RequestAdoptVexos(ids, change);
    UIManager::Instance()->Show(ViewNames::GuildDelegationConfirm, {.initData = ids});
}

void GuildDelegationView::OnClickVexo(const GuildVexo& vexo) {
    const int id = vexo.fighterID;
    const auto all = GameServerAPI::Store()->GetGuildDelegatedVexos();
    // The card may be older than the store, so the current status decides. A Vexo that is gone or
    // not assigned has nothing to take back, and the click is ignored.
    const GuildDelegatedVexo* now = all->Get(id);
    if (!now || now->status != DelegationStatus::assigned) return;
    // The callback keeps just the id, not `now`, because that pointer leads into store data that
    // may be replaced while the question is open.
    const GuildVexoConfirmData question{.vexos = {now->ToGuildVexo()},
                                        .title = LocText::Guild::DelegationRevokeTitle(),
                                        .message = LocText::Guild::DelegationRevokeMessage(),
                                        .yes = LocText::Guild::DelegationRevokeButton(),
                                        .no = LocText::Guild::DelegationRevokeKeep(),
                                        .onYes = {this, [this, id] { Revoke(id); }}};
    UIManager::Instance()->Show(ViewNames::GuildVexoConfirm, {.initData = question});
}

void GuildDelegationView::Revoke(int vexoId) {
    // The action takes a list, here with a single id. The cards aren't touched on success, since
    // FillData follows the store's delegated Vexos.
    change.Send(StoreActions::Guild_Delegation_Revoke({vexoId}),
                {this, [] { ToastHelper::Show(LocText::Success()); }});
}
