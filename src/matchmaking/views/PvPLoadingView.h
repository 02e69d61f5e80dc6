#pragma once

#include "ui/loading/BaseLoadingView.h"

class CardBattleStage;
class ProfileCard;
class TeamAvatarView;

/// The versus screen. Two sides come in and meet while their battle loads: two players, or in a replay two
/// teams. The player's own side is always the first, or that of the friend whom he watches.
class PvPLoadingView : public BaseLoadingView {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void SetupPlayers(const CardBattleStage& stage);
    void SetupTeams(const CardBattleStage& stage);
    void PlayEntrance();

    Ref<TeamAvatarView> firstTeam;
    Ref<TeamAvatarView> secondTeam;
    Ref<ProfileCard> firstPlayer;
    Ref<ProfileCard> secondPlayer;

    // What moves
    Ref<SceneObject> firstSide;
    Ref<SceneObject> secondSide;
    Ref<SceneObject> versus;
};
