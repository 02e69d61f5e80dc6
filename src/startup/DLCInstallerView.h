#pragma once

#include "content/packs/DLCInstaller.h"
#include "ui/framework/ViewOf.h"

class Label;
class LoadingBar;

/// What the DLCInstallerView is shown with.
struct GameDlcInstallerViewData {
    std::vector<DLCManager::MetaPtr> requiredMetaStack;
    Callback<> onFinished;
};

/// Shows how far the content has come, in the quality that the player's device can bear. What fails again and
/// again is left to the player: another try, or leave.
class DLCInstallerView : public ViewOf<GameDlcInstallerViewData>, private DLCInstaller::Face {
protected:
    void OnBeforeShow(const GameDlcInstallerViewData& data) override;
    void OnShown() override;
    bool OnBack() override { return false; }

private:
    friend Reflection;

    bool IsHighQuality() const override;
    void ShowPack(const std::string& text) override;
    void ShowStep(const std::string& text, float progress) override;
    void OnTrouble(const ApiError& error, Callback<> retry) override;

    Task<> Run();

    GameDlcInstallerViewData viewData;
    DLCInstaller installer{*this};

    Ref<Label> packText;
    Ref<Label> stepText;
    Ref<LoadingBar> bar;
};
