/*
 * Runs the page of one guild, from loading it to joining, leaving and deleting. Opening stores an
 * ID and asks for both the guild and the player's own membership; with an empty ID, the second
 * answer decides between the player's guild and the search. The page is drawn from the store:
 * UpdateContent compares the store's copy with `shownGuild` and then updates the buttons. Changes
 * go out through `change`, and a failure leads to a refresh.
 */
#include "social/guild/GuildView.h"

#include "app/text/RichText.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "social/chat/GuildChatView.h"
#include "social/guild/GuildCreateViewData.h"
#include "social/guild/GuildService.h"
#include "social/guild/GuildTreasuryPanel.h"
#include "social/guild/members/GuildMembersView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/ViewDoor.h"
#include "ui/loading/BasePage.h"
#include "ui/loading/ListNotice.h"
#include "ui/widgets/choices/CommonPromt.h"
#include "ui/widgets/choices/TabPages.h"
#include "ui/widgets/motion/LoadingCircle.h"

#include <algorithm>

// `pages` isn't listed because OnCreated gets it with GetComponent.
REFLECT(GuildView, BaseGuildView) {
    FIELDS(content, waiting, notice, memberObjects, tmpTabMembers, membersView, guildChat, treasury,
           buttonJoin, buttonJoinPass, buttonExit, buttonSetting, buttonRefresh);
    METHODS(OnClickJoin, OnClickExit, OnClickDelete, OnClickSetting, OnClickSearch, OnClickLeaderboard,
            OnClickDonation, OnClickSupports, OnClickLogs, OnRefresh);
}

static const std::string& MyId() {
    return GameServerAPI::Store()->GetLoginData()->userId;
}

void GuildView::OnCreated() {
    BaseGuildView::OnCreated();
    pages = GetComponent<TabPages>();
    // UpdateContent needs all three: the guild for the content, the player's membership for the
    // buttons, and the members for the online count in the tab.
    Follow<AllGuildData, AllUserGuildData, AllGuildMembersData>(this, &GuildView::UpdateContent);
}

void GuildView::OnBeforeShow(const Any& data) {
    if (!AccountMode::IsWeb3Mode()) return Hide();
    // The data is a guild's ID, or a list of its ID and its password.
    const std::vector<std::string> onlyId = {data.Get<std::string>()};
    auto texts = data.Get<std::vector<std::string>>(onlyId);
    // Makes sure that both entries exist. A plain ID "g7" becomes {"g7", ""}, so the password is
    // empty.
    texts.resize(2);
    // Must come before OpenGuild, as it clears `guildId`. It also forgets the previous guild, so
    // that UpdateContent doesn't take a guild that isn't loaded yet for a disbanded one.
    Reset();
    password = texts[1];
    pages->Open("overview");
    OpenGuild(texts[0]);
}

void GuildView::OnHided() {
    Reset();
}

// Clearing `guildId` also disowns requests under way: the callback in RequestGuild finds another
// ID than the one it asked for, and UpdateContent returns at once.
void GuildView::Reset() {
    guildId.clear();
    shownGuild = nullptr;
    ClosePrompt();
    CommonExtensions::SetActive(content, false);
}

// An empty ID stands for the player's own guild. The members view is then set up on the second
// call, when OnMyGuildChecked passes the real ID.
void GuildView::OpenGuild(const std::string& id) {
    guildId = id;
    if (!id.empty()) membersView->Setup(id);
    Load();
}

// Runs twice for the player's own guild, first without an ID and then from OpenGuild with it. The
// second time, OnMyGuildChecked stops because `guildId` is set, which ends the cycle.
void GuildView::Load() {
    CommonExtensions::SetActive(notice, false);
    CommonExtensions::SetActive(waiting, true);
    if (!guildId.empty()) RequestGuild(FetchMode::Auto);
    GuildService::CheckMyGuild({this, &GuildView::OnMyGuildChecked});
}

void GuildView::OnMyGuildChecked(const UserGuild& mine) {
    // Without a response, the player's rights aren't known.
    if (!mine.updatedAt.IsSet()) return OnLoadingFailed();
    if (!guildId.empty() || !IsOpen()) return; // meanwhile, a guild was opened or the page was closed
    // Starts over with the ID, so that the guild itself gets requested too.
    if (mine.HasGuild()) return OpenGuild(mine.guildID);
    if (!IsFreezing()) return OnClickSearch();
    // While the page is frozen, it mustn't open the search, so it continues once it is back.
    Later::Call(Until([this] { return !IsFreezing(); }), {this, &GuildView::Load});
}

void GuildView::RequestGuild(FetchMode mode) {
    buttonRefresh->SetInteractable(false);
    const int timeout = RemoteConfigRoot::Current().guild.cacheGuildTimeout;
    // Has to be read before the request, to tell later whether the store's copy was replaced.
    const auto known = GuildService::GetGuild(guildId, {}, FetchMode::Get);
    const bool isFresh = known && !known->IsOutdated(timeout);
    // Decides what it means to get `known` back. With Auto and a fresh copy, that's the normal
    // result; with Fetch, or with an outdated copy, it means that no response came.
    const bool asksServer = mode != FetchMode::Auto || !isFresh; // as in GetGuild
    const auto onGuild = [this, asked = guildId, known, asksServer](const AllGuildData::Guild& guild) {
        // The page may have been closed or moved on to another guild since the request.
        if (asked != guildId) return;
        // If a request fails, GetGuild passes on the known copy. A response would have replaced that copy,
        // even if nothing had changed.
        const bool hasFailed = !guild || (asksServer && guild == known);
        if (hasFailed) {
            OnLoadingFailed();
        } else {
            FinishLoading();
        }
    };
    GuildService::GetGuild(guildId, {this, onGuild}, mode);
}

void GuildView::FinishLoading() {
    buttonRefresh->SetInteractable(true);
    UpdateContent();
    // UpdateContent hides the circle only if there is a guild to show, so it's done here for the
    // other cases.
    CommonExtensions::SetActive(waiting, false);
}

// FinishLoading comes first because it brings `shownGuild` up to date. If the store still has a
// copy, that stays on screen and a toast is enough; otherwise the notice offers to load again.
void GuildView::OnLoadingFailed() {
    FinishLoading();
    if (shownGuild) {
        ToastHelper::Show(LocText::Guild::Failed());
    } else {
        notice->Show(LocText::Guild::Failed(), {this, &GuildView::Load});
    }
}

// Also handles failed joining, leaving and deleting, where the membership must be fetched again to
// show the right buttons.
void GuildView::OnRefresh() {
    if (!shownGuild) return Load();
    GuildService::GetUserGuild(MyId(), {}, FetchMode::Fetch); // updates the store, which this page follows
    membersView->ForceRefresh();
    // A hidden panel can be skipped, since it reloads when it appears.
    if (treasury->GetObject()->IsActiveInTree()) treasury->Reload();
    if (guildChat->IsActiveAndEnabled()) guildChat->Reload();
    RequestGuild(FetchMode::Fetch);
}

// Works only with what the store has and sends no request for the guild, so it can run after any
// change.
void GuildView::UpdateContent() {
    if (guildId.empty()) return;
    const auto guild = GuildService::GetGuild(guildId, {}, FetchMode::Get);
    if (!guild && shownGuild) return Hide(); // the guild was disbanded
    // A change to the members or the membership leaves the guild's copy as it was, so only the
    // rights are updated then.
    if (guild && guild != shownGuild) Setup(*guild);
    shownGuild = guild;
    CommonExtensions::SetActive(content, shownGuild != nullptr);
    if (!shownGuild) return;
    CommonExtensions::SetActive(waiting, false);
    CommonExtensions::SetActive(notice, false);
    UpdateRights();
}

// Needs `shownGuild` to be set, so UpdateContent calls it last.
void GuildView::UpdateRights() {
    const UserGuild mine = GuildService::MyGuild();
    const bool isMine = mine.guildID == guildId;
    for (const Ref<SceneObject>& object : memberObjects) CommonExtensions::SetActive(object, isMine);
    if (isMine) ClosePrompt(); // members don't need the password any more
    const bool isChatOpen = pages->GetPage() && pages->GetPage()->GetObject()->name == "chat";
    // A player who has just left or been removed mustn't stay on the chat tab.
    if (!isMine && isChatOpen) pages->Open("overview");

    // Until the membership is known, neither join button appears. After that, a player without a
    // guild sees exactly one of them, depending on whether the guild has a password.
    const bool canJoin = mine.updatedAt.IsSet() && !mine.HasGuild();
    buttonJoin->GetObject()->SetActive(canJoin && !shownGuild->passwordRequired);
    buttonJoinPass->GetObject()->SetActive(canJoin && shownGuild->passwordRequired);
    // A full guild, say with 30 of 30 members, keeps its button visible but disabled.
    for (Button* join : {buttonJoin.Get(), buttonJoinPass.Get()})
        join->SetInteractable(shownGuild->memberCounts < shownGuild->memberLimits);
    buttonExit->GetObject()->SetActive(isMine && mine.CanLeave());
    buttonSetting->GetObject()->SetActive(isMine && mine.CanEditGuild());
    UpdateMemberTab(isMine);
}

// With 3 of 12 members online, the player's own guild gets "Members (3)"; other guilds get the
// plain "Members".
void GuildView::UpdateMemberTab(bool isMine) {
    static constexpr LocText::Text members{"locid.guild.members", "Members"},
        online{"locid.guild.members_online", "Members <color=positive-dark>({N})</color>"};
    const auto all = GuildService::GetMembers(guildId, {}, FetchMode::Get);
    const auto count = std::ranges::count_if(all->items, &GuildMember::IsOnline);
    // The order matters: for other guilds, CheckWhoIsOnline isn't even called.
    const bool isOnlineKnown = isMine && GuildService::CheckWhoIsOnline(guildId);
    tmpTabMembers->SetText(isOnlineKnown ? online({static_cast<int>(count)}) : members());
}

void GuildView::OnClickJoin() {
    if (shownGuild->passwordRequired) {
        AskPassword();
    } else {
        Join("");
    }
}

// Called for the first try and again by Join after a refusal, then with a warning. The field
// starts with the password from the link or from the last try.
void GuildView::AskPassword(const std::string& warning) {
    static constexpr LocText::Text placeholder{"locid.guild.password_placeholder", "Enter password..."};
    const CommonPromtData question{.closable = true,
                                   .hideOnSubmit = false,
                                   .title = LocText::Guild::JoinPrivateGuild(),
                                   .message = Letters::Replace(LocText::Guild::JoinPrivateGuildMessage(),
                                                               "{n}", RichText::StripTags(shownGuild->name)),
                                   .warning = warning,
                                   .button = LocText::Guild::Join(),
                                   .defaultValue = password,
                                   .placeholder = placeholder(),
                                   .onSubmit = {this, &GuildView::Join}};
    // The prompt stays open on submit, so after a refusal it is filled again instead of opening a
    // second one on top.
    if (passwordPrompt && passwordPrompt->IsOpen()) return passwordPrompt->Setup(question);
    passwordPrompt = dynamic_cast<CommonPromt*>(
        UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question}));
}

void GuildView::ClosePrompt() {
    if (passwordPrompt && passwordPrompt->IsOpen()) passwordPrompt->Hide();
    passwordPrompt = nullptr;
}

/// Finds out whether joining or leaving has worked although the response was lost.
static ActionPtr RereadMyGuild() {
    return StoreActions::Guild_CheckUserGuild(MyId());
}

// Remembers the input before sending, so that AskPassword can offer it again. On success, the
// reloaded membership reaches UpdateRights through the store, which closes the prompt and shows
// the members' parts.
void GuildView::Join(const std::string& typed) {
    password = typed;
    Callback<const std::string&> onRefused;
    if (shownGuild->passwordRequired) onRefused = {this, &GuildView::AskPassword};
    change.Send(
        {StoreActions::Guild_Join(guildId, password)}, {this, [] { GuildService::ReloadMyGuild(); }},
        {.reread = &RereadMyGuild, .onFailed = {this, &GuildView::OnRefresh}, .onRefused = onRefused});
}

void GuildView::OnClickExit() {
    const auto onAnswer = [this](bool isSure) {
        if (isSure) SendAndHide(StoreActions::Guild_Leave());
    };
    UIManager::Instance()->ShowOptionConfirmPopup(
        LocText::Guild::LeaveConfirm(), LocText::Guild::LeaveConfirmMessage(), LocText::Guild::Leave(),
        LocText::Cancel(), {this, onAnswer});
}

void GuildView::OnClickDelete() {
    const auto onAnswer = [this](bool isSure) {
        if (isSure) SendAndHide(StoreActions::Guild_Delete());
    };
    UIManager::Instance()->ShowOptionConfirmPopup(
        LocText::Guild::DeleteConfirm(), LocText::Guild::DeleteConfirmMessage(), LocText::Guild::Delete(),
        LocText::Cancel(), {this, onAnswer});
}

// Shared by leaving and deleting. The page closes only on success; after a failure it stays open
// and refreshes.
void GuildView::SendAndHide(const ActionPtr& action) {
    change.Send({action}, {this, [this] { Hide(); }},
                {.reread = &RereadMyGuild, .onFailed = {this, &GuildView::OnRefresh}});
}

void GuildView::OnClickSetting() {
    // Passing the guild makes the form edit it instead of founding a new one.
    UIManager::Instance()->Show(ViewNames::GuildCreate, {.initData = GuildCreateViewData{shownGuild}});
}
void GuildView::OnClickDonation() {
    UIManager::Instance()->Show(ViewNames::GuildDonation);
}
void GuildView::OnClickSupports() {
    UIManager::Instance()->Show(ViewNames::GuildVault);
}

// Besides the button, OnMyGuildChecked comes here for players without a guild.
void GuildView::OnClickSearch() {
    ViewDoor::OpenPage(ViewNames::GuildSearch);
    Hide();
}
void GuildView::OnClickLeaderboard() {
    ViewDoor::OpenPage(ViewNames::GuildLeaderboard);
    Hide();
}

void GuildView::OnClickLogs() {
    static constexpr LocText::Text logs{"locid.guild.logs", "Logs"},
        soon{"locid.guild.logs_soon", "Coming soon!"};
    UIManager::Instance()->ShowMessagePopup(logs(), soon());
}
