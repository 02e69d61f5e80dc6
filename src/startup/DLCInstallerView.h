#pragma once

#include "content/packs/DLCInstaller.h"
#include "ui/framework/ViewOf.h"

class Label;
class LoadingBar;

/// Data for DLCInstallerView
struct GameDlcInstallerViewData {
    std::vector<DLCManager::MetaPtr> requiredMetaStack;
    Callback<> onFinished;
};

/// Installs the content packs and shows the progress. The texture quality setting decides between large and
/// small pictures. If a step keeps failing, the player can retry or quit.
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
