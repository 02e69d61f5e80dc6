#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/people/BaseGuildView.h"

#include <string>
#include <vector>

class Button;
class CommonPromt;
class GuildChatView;
class GuildMembersView;
class GuildTreasuryPanel;
class Label;
class ListNotice;
class LoadingCircle;
class TabPages;
enum class FetchMode;
struct UserGuild;

/// The page of a guild, with an overview, its members and its chat. Its data is the guild's id; if that's
/// empty, it shows the player's own guild. Links can add the password.
class GuildView : public BaseGuildView {
public:
    // Called by the layout
    void OnClickJoin();
    void OnClickExit();
    void OnClickDelete();
    void OnClickSetting();
    void OnClickSearch();
    void OnClickLeaderboard();
    void OnClickDonation();
    void OnClickSupports();
    void OnClickLogs();
    void OnRefresh() override;

protected:
    void OnCreated() override;
    void OnBeforeShow(const Any& data) override;
    void OnHided() override;

private:
    friend Reflection;

    void OnMyGuildChecked(const UserGuild& mine);
    void OpenGuild(const std::string& id);
    /// Loads the guild and finds out what the player may do there.
    void Load();
    void Reset();
    void RequestGuild(FetchMode mode);
    void FinishLoading();
    void OnLoadingFailed();
    void UpdateContent();
    void UpdateRights();
    void UpdateMemberTab(bool isMine);

    void AskPassword(const std::string& warning = "");
    void ClosePrompt();
    void Join(const std::string& typed);
    void SendAndHide(const ActionPtr& action);

    Ref<SceneObject> content; ///< everything that needs the guild's data
    Ref<LoadingCircle> waiting;
    Ref<ListNotice> notice;
    Ref<TabPages> pages;
    std::vector<Ref<SceneObject>> memberObjects; ///< only for its members
    Ref<Label> tmpTabMembers;
    Ref<GuildMembersView> membersView;
    Ref<GuildChatView> guildChat;
    Ref<GuildTreasuryPanel> treasury;
    Ref<Button> buttonJoin;
    Ref<Button> buttonJoinPass;
    Ref<Button> buttonExit;
    Ref<Button> buttonSetting;
    Ref<Button> buttonRefresh;

    std::string guildId;
    AllGuildData::Guild shownGuild;
    std::string password;
    Ref<CommonPromt> passwordPrompt; ///< the latest one; it may be closed
    ServerChange change;
};
