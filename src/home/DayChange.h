#pragma once

#include "ui/loading/BaseBoostrapScene.h"

class HomeScene;

/// At midnight, checks the player in for the new day and reloads what it changes.
class DayChange : public Component, public IBootstrapLauncher {
protected:
    void OnFrame() override;

private:
    friend Reflection;

    void BeginDay();

    Ref<HomeScene> home;
};
