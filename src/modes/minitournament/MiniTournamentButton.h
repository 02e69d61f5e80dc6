#pragma once

#include "engine/core/Component.h"

class AlertNumberController;
class Image;
class Label;
class TimeLeft;

/// The way from home into the mini tournament, while there is one: how long it lasts, how far the player is,
/// and how full his piggy. Its object stays on and only holds the button.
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
