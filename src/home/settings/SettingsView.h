#pragma once

#include "ui/framework/BaseUIView.h"

class SoundSlider;
class Toggle;

/// The settings: volumes, picture quality, the account, and buttons to log out and to quit the game.
class SettingsView : public BaseUIView {
public:
    // Called by the layout's controls.
    void OnChangeMobileInputToggle(bool isOn);
    void OnChangeQualityToggle(bool isSharp);
    void OnDefaultButtonClicked();
    void OnTermsButtonClicked();
    void OnClickZemboID();
    void OnClickConnectZembo();
    void OnClickUpgrade2Web3();
    void OnExitButtonClicked();

protected:
    void OnCreated() override;
    void OnBeforeShow(const Any& data) override;
    void OnHided() override;

private:
    friend Reflection;

    void SyncVolumes();

    Ref<SoundSlider> musicSlider;
    Ref<SoundSlider> sfxSlider;
    Ref<Toggle> mobileModeToggle;
    /// Whether to load high-resolution pictures. A change takes effect at the next start; a toast says so
    /// when the view closes.
    Ref<Toggle> qualityToggle;
    bool wasSharp = false;
    Ref<SceneObject> btnLogout;
    Ref<SceneObject> btnConnectZemboID;
    Ref<SceneObject> zemboConnected;
    Ref<SceneObject> panelUpgrade2Web3;
};
