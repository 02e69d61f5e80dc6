/*
 * Runs the page of one tournament from two sources: the loaded players in viewData and the list of
 * all tournaments in the store. Fill merges them, hands the newer tournament to the base class as
 * `data`, and redraws table and buttons; it runs on opening and whenever the followed data
 * changes. Read and Refresh request the players again, and their result comes back through the
 * store. Changes such as leaving, removing or cancelling go through ConfirmAndSend, which asks
 * first. Most methods rely on `data`, so Fill must have found players before they run.
 */
#include "modes/tournaments/TournamentDetailView.h"

#include "app/HomeEvents.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/platform/Sharing.h"
#include "engine/ui/Label.h"
#include "localization/texts/TournamentTexts.h"
#include "matchmaking/views/FightButton.h"
#include "matchmaking/views/MatchMakingData.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "modes/tournaments/TournamentPlayerView.h"
#include "modes/tournaments/TournamentService.h"
#include "modes/tournaments/TournamentTable.h"
#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/creatures/TeamAvatarView.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/ViewDoor.h"
#include "ui/loading/EntryList.h"
#include "ui/loading/ListNotice.h"
#include "ui/people/ProfileViewData.h"
#include "ui/widgets/choices/RowMenu.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(TournamentDetailView, TournamentView) {
    FIELDS(content, notice, table, myPlayer, menu, team, teamPanel, noTeam, buttonJoin, buttonLeave,
           buttonViewGuild, buttonFight, buttonCancel, tmpMessage, tmpTotalPlayers);
    METHODS(OnClickLeave, OnClickCancel, OnClickInvite, OnClickFight, OnClickViewGuild, OnClickTeam,
            OnRefresh);
}

using namespace LocText::Tournament;

static constexpr LocText::Text profileButton{"locid.profile.title", "Profile"},
    removeButton{"locid.tour.remove", "Remove"}, leaveButton{"locid.tour.leave", "Leave"};

void TournamentDetailView::OnCreated() {
    TournamentView::OnCreated();
    myPlayer->onClick.Add(this, &TournamentDetailView::OpenMenu);
}

void TournamentDetailView::OnFirstFrame() {
    // Guild data is followed too, because ShowButtons compares the tournament's guild with the
    // player's own.
    Follow<TournamentsData, TournamentPlayersData, AllUserGuildData>(this, &TournamentDetailView::Fill);
    DefaultTeam::Follow(this, &TournamentDetailView::ShowTeam);
    // If the player returns from the queue without a battle, the host may have removed them.
    HomeEvents::AddListener(HomeEventId::OnPopPage, this, [this] {
        // The listener also hears of pages closed while this one isn't active, when a reread would
        // be of no use.
        if (IsActive()) Refresh();
    });
}

void TournamentDetailView::OnBeforeShow(const TournamentDetailViewData& opened) {
    viewData = opened;
    // The menu and the notice may still belong to the tournament that was open before, so both go
    // before Fill shows the new one.
    menu->Close();
    notice->GetObject()->SetActive(false);
    Fill();
    // Fill has set `data` to the tournament from the list of all tournaments if that is newer than the loaded
    // one. It contains the current number of players, but not who they are.
    const auto& loaded = viewData.data;
    // Testing `loaded` first matters: without players, Fill returns early and `data` isn't set for
    // this tournament. For example, 8 loaded players against a current count of 9 force a new
    // read.
    const bool isListOutdated = loaded && std::ssize(loaded->players) != data->currentPlayers;
    const bool isJustLoaded = opened.data != nullptr;
    // Tests what the caller passed, not viewData.data, which Fill may have taken from the store.
    // Stored players are shown at once but still go through Read, which is only forced if the
    // counts differ.
    if (!isJustLoaded) Read(isListOutdated);
}

void TournamentDetailView::Read(bool isForced) {
    // The id is captured by value because another tournament may be open when the answer arrives;
    // its page mustn't show this failure. A failure is also ignored while players are on display.
    // Success needs no step here, since Fill takes the players from the store.
    const auto onRead = [this, id = viewData.id](const TournamentPlayers& read) {
        const bool hasFailed = read.tournament.id == 0;
        const bool isOtherOpen = id != viewData.id;
        const bool isShown = viewData.data != nullptr;
        if (!hasFailed || isOtherOpen || isShown) return;
        static constexpr LocText::Text failed{"locid.tour.not_read", "This tournament couldn't be read."};
        notice->Show(failed(), {this, &TournamentDetailView::OnRefresh});
    };
    notice->GetObject()->SetActive(false);
    TournamentService::GetPlayers(viewData.id, {this, onRead}, {.isForced = isForced, .showsLoading = true});
}

void TournamentDetailView::OnRefresh() {
    Read(true);
}

// Unlike OnRefresh, this passes no callback and doesn't ask for the loading display, so a failed
// read puts no notice on the page.
void TournamentDetailView::Refresh() {
    Fill();
    TournamentService::GetPlayers(viewData.id, {}, {.isForced = true});
}

void TournamentDetailView::Fill() {
    // Must be noted before the lookup below fills viewData.data. The table then jumps to the top
    // only when players first appear, and later updates leave the scroll position alone.
    const bool wasEmpty = !viewData.data;
    // If the store has nothing for this id, the players that the caller passed stay in use.
    if (const auto known = GameServerAPI::Store()->GetTournamentPlayers()->Get(viewData.id))
        viewData.data = known;
    content->SetActive(viewData.data != nullptr);
    // Returning here leaves `data` as it was, possibly null or from the tournament shown before.
    // The content is hidden in that case.
    if (!viewData.data) return;
    notice->GetObject()->SetActive(false);
    // The list of all tournaments may be newer, and know that this one was cancelled.
    const Tour listed = GameServerAPI::Store()->GetTournaments()->Get(viewData.id);
    // With equal times the loaded tournament wins. A newer listed one replaces only the
    // tournament's own fields, such as its state and player count; the table still shows the
    // loaded players.
    const bool isNewer = listed && listed->updatedAt > viewData.data->updatedAt;
    const Tour loaded(viewData.data, &viewData.data->tournament); // shares ownership of the whole data
    Setup(isNewer ? listed : loaded);
    tmpTotalPlayers->SetText(LocText::Format("locid.tour.players", {data->currentPlayers, data->maxPlayers}));
    ShowTable();
    ShowButtons();
    if (wasEmpty) table->JumpTo(0);
}

// Needs viewData.data to be set. The result points into its list of players, so use it at once and
// don't keep it beyond the next Fill, which may replace that list.
const TournamentPlayer* TournamentDetailView::FindMyself() const {
    const auto& players = viewData.data->players;
    const auto me = GameServerAPI::Store()->GetLoginData();
    const auto found = std::ranges::find_if(
        players, [&](const TournamentPlayer& player) { return me->IsMe(player.clientId); });
    return found == players.end() ? nullptr : &*found;
}

void TournamentDetailView::ShowTable() {
    const auto menuOwners =
        std::ranges::count(viewData.data->players, menu->GetId(), &TournamentPlayer::clientId);
    if (menuOwners == 0) menu->Close(); // its player may have left
    const auto fillRow = [this](TournamentRow& row, const TournamentLine& line) {
        row.Show(*data, line);
        // Set replaces the handler where Add would append one, so a row that is filled again for
        // another player still opens the menu once per click.
        row.player->onClick.Set(this, &TournamentDetailView::OpenMenu);
        // Title rows have no player and pass an empty id.
        menu->OnRowFilled(row.player.Get(), line.player ? line.player->clientId : "");
    };
    table->Show<TournamentRow>(MakeTournamentTable(*viewData.data), fillRow);
    const TournamentPlayer* me = FindMyself();
    myPlayer->GetObject()->SetActive(me != nullptr);
    if (me) myPlayer->Setup(*data, *me);
}

void TournamentDetailView::ShowButtons() {
    const TournamentState state = TournamentService::GetState(*data);
    const bool isWaiting = state == TournamentState::NotStarted;
    const bool isJoined = TournamentService::IsJoined(data->id);
    const bool isMine = TournamentService::IsMine(*data);
    const bool isFighting = isJoined && state == TournamentState::Running;
    // An empty guildId means that the tournament isn't tied to a guild, so anybody may join.
    const bool isForOtherGuild = !data->guildId.empty() && data->guildId != GuildService::MyGuild().guildID;
    const struct {
        SceneObject* object;
        // While the tournament waits, at most one of join, leave and view guild is shown. A host
        // who has joined gets no leave button, only cancel if the configuration allows it; a host
        // who hasn't joined can see both cancel and join. Once it runs, only the fight button and
        // the team panel can remain.
        bool isShown;
    } elements[] = {{buttonCancel, TournamentService::GetConfig().cancelable && isWaiting && isMine},
                    {buttonJoin, !isJoined && isWaiting && !isForOtherGuild},
                    {buttonLeave, isJoined && isWaiting && !isMine},
                    {buttonViewGuild, !isJoined && isWaiting && isForOtherGuild},
                    {buttonFight->GetObject(), isFighting},
                    {teamPanel, isFighting}};
    for (const auto& [object, isShown] : elements) CommonExtensions::SetActive(object, isShown);
    const TournamentPlayer* me = FindMyself(); // may be null even if the player has joined
    // With 10 battles allowed, the button is available after 9 and no longer after 10. If the
    // player isn't in the loaded list, it stays available, because the number of battles is
    // unknown.
    buttonFight->SetAvailable(!me || me->totalBattles < data->maxBattles);
    tmpMessage->SetText(FindMessage(isJoined, isForOtherGuild));
}

// An empty text means that the buttons say enough: the player can fight, or can join.
std::string TournamentDetailView::FindMessage(bool isJoined, bool isForOtherGuild) const {
    switch (TournamentService::GetState(*data)) {
    case TournamentState::Cancelled:
        return TourCancelled();
    case TournamentState::Ended:
        return TourEnded();
    case TournamentState::Running:
        return isJoined ? "" : CantJoinStartedMessage();
    case TournamentState::NotStarted:
        if (isJoined) return NotStartedMessage();
        return isForOtherGuild ? JoinGuildMessage() : "";
    }
    return "";
}

// The two conditions are separate. If an active team is set but DefaultTeam has none to give,
// neither the team nor the hint about a missing one is shown.
void TournamentDetailView::ShowTeam() {
    const auto mine = DefaultTeam::Get();
    team->GetObject()->SetActive(mine != nullptr);
    noTeam->SetActive(LocalPlayerProfile::Instance()->GetCommonData().activeTeam.empty());
    if (mine) team->Set(*mine, 1.1f);
}

void TournamentDetailView::OnClickTeam() {
    UIManager::Instance()->Show(ViewNames::MyTeams,
                                {.initData = LocalPlayerProfile::Instance()->GetCommonData().activeTeam});
}

void TournamentDetailView::OnClickFight() {
    const MMRequest request{.matchMode = MMRequest::MatchMode::UserTournament, .tournamentID = data->id};
    UIManager::Instance()->Show(ViewNames::HomeMatchMaking,
                                {.initData = MatchMakingData{request}, .tapFaderToClose = false});
}

void TournamentDetailView::OnClickViewGuild() {
    ViewDoor::OpenPage(ViewNames::Guild, data->guildId);
}

void TournamentDetailView::OnClickInvite() {
    static constexpr LocText::Text invitation{"locid.tour.invitation", "Tournament: {N}"};
    const std::string link =
        fmt::format("{}?f=tour&q={}", RemoteConfigRoot::Current().common.ByEnvironment(), data->id);
    // The toast appears only if ShareText returns true, while the analytics event is sent in both
    // cases.
    if (Sharing::ShareText(invitation({link}))) ToastHelper::Show(LocText::Get("locid.text_copied"));
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:tournament-share"));
}

void TournamentDetailView::OpenMenu(const TournamentPlayerView* row) {
    const bool isMe = GameServerAPI::Store()->GetLoginData()->IsMe(row->GetId());
    // Hosts can remove all players but themselves. Everybody else can only leave.
    const bool isHost = TournamentService::IsMine(*data);
    const bool hasRight = isHost ? !isMe : isMe;
    const bool canRemove = hasRight && TournamentService::GetState(*data) == TournamentState::NotStarted;
    // With the profile as the only choice left, a click opens it directly instead of a menu.
    if (!canRemove) return OnViewProfile(row->GetId());
    // Leaving and removing share one handler; OnRemove compares the id again to choose the
    // matching question.
    menu->Open(row, row->GetId(),
               {{profileButton(), {this, &TournamentDetailView::OnViewProfile}},
                {isMe ? leaveButton() : removeButton(), {this, &TournamentDetailView::OnRemove}}});
}

void TournamentDetailView::OnViewProfile(const std::string& id) {
    UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{id}});
}

void TournamentDetailView::ConfirmAndSend(const std::string& title, const std::string& message,
                                          const PopupOptions& buttons, const ActionPtr& action,
                                          const ActionCallback& onDone) {
    // The id is copied now, so the reread asks for the tournament that was changed even if the
    // page shows another one by then.
    const auto reread = [id = data->id] { return StoreActions::Tour_GetDetail(id); };
    // The tournament may have changed meanwhile, or only the answer was lost and the host was refunded.
    const auto onFailed = [this] {
        Refresh();
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    };
    // Runs when the popup is answered. Without a yes nothing is sent, and neither onDone nor
    // onFailed is called.
    const auto onConfirmed = [this, reread, onFailed, action, onDone](bool isSure) {
        if (isSure) change.Send({action}, onDone, {.reread = reread, .onFailed = {this, onFailed}});
    };
    UIManager::Instance()->ShowConfirmPopup(title, message, {this, onConfirmed}, buttons);
}

void TournamentDetailView::OnClickLeave() {
    OnRemove(GameServerAPI::Store()->GetLoginData()->userId);
}

void TournamentDetailView::OnRemove(const std::string& id) {
    // Leaving is the same action as removing somebody, only with the player's own id, so just the
    // question and the button text differ.
    const ActionPtr action = StoreActions::Tour_KickMember(data->id, id, true);
    if (GameServerAPI::Store()->GetLoginData()->IsMe(id))
        return ConfirmAndSend(ConfirmLeave(), ConfirmLeaveMessage(), {.confirmText = leaveButton()}, action);
    ConfirmAndSend(ConfirmRemovePlayer(), ConfirmRemovePlayerMessage(), {.confirmText = removeButton()},
                   action);
}

void TournamentDetailView::OnClickCancel() {
    static constexpr LocText::Text title{"tour.cancel_confirm_tit", "Cancel the tournament?"},
        message{"tour.cancel_confirm_msg",
                "Nobody can join or play it any more. You get your prize money back."},
        button{"locid.tour.cancel", "Cancel it"}, keep{"locid.tour.keep", "Keep it"};
    // Copies the id, because `data` may point to another tournament when the answer arrives.
    const auto onDone = [id = data->id] {
        ToastHelper::Show(LocText::Success());
        // The answer doesn't contain the changed tournament.
        TournamentService::GetTournament(id, {}, {.isForced = true});
        // The prize money goes back to the host, so the balance has to be read again.
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    };
    ConfirmAndSend(title(), message(), {.confirmText = button(), .cancelText = keep()},
                   StoreActions::Tour_Cancel(data->id), {this, onDone});
}
