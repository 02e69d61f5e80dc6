#pragma once

#include "content/packs/DLCInstaller.h"
#include "engine/core/Component.h"

class Label;

/// Shows how the content's pieces fit together, without an account: the remote configuration, its packs, and
/// then another scene. See assets/scenes/UpdateDataSample.xml.
class UpdateDataBootstrap_Sample : public Component, private DLCInstaller::Face {
public:
    std::string singleEndpoint; ///< Where the remote configuration lies.
    std::vector<std::string> packNames;
    std::string nextScene;

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    Task<> Run();
    /// What went wrong; empty once the packs are known.
    Task<std::string> FetchRemoteConfig();

    void ShowPack(const std::string& text) override;
    void ShowStep(const std::string& text, float progress) override;
    /// It gives up after the installer's own tries.
    void OnTrouble(const ApiError& error, Callback<> retry) override;

    DLCInstaller installer{*this};
    Ref<Label> packText;
    Ref<Label> processText;
};
