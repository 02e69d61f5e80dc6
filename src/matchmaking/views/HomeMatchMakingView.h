#pragma once

#include "matchmaking/views/BaseQueuingView.h"

class Label;
class TeamAvatarView;

/// The arena's queue: brings the player's default team into it and tells how the search goes.
class HomeMatchMakingView : public BaseQueuingView {
protected:
    void OnEnabled() override { SetupMyTeam(); }
    void OnShown() override;
    void OnFrame() override;
    void OnHided() override;

    void ShowProgress(std::string_view textKey) override;

private:
    friend Reflection;

    void SetupMyTeam();
    /// The matchmaking takes a moment after each arrival at home before it accepts requests.
    void RequestWhenReady();

    Ref<TeamAvatarView> myTeamAvatar;
    Ref<Label> currentProgressMessage;
    // The signs beside it, and what the player can do meanwhile
    Ref<SceneObject> searching;
    Ref<SceneObject> found;
    Ref<SceneObject> hideHint;

    /// Until then the request waits for the matchmaking.
    double requestUntil = 0;
};
