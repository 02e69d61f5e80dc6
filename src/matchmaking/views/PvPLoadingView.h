#pragma once

#include "ui/loading/BaseLoadingView.h"

class CardBattleStage;
class ProfileCard;
class TeamAvatarView;

/// The versus screen, shown while a battle loads: two players, or in a replay two teams. The first side is
/// always the player's own, or that of the friend they are watching.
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
