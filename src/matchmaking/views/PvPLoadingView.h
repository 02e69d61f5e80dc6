#pragma once

#include "ui/loading/BaseLoadingView.h"

class CardBattleStage;
class ProfileCard;
class TeamAvatarView;

/// The versus screen, shown while a battle loads: two players, or in a replay two teams. The left side
/// belongs to the player or to the friend they are watching; in other battles, to the first team.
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

    // The animated parts
    Ref<SceneObject> firstSide;
    Ref<SceneObject> secondSide;
    Ref<SceneObject> versus;
};
