/*
 * Drives the coliseum screen from the session data in the store. FillData decides between the
 * entrance, with its price and limits, and the running session, while OnRefresh asks the server
 * for a new check and the chest list and leaves the drawing to FillData. Entering takes two
 * requests in a fixed order: a check that rereads the price, then the creation of the session if
 * the price is still the one the player saw. `mode` is shared by the tabs, the milestones, the
 * entrance and the creation request, and a running session overrides it.
 */
#include "modes/coliseum/ColiseumView.h"

#include "app/HomeEvents.h"
#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/texts/ColiseumTexts.h"
#include "localization/texts/WalletTexts.h"
#include "matchmaking/views/FightButton.h"
#include "matchmaking/views/MatchMakingData.h"
#include "models/economy/ChestListData.h"
#include "modes/coliseum/CCMilestoneListView.h"
#include "modes/coliseum/CCTeamDetailView.h"
#include "modes/coliseum/SessionTeam.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/creatures/MyVexosArgs.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/PriceView.h"
#include "ui/loading/ListNotice.h"
#include "ui/widgets/choices/Accent.h"

#include <fmt/format.h>

REFLECT(ColiseumView, BaseUIView) {
    FIELDS(content, waiting, notice, goEmpty, goJoined, templateTab, milestoneListView, textSubtitle,
           textLastSession, textSession, costView, buttonEnter, notEnter, textNotEnter, buttonFight,
           buttonEditTeam, tooltipEdit, guildPoints, textSessionGPDate);
    METHODS(OnClickEnter, OnClickFight, OnClickEditTeam, OnClickTeamDetails, OnClickGPCalculation);
}

void ColiseumView::OnFirstFrame() {
    // FillData follows the chests too, because the reason shown for a closed entrance depends on
    // how many there are.
    Follow<ColiseumData, ChestListData>(this, &ColiseumView::FillData);
    Follow<ChestListData>(this, &ColiseumView::OnChestsChanged);
    // If the player returns from the queue without a battle, the session may have ended.
    HomeEvents::AddListener(HomeEventId::OnPopPage, this, [this] {
        if (IsActive()) OnRefresh();
    });
}

// A new check is sent only if no session is running and the stored data says that the player can't
// enter. In the other cases more chests or fewer would not open anything, so the request is
// spared.
void ColiseumView::OnChestsChanged() {
    const auto session = GameServerAPI::Store()->GetColiseum();
    const bool isShut = !ColiseumStatus::HasSession(session->sessionStatus) && !session->renewable;
    if (isShut) GameServerAPI::Dispatch(StoreActions::ColiseumCheck());
}

void ColiseumView::OnShown() {
    OnRefresh();
}

void ColiseumView::OnRefresh() {
    notice->GetObject()->SetActive(false);
    // Content that is already visible stays during a refresh. The waiting sign is only for the
    // time before there is something to show.
    waiting->SetActive(!content->IsActive());
    GameServerAPI::Dispatch(StoreActions::ColiseumCheck(), {this, &ColiseumView::OnChecked});
    GameServerAPI::Dispatch(StoreActions::GetChests());
}

void ColiseumView::OnChecked(const ActionPtr& action) {
    if (action->isOfEarlierPlayer) return;
    // This has to come before FillData, which shows the failure notice only if nothing is waiting
    // any more.
    waiting->SetActive(false);
    FillData();
}

void ColiseumView::FillData() {
    const auto session = GameServerAPI::Store()->GetColiseum();
    const bool isRunning = ColiseumStatus::HasSession(session->sessionStatus);
    // Without a session, at least one ticket is needed, since the tabs and the entrance take their
    // mode and price from it.
    content->SetActive(isRunning || !session->ticketInfo.IsEmpty());
    notice->GetObject()->SetActive(false);
    if (!content->IsActive()) {
        // While the first check is still under way, missing content is no failure yet, so the
        // notice is held back. Its retry goes through OnRefresh, which hides the notice and shows
        // the waiting sign again.
        if (!waiting->IsActive()) notice->Show(LocText::Coliseum::Failed(), {this, &ColiseumView::OnRefresh});
        return;
    }
    // The tabs come first because FillTabs may change `mode`, which the ticket lookup below and
    // FillEntrance rely on.
    FillTabs(*session, isRunning);
    goEmpty->SetActive(!isRunning);
    goJoined->SetActive(isRunning);

    // A running session gets this far even without tickets, so the lookup may find nothing and the
    // milestones then fall back to gold.
    const ColiseumData::TicketInfo* ticket = session->ticketInfo.Find(mode);
    milestoneListView->Setup(ticket ? ticket->currency : CurrencyId::gold);
    if (!isRunning) return FillEntrance(*session);
    const bool isCursing = session->sessionStatus == ColiseumStatus::selecting_parts;
    buttonFight->SetAvailable(session->sessionStatus == ColiseumStatus::ready);
    SetAccent(buttonEditTeam, isCursing);
    tooltipEdit->SetActive(isCursing);
    guildPoints->SetActive(!isCursing && session->createdAt.IsSet());
    textSessionGPDate->SetText(LocText::Coliseum::GpDateText(session->createdAt));
}

// Settles `mode` before drawing the tabs. A running session dictates it; otherwise the player's
// choice is kept for as long as there is a ticket for it, and the first ticket's mode replaces it
// after that.
void ColiseumView::FillTabs(const ColiseumData& session, bool isRunning) {
    const auto& tickets = session.ticketInfo;
    if (isRunning) {
        mode = session.mode;
    } else if (!tickets.Contains(mode)) {
        mode = tickets.begin()->first; // FillData has checked that there is one
    }
    const auto showTab = [&](Toggle& tab, const auto& ticket) {
        const auto& [tabMode, info] = ticket;
        constexpr double amount = 0; // tabs only show the currency's icon and name
        Inside<CurrencyView>(tab).Setup(CurrencyAmount::BaseId(info.currency), amount);
        // The selection is set silently because the listener leads through OnModeChanged to
        // FillData and back into this method.
        tab.SetValueSilently(tabMode == mode);
        // The listener outlives this call, so it captures its own copy of the mode instead of
        // referring to the ticket.
        tab.onValueChanged.Set(this, [this, newMode = tabMode](bool isOn) {
            if (isOn) OnModeChanged(newMode);
        });
    };
    CommonUtil::ShowCachedViews(templateTab.Get(), tickets, tabs, showTab);
}

// During a session a tap on another tab has no lasting effect, since FillData lets FillTabs set
// `mode` back to the session's.
void ColiseumView::OnModeChanged(const std::string& newMode) {
    mode = newMode;
    FillData();
}

// Any status other than these three gives an empty text, which clears what the label showed
// before.
static std::string DescribeEnd(std::string_view status) {
    if (status == ColiseumStatus::finished_success) return LocText::Coliseum::Won();
    if (status == ColiseumStatus::finished_fail) return LocText::Coliseum::Lost();
    return status == ColiseumStatus::expired ? LocText::Coliseum::Expired() : "";
}

// Needs a ticket for `mode`. FillTabs has made sure of that, as FillData calls it first and comes
// here only without a running session.
void ColiseumView::FillEntrance(const ColiseumData& session) {
    const ColiseumConfig& rules = RemoteConfigRoot::Current().coliseum;
    const ColiseumData::TicketInfo& ticket = session.ticketInfo.At(mode);
    costView->Show({ticket.currency, static_cast<double>(ticket.nextSessionCost)});
    textSession->SetText(fmt::format("{}/{}", ticket.userTodayNumber, rules.maxSession));
    if (mode == ColiseumMode::normal) textSubtitle->SetText(LocText::Coliseum::Teaser());
    if (mode == ColiseumMode::premium) textSubtitle->SetText(LocText::Coliseum::PremiumTeaser());
    textLastSession->SetText(DescribeEnd(session.sessionStatus));

    buttonEnter->GetObject()->SetActive(session.renewable);
    notEnter->SetActive(!session.renewable);
    const auto chests = GameServerAPI::Store()->GetChests()->GetList(ChestType::coloseum);
    // With a `maxChest` of 4, three chests give the general message and four give the one about
    // full chests.
    textNotEnter->SetText(std::ssize(chests) < rules.maxChest ? LocText::Coliseum::CanNotEnterMessage()
                                                              : LocText::Coliseum::FullChestMessage());
}

void ColiseumView::OnClickEnter() {
    const auto team = DefaultTeam::Get();
    if (!team || !team->IsValidTeam())
        return ToastHelper::Show(LocText::Get("locid.message.team.validation.failed"));
    const int teamId = FormatUtil::ParseInt(team->id);
    // The team and the price are taken at the moment of the tap and handed along, so changes in
    // the store during the check can't alter what the player agreed to.
    const CurrencyAmount agreed = costView->GetPrice(); // OnPriceRead compares it with the server's
    const auto onRead = [this, teamId, agreed] { OnPriceRead(teamId, agreed); };
    change.Send({StoreActions::ColiseumCheck()}, {this, onRead});
}

void ColiseumView::OnPriceRead(int teamId, const CurrencyAmount& agreed) {
    // FillData has to run before the comparison, because it puts the price from the check into
    // `costView`. If that differs from the agreed one, nothing is bought; the new price is then on
    // screen, and another tap agrees to it.
    FillData();
    if (!content->IsActive()) return; // the server has sent no price, and the notice says so
    if (costView->GetPrice() != agreed) return ToastHelper::Show(LocText::Wallet::PriceChanged());
    change.Send({StoreActions::ColiseumCreateSession(teamId, mode)}, {this, &ColiseumView::OnEntered},
                {.reread = &StoreActions::ColiseumCheck, .onFailed = {this, &ColiseumView::OnEnterFailed}});
}

// Loads only the balances, which the entry fee affects. The session's display is left to FillData,
// which follows the coliseum data.
void ColiseumView::OnEntered() {
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}

/// Reloads everything, since the player may have entered after all, for instance if the answer was lost.
void ColiseumView::OnEnterFailed() {
    OnEntered();
    OnRefresh();
}

void ColiseumView::OnClickFight() {
    // The battle is requested with the session's own team, not with the default team that
    // OnClickEnter reads.
    const MatchMakingData data{.request = {.matchMode = MMRequest::MatchMode::Coliseum},
                               .team = GetSessionTeam()};
    UIManager::Instance()->Show(ViewNames::HomeMatchMaking, {.initData = data, .tapFaderToClose = false});
}

void ColiseumView::OnClickEditTeam() {
    UIManager::Instance()->Show(CCTeamDetailView::name);
}

void ColiseumView::OnClickTeamDetails() {
    MyVexosArgs args;
    // Without a team from a running session, the list of fighters stays empty.
    if (const auto team = GetSessionTeam()) {
        for (const TeamMemberData& member : team->fighters)
            args.vexos.push_back(member.GetVexoDataWithChosenParts());
    }
    UIManager::Instance()->Show(ViewNames::MyVexos,
                                {.initData = args, .queueType = LayerQueueType::FreezeAllOthers});
}

void ColiseumView::OnClickGPCalculation() {
    UIManager::Instance()->Show(ViewNames::GPCalculation);
}
