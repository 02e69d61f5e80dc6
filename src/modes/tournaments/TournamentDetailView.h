/*
 * Declares the page that shows one tournament and acts on it. Opening stores the request in
 * viewData, Fill completes it from the store, and the Show methods draw the result. Clicks on a
 * player lead through OpenMenu to the profile or to OnRemove, and changes to the server all pass
 * through ConfirmAndSend.
 */
#pragma once

#include "modes/tournaments/TournamentDetailViewData.h"
#include "modes/tournaments/TournamentView.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>

class EntryList;
class FightButton;
class ListNotice;
class RowMenu;
class TeamAvatarView;
class TournamentPlayerView;
struct PopupOptions;

/// The page of a tournament: its rules on the left, its players grouped by reward on the right, and the
/// buttons for what the player can do now.
class TournamentDetailView : public ViewOf<TournamentDetailViewData, TournamentView> {
public:
    // Called by the layout
    void OnClickLeave();
    void OnClickCancel();
    void OnClickInvite();
    void OnClickFight();
    void OnClickViewGuild();
    void OnClickTeam();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnBeforeShow(const TournamentDetailViewData& opened) override;
    // Forces a read with the loading display, and a notice if nothing can be shown.
    void OnRefresh() override;
    // Redraws what is known, then forces a read without either.
    void Refresh() override;

private:
    friend Reflection;

    void Fill();
    void Read(bool isForced);
    void ShowTable();
    void ShowButtons();
    void ShowTeam();
    std::string FindMessage(bool isJoined, bool isForOtherGuild) const;
    // Null if the player isn't among the loaded players, even if they count as joined.
    const TournamentPlayer* FindMyself() const;

    void OpenMenu(const TournamentPlayerView* row);
    void OnViewProfile(const std::string& id);
    void OnRemove(const std::string& id);
    void ConfirmAndSend(const std::string& title, const std::string& message, const PopupOptions& buttons,
                        const ActionPtr& action, const ActionCallback& onDone = {});

    Ref<SceneObject> content;
    Ref<ListNotice> notice;
    Ref<EntryList> table;
    Ref<TournamentPlayerView> myPlayer;
    Ref<RowMenu> menu;
    Ref<TeamAvatarView> team;
    Ref<SceneObject> teamPanel;
    Ref<SceneObject> noTeam;
    Ref<SceneObject> buttonJoin;
    Ref<SceneObject> buttonLeave;
    Ref<SceneObject> buttonViewGuild;
    Ref<FightButton> buttonFight;
    Ref<SceneObject> buttonCancel;
    Ref<Label> tmpMessage;
    Ref<Label> tmpTotalPlayers;

    // Holds the players as loaded; the inherited `data` may be a newer tournament from the list.
    TournamentDetailViewData viewData;
    ServerChange change;
};
