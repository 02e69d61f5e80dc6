#pragma once

#include "models/battle/BattlePvPHistoriesData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class FriendChanges;
class HistoryTeamView;
class Image;
class Label;

/// A battle in the history: the player's team on the left, the opponent's on the right, and the result.
class MatchHistoryEntry : public DynamicScrollerCellView {
public:
    using Battle = BattlePvPHistoriesData::Battle;

    void Show(const Battle& battle);

    // Called by the layout's buttons.
    void OnReplayButtonClicked();
    void OnShare();
    void AddFriend();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    // `myIndex` is the index of the player's team: 0 or 1.
    void ShowTeams(int myIndex);
    void ShowResult(int myIndex);
    void ShowMode();
    void ShowAddFriend();
    bool CanAddFriend() const;

    Ref<HistoryTeamView> myTeam;
    Ref<HistoryTeamView> otherTeam;
    Ref<SceneObject> victory;
    Ref<SceneObject> defeat;
    Ref<SceneObject> draw;
    Ref<Image> modeIcon;
    Ref<Label> modeText;
    Ref<Label> timeText;
    Ref<Label> idText;
    Ref<SceneObject> addFriendButton;
    Ref<SceneObject> waiting;

    Battle battleData;
    std::string opponentId;
    /// Belongs to the enclosing screen. All rows share it.
    Ref<FriendChanges> friendChanges;
};
