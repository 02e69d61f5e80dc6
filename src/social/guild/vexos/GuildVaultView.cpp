/*
 * Shows the guild's shared Vexos in four lists, with the modes that tell an empty list whether it
 * is loading, has failed or is really empty. LoadVexos sets both modes to loading, checks the
 * membership, then reads the pool and the assigned Vexos separately; OnPoolLoaded and
 * OnDelegatedLoaded judge the outcome from the store and redraw. Changes in the store also lead to
 * Setup and SetupDelegation through Follow. A tap goes to OnClickVexo, which picks a question from
 * the owner, borrower and status, and the answer comes back through a callback to SendChange.
 */
#include "social/guild/vexos/GuildVaultView.h"

#include "config/ViewNames.h"
#include "content/creatures/GuildVexosLoader.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "social/guild/GuildService.h"
#include "social/guild/vexos/GuildVexoConfirmData.h"
#include "social/guild/vexos/GuildVexosView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(GuildVaultView, BaseUIView) {
    FIELDS(textDelegation, borrowCost, availableListView, myLendingListView, myBorrowingListView,
           myAssignedListView);
    METHODS(OnRefresh, OnClickRegisterVexos, OnClickDelegation);
}

static const GuildConfig& Config() {
    return RemoteConfigRoot::Current().guild;
}

void GuildVaultView::OnCreated() {
    // The lists share one handler, so what a tap does depends on the record and not on the list it
    // was tapped in.
    for (const auto& list : {availableListView, myLendingListView, myBorrowingListView, myAssignedListView})
        list->onClick.Add(this, &GuildVaultView::OnClickVexo);
}

void GuildVaultView::OnFirstFrame() {
    // SendChange doesn't redraw the lists itself; it relies on these two to do so when the store
    // changes.
    Follow<GuildVexosData>(this, &GuildVaultView::Setup);
    Follow<GuildDelegatedVexosData>(this, &GuildVaultView::SetupDelegation);
}

void GuildVaultView::OnShown() {
    borrowCost->Setup(Config().borrowCurrency, Config().borrowCost);
    LoadVexos();
}

void GuildVaultView::OnRefresh() {
    LoadVexos(true);
}

void GuildVaultView::LoadVexos(bool isForced) {
    // Both modes must be set before the two setups below, which pass them on to the lists.
    poolMode = LoadingScrollerMode::Loading;
    assignedMode = LoadingScrollerMode::Loading;
    Setup();
    SetupDelegation();
    // The lists drop records without genes, so the pool counts as loaded only after the genes have
    // been checked too.
    const auto waitForGenes = [this] {
        GuildService::CheckEnoughVexoStats({this, &GuildVaultView::OnPoolLoaded});
    };
    // The two reads don't wait for each other. One can fail while the other succeeds, which is why
    // each has its own mode.
    const auto readVexos = [this, isForced, waitForGenes] {
        GuildService::GetVexos({this, waitForGenes}, isForced);
        GuildService::GetDelegatedVexos({this, &GuildVaultView::OnDelegatedLoaded}, isForced);
    };
    // Membership first: a player who has been removed has nothing to load.
    GuildService::GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId, {this, readVexos},
                               isForced ? FetchMode::Fetch : FetchMode::Auto);
}

void GuildVaultView::OnPoolLoaded() {
    const auto pool = GameServerAPI::Store()->GetGuildVexos();
    // The callback brings no result, so success is read from the store: no page may be left and
    // the data must be fresh enough. If the second page of three failed, HasNext is still true and
    // the mode becomes Failed.
    const bool isRead = !pool->HasNext() && !pool->IsOutdated(Config().cacheVexoTimeout);
    poolMode = isRead ? LoadingScrollerMode::Idle : LoadingScrollerMode::Failed;
    Setup();
}

void GuildVaultView::OnDelegatedLoaded() {
    const bool isRead = !GameServerAPI::Store()->GetGuildDelegatedVexos()->IsOutdated();
    assignedMode = isRead ? LoadingScrollerMode::Idle : LoadingScrollerMode::Failed;
    SetupDelegation();
}

void GuildVaultView::Setup() {
    // After a failure even a partial pool goes to the lists, because otherwise they would keep
    // showing the loading state.
    const auto pool = GameServerAPI::Store()->GetGuildVexos();
    // While the pool is being reloaded page by page, keep showing the previous, complete one.
    if (pool->HasNext() && poolMode != LoadingScrollerMode::Failed) return;
    const auto me = GameServerAPI::Store()->GetLoginData();
    std::vector<GuildVexo> lent, borrowed;
    for (const GuildVexo& one : pool->items) {
        // Two separate checks, as owner and borrower are independent. A Vexo that the player lent
        // and somebody else borrowed goes to `lent` only; one between two other members goes to
        // neither.
        if (me->IsMe(one.ownerID)) lent.push_back(one);
        if (me->IsMe(one.borrowerID)) borrowed.push_back(one);
    }
    // Gets the whole pool, including the player's own Vexos and those already borrowed. It is
    // passed as a copy, since the store keeps its items.
    availableListView->Setup(pool->items, poolMode);
    myLendingListView->Setup(std::move(lent), poolMode);
    myBorrowingListView->Setup(std::move(borrowed), poolMode);
}

void GuildVaultView::SetupDelegation() {
    const auto store = GameServerAPI::Store();
    const auto given = store->GetGuildDelegatedVexos();
    // Counts what the guild has assigned to anybody, whereas the list below holds only the
    // player's share.
    textDelegation->SetText(fmt::format("{} ({})", LocText::Guild::DelegationVexos(), given->items.size()));
    std::vector<GuildVexo> mine;
    for (const GuildDelegatedVexo& one : given->items) {
        // Converted so that the same kind of list, and the same tap handler, can serve both
        // sources.
        if (one.IsAssignedToMe(*store->GetLoginData())) mine.push_back(one.ToGuildVexo());
    }
    myAssignedListView->Setup(std::move(mine), assignedMode);
}

void GuildVaultView::OnClickRegisterVexos() {
    UIManager::Instance()->Show(ViewNames::GuildRegisterVexo);
}
void GuildVaultView::OnClickDelegation() {
    UIManager::Instance()->Show(ViewNames::GuildDelegation);
}

static void Ask(GuildVexoConfirmData question) {
    UIManager::Instance()->Show(ViewNames::GuildVexoConfirm, {.initData = std::move(question)});
}

void GuildVaultView::OnClickVexo(const GuildVexo& vexo) {
    using enum GuildVexoStatus;
    // The order of the checks matters. Ownership comes before the status, so a tap on one's own
    // free Vexo offers to take it back and not to borrow it. Past the borrower check the Vexo is
    // the player's loan, which is either up for renewal or still running.
    const auto me = GameServerAPI::Store()->GetLoginData();
    // Comes first so that even the owner can't ask again for a Vexo that is already on its way
    // out.
    if (vexo.status == leaving) return;
    if (me->IsMe(vexo.ownerID)) return StopLendingVexos(vexo);
    if (vexo.status == free) return BorrowVexo(vexo);
    if (!me->IsMe(vexo.borrowerID)) return; // somebody else has borrowed it
    if (vexo.status == wait_to_renew) return RenewVexo(vexo);
    if (vexo.status != supporting) return;
    // The loan may have ended while the view was open.
    constexpr bool isForced = true;
    // Zero seconds left counts as ended. The stored status is then out of date, so the lists are
    // read anew instead of showing a loan that is over.
    if (TimeLeft::SecondsUntil(vexo.validUntil) <= 0) return LoadVexos(isForced);
    // Merely informs: with `no` as the only caption, the dialog shows a single button, and no
    // callback is set.
    Ask({.vexos = {vexo},
         .title = LocText::Guild::BorrowingTitle(),
         .message = LocText::Guild::BorrowingMessage(),
         .no = LocText::Ok()});
}

GuildVexoConfirmData GuildVaultView::CreatePaidQuestion(const GuildVexo& vexo, const LocText::Text& success) {
    // Keeps the id and not the reference, because the callback runs after the player has answered,
    // when the record may have been replaced.
    const auto borrow = [this, id = vexo.fighterID, success] {
        SendChange(StoreActions::Guild_BorrowVexo(id), success);
    };
    // The caller must set `submit`, or the dialog hides both the paying button and the price.
    return {.vexos = {vexo},
            .currency = Config().borrowCurrency,
            .amount = Config().borrowCost,
            .onSubmit = {this, borrow}};
}

void GuildVaultView::BorrowVexo(const GuildVexo& vexo) {
    GuildVexoConfirmData question = CreatePaidQuestion(vexo, LocText::Guild::BorrowSuccess);
    question.title = LocText::Guild::BorrowTitle();
    question.message = LocText::Guild::BorrowSubtitle();
    question.warning = LocText::Guild::BorrowWarning();
    question.submit = LocText::Guild::BorrowSubmit();
    Ask(std::move(question));
}

void GuildVaultView::RenewVexo(const GuildVexo& vexo) {
    GuildVexoConfirmData question = CreatePaidQuestion(vexo, LocText::Guild::RenewSuccess);
    question.title = LocText::Guild::RenewTitle();
    question.message = LocText::Guild::RenewMessage();
    question.submit = LocText::Guild::RenewSubmit();
    question.no = LocText::Cancel();
    // Makes the dialog show a countdown to the end of the present loan.
    question.validUntil = vexo.validUntil;
    Ask(std::move(question));
}

void GuildVaultView::StopLendingVexos(const GuildVexo& vexo) {
    // As in CreatePaidQuestion, only the id is kept for later.
    const auto stopLending = [this, id = vexo.fighterID] {
        SendChange(StoreActions::Guild_StopLendVexos({id}), LocText::Guild::StopSuccess);
    };
    Ask({.vexos = {vexo},
         .title = LocText::Guild::StopTitle(),
         .message = LocText::Guild::StopMessage(),
         .yes = LocText::Guild::StopSubmit(),
         .no = LocText::Cancel(),
         .onYes = {this, stopLending}});
}

void GuildVaultView::SendChange(const ActionPtr& action, const LocText::Text& success) {
    // Copies `success`, a function that yields the text, so the text is looked up when the answer
    // arrives.
    const auto onDone = [success](const ActionPtr& done) {
        ToastHelper::Show(success());
        // If the response was incomplete, `change` has already loaded everything again.
        const bool wasIncomplete = done->needsReread;
        if (wasIncomplete) return;
        // The answer may already carry the new balances and Vexos. Only the missing part is
        // requested: with "items" but no "currencies", just the balances are fetched.
        const bool hasBalances = !done->answer["currencies"].Items().empty();
        const bool hasVexos = !done->answer["items"].Items().empty();
        if (!hasBalances) GameServerAPI::DispatchNoWait(StoreActions::GetCurrencies());
        if (!hasVexos) GuildVexosLoader::Instance()->Fetch();
    };
    change.Send(action, {this, onDone}, [] { return GuildVexosLoader::Instance()->Refetch(); });
}
