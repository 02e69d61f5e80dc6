#pragma once

#include "engine/core/Component.h"

class AlertNumberController;
class Image;
class Label;
class TimeLeft;

/// The home screen's button for the mini tournament, if there is one. It shows the remaining time and
/// the player's progress. The component is on the button's parent, which stays active, so it can show
/// the button again.
class MiniTournamentButton : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override { Fetch(); }

private:
    friend Reflection;

    void Fetch();
    void Refresh();

    Ref<SceneObject> button;
    Ref<AlertNumberController> badge;
    Ref<Image> piggy;
    Ref<Image> league;
    Ref<TimeLeft> timeLeft;
    Ref<Label> textWins;
    Ref<Label> textBattles;

    bool isFetching = false;
};
