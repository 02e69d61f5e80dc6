#pragma once

#include "matchmaking/views/BaseQueuingView.h"
#include "matchmaking/views/MatchMakingData.h"
#include "ui/framework/ViewOf.h"

class Label;
class TeamAvatarView;

/// The search for an opponent, for all PvP modes: joins the mode's queue and shows the progress. An arena
/// search continues while the view is closed; in other modes, closing it cancels the search.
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
    /// Requests the battle as soon as the matchmaking accepts requests, which takes a moment after the home
    /// scene has been loaded.
    void RequestWhenReady();

    Ref<Label> title;
    Ref<SceneObject> arenaTip;
    Ref<TeamAvatarView> myTeamAvatar;
    Ref<Label> currentProgressMessage;
    // Icons beside the message, and a hint that the player may close the view
    Ref<SceneObject> searching;
    Ref<SceneObject> found;
    Ref<SceneObject> hideHint;

    MatchMakingData data;
    /// When to send the request even if the matchmaking isn't ready.
    double requestDeadline = 0;
};
