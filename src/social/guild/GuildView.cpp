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
    Follow<AllGuildData, AllUserGuildData, AllGuildMembersData>(this, &GuildView::Fill);
}

void GuildView::OnBeforeShow(const Any& data) {
    if (!AccountMode::IsWeb3Mode()) return Hide();
    auto texts = data.Get<std::vector<std::string>>({data.Get<std::string>()});
    texts.resize(2);
    Forget();
    password = texts[1];
    pages->Open("overview");
    Open(texts[0]);
}

void GuildView::OnHided() {
    Forget();
}

void GuildView::Forget() {
    guildId.clear();
    shown = nullptr;
    ClosePrompt();
    CommonExtensions::SetActive(content, false);
}

void GuildView::Open(const std::string& id) {
    guildId = id;
    if (!id.empty()) membersView->Setup(id);
    Begin();
}

void GuildView::Begin() {
    CommonExtensions::SetActive(notice, false);
    CommonExtensions::SetActive(waiting, true);
    if (!guildId.empty()) Read(FetchMode::Auto);
    GuildService::CheckMyGuild({this, &GuildView::OnMyGuildChecked});
}

void GuildView::OnMyGuildChecked(const UserGuild& mine) {
    // Nobody knows then what the player may do here.
    if (!mine.updatedAt.IsSet()) return OnRead(true);
    if (!guildId.empty() || !IsOpen()) return;
    if (mine.HasGuild()) return Open(mine.guildID);
    if (!IsFreezing()) return OnClickSearch();
    // Who has gone on isn't called back.
    Later::Call(Until([this] { return !IsFreezing(); }), {this, &GuildView::Begin});
}

void GuildView::Read(FetchMode mode) {
    buttonRefresh->SetInteractable(false);
    const int timeout = RemoteConfigRoot::Current().guild.cacheGuildTimeout;
    const auto known = GuildService::GetGuild(guildId, {}, FetchMode::Get);
    const bool isEnough = mode == FetchMode::Auto && known && !known->IsOutdated(timeout);
    const auto tell = [this, asked = guildId, known, isEnough](const AllGuildData::Guild& guild) {
        // When the server's answer doesn't come, it is what was known before.
        if (asked == guildId) OnRead(!guild || (guild == known && !isEnough));
    };
    GuildService::GetGuild(guildId, {this, tell}, mode);
}

void GuildView::OnRead(bool hasFailed) {
    buttonRefresh->SetInteractable(true);
    Fill();
    CommonExtensions::SetActive(waiting, false);
    if (!hasFailed) return;
    if (shown) return ToastHelper::Show(LocText::Guild::Failed());
    notice->Show(LocText::Guild::Failed(), {this, &GuildView::Begin});
}

void GuildView::OnRefresh() {
    if (!shown) return Begin();
    GuildService::GetUserGuild(MyId(), {}, FetchMode::Fetch);
    membersView->ForceRefresh();
    if (treasury->GetObject()->IsActiveInTree()) treasury->Read();
    if (guildChat->IsActiveAndEnabled()) guildChat->Reload();
    Read(FetchMode::Fetch);
}

void GuildView::Fill() {
    if (guildId.empty()) return;
    const auto guild = GuildService::GetGuild(guildId, {}, FetchMode::Get);
    if (!guild && shown) return Hide(); // it was disbanded
    if (guild && guild != shown) Setup(*guild);
    shown = guild;
    CommonExtensions::SetActive(content, shown != nullptr);
    if (!shown) return;
    CommonExtensions::SetActive(waiting, false);
    CommonExtensions::SetActive(notice, false);
    ShowRights();
}

void GuildView::ShowRights() {
    const UserGuild mine = GuildService::MyGuild();
    const bool isMine = mine.guildID == guildId;
    for (const Ref<SceneObject>& object : memberObjects) CommonExtensions::SetActive(object, isMine);
    if (isMine) ClosePrompt();
    if (!isMine && pages->GetPage() && pages->GetPage()->GetObject()->name == "chat") pages->Open("overview");

    const bool canJoin = mine.updatedAt.IsSet() && !mine.HasGuild();
    buttonJoin->GetObject()->SetActive(canJoin && !shown->passwordRequired);
    buttonJoinPass->GetObject()->SetActive(canJoin && shown->passwordRequired);
    for (Button* join : {buttonJoin.Get(), buttonJoinPass.Get()})
        join->SetInteractable(shown->memberCounts < shown->memberLimits);
    buttonExit->GetObject()->SetActive(isMine && mine.CanLeave());
    buttonSetting->GetObject()->SetActive(isMine && mine.CanSetting());

    static constexpr LocText::Text members{"locid.guild.members", "Members"},
        online{"locid.guild.members_online", "Members <color=positive-dark>({N})</color>"};
    const auto all = GuildService::GetMembers(guildId, {}, FetchMode::Get);
    const auto count = std::ranges::count_if(all->items, &GuildMember::IsOnline);
    const bool isCounted = isMine && GuildService::CheckWhoIsOnline(guildId);
    tmpTabMembers->SetText(isCounted ? online({static_cast<int>(count)}) : members());
}

void GuildView::OnClickJoin() {
    shown->passwordRequired ? AskPassword() : Join("");
}

void GuildView::AskPassword(const std::string& warning) {
    static constexpr LocText::Text placeholder{"locid.guild.password_placeholder", "Enter password..."};
    const CommonPromtData question{.closable = true,
                                   .hideOnSubmit = false,
                                   .title = LocText::Guild::JoinPrivateGuild(),
                                   .message = Letters::Replace(LocText::Guild::JoinPrivateGuildMessage(),
                                                               "{n}", RichText::StripTags(shown->name)),
                                   .warning = warning,
                                   .button = LocText::Guild::Join(),
                                   .defaultValue = password,
                                   .placeholder = placeholder(),
                                   .onSubmit = {this, &GuildView::Join}};
    if (prompt && prompt->IsActive()) return prompt->Setup(question);
    prompt = dynamic_cast<CommonPromt*>(
        UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question}));
}

void GuildView::ClosePrompt() {
    if (prompt && prompt->IsActive()) prompt->Hide();
    prompt = nullptr;
}

/// After a lost answer.
static ActionPtr RereadMyGuild() {
    return StoreActions::Guild_CheckUserGuild(MyId());
}

void GuildView::Join(const std::string& typed) {
    password = typed;
    Callback<const std::string&> onRefused;
    if (shown->passwordRequired) onRefused = {this, &GuildView::AskPassword};
    change.Send(
        {StoreActions::Guild_Join(guildId, password)}, {this, [] { GuildService::CheckMyGuild({}, true); }},
        {.reread = &RereadMyGuild, .onFailed = {this, &GuildView::OnRefresh}, .onRefused = onRefused});
}

void GuildView::OnClickExit() {
    UIManager::Instance()->ShowOptionConfirmPopup(
        LocText::Guild::LeaveConfirm(), LocText::Guild::LeaveConfirmMessage(), LocText::Guild::Leave(),
        LocText::Cancel(), {this, [this](bool isSure) {
                                if (isSure) Quit(StoreActions::Guild_Leave());
                            }});
}

void GuildView::OnClickDelete() {
    UIManager::Instance()->ShowOptionConfirmPopup(
        LocText::Guild::DeleteConfirm(), LocText::Guild::DeleteConfirmMessage(), LocText::Guild::Delete(),
        LocText::Cancel(), {this, [this](bool isSure) {
                                if (isSure) Quit(StoreActions::Guild_Delete());
                            }});
}

void GuildView::Quit(const ActionPtr& how) {
    change.Send({how}, {this, [this] { Hide(); }},
                {.reread = &RereadMyGuild, .onFailed = {this, &GuildView::OnRefresh}});
}

void GuildView::OnClickSetting() {
    UIManager::Instance()->Show(ViewNames::GuildCreate, {.initData = GuildCreateViewData{shown}});
}
void GuildView::OnClickDonation() {
    UIManager::Instance()->Show(ViewNames::GuildDonation);
}
void GuildView::OnClickSupports() {
    UIManager::Instance()->Show(ViewNames::GuildVault);
}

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
