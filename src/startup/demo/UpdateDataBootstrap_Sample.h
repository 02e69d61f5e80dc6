#pragma once

#include "content/packs/DLCInstaller.h"
#include "engine/core/Component.h"

class Label;

/// Shows how the parts of content loading work together, without an account: loads the remote configuration,
/// installs its packs and opens another scene. See assets/scenes/UpdateDataSample.xml.
class UpdateDataBootstrap_Sample : public Component, private DLCInstaller::Face {
public:
    std::string singleEndpoint; ///< Address of the remote configuration
    std::vector<std::string> packNames;
    std::string nextScene;

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    Task<> Run();
    /// Returns an error message, or an empty text if the packs are known.
    Task<std::string> FetchRemoteConfig();

    void ShowPack(const std::string& text) override;
    void ShowStep(const std::string& text, float progress) override;
    /// Only shows the error. `retry` isn't called, so the installation stops.
    void OnTrouble(const ApiError& error, Callback<> retry) override;

    DLCInstaller installer{*this};
    Ref<Label> packText;
    Ref<Label> processText;
};
