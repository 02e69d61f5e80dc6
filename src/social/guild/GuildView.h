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

/// The page of one guild: its sign and numbers, who is there, and what its members do together. It is opened
/// with a guild's id, which a link may give together with the password, or without one for the player's own.
class GuildView : public BaseGuildView {
public:
    // For the layout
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
    /// Asks for what isn't known yet.
    void Load();
    void Reset();
    void RequestGuild(FetchMode mode);
    void FinishLoading();
    void OnLoadingFailed();
    void UpdateContent();
    void UpdateRights();

    void AskPassword(const std::string& warning = "");
    void ClosePrompt();
    void Join(const std::string& typed);
    void SendAndHide(const ActionPtr& action);

    Ref<SceneObject> content; ///< All that is seen once the guild is known.
    Ref<LoadingCircle> waiting;
    Ref<ListNotice> notice;
    Ref<TabPages> pages;
    std::vector<Ref<SceneObject>> memberObjects; ///< For those who belong to it.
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
    Ref<CommonPromt> passwordPrompt; ///< While it asks for the password.
    ServerChange change;
};
