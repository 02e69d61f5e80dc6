#pragma once

#include "ui/loading/BaseBoostrapScene.h"

class HomeScene;

/// When a new day begins, checks the player in for it and reloads the data that depends on the day.
class DayChange : public Component, public IBootstrapLauncher {
protected:
    void OnFrame() override;

private:
    friend Reflection;

    void BeginDay();

    Ref<HomeScene> home;
};
