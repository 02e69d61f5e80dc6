#pragma once

#include "matchmaking/views/BaseQueuingView.h"
#include "matchmaking/views/MatchMakingData.h"
#include "ui/framework/ViewOf.h"

class Label;
class TeamAvatarView;

/// The queue of every mode in which players meet: brings a team into it and tells how the search goes. That
/// of the arena goes on while the player looks around; the others lie over their mode's screen until it ends.
class HomeMatchMakingView : public ViewOf<MatchMakingData, BaseQueuingView> {
protected:
    void OnBeforeShow(const MatchMakingData& data) override;
    void OnShown() override;
    void OnFrame() override;
    void OnHided() override;
    bool OnBack() override;

    void ShowProgress(std::string_view textKey) override;

private:
    friend Reflection;

    bool IsForArena() const { return data.request.matchMode == MMRequest::MatchMode::PvP; }
    /// The matchmaking takes a moment after each arrival at home before it accepts requests.
    void RequestWhenReady();

    Ref<Label> title;
    Ref<SceneObject> arenaTip;
    Ref<TeamAvatarView> myTeamAvatar;
    Ref<Label> currentProgressMessage;
    // The signs beside it, and what the player can do meanwhile
    Ref<SceneObject> searching;
    Ref<SceneObject> found;
    Ref<SceneObject> hideHint;

    MatchMakingData data;
    /// Until then the request waits for the matchmaking.
    double requestDeadline = 0;
};
