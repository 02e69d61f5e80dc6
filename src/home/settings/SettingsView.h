#pragma once

#include "ui/framework/BaseUIView.h"

class SoundSlider;
class Toggle;

/// Volumes, pictures and the account, and the ways out of the game.
class SettingsView : public BaseUIView {
public:
    // For the layout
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
    /// Sharp pictures. They are loaded at the next start, which the player is told when he has decided.
    Ref<Toggle> qualityToggle;
    bool wasSharp = false;
    Ref<SceneObject> btnLogout;
    Ref<SceneObject> btnConnectZemboID;
    Ref<SceneObject> zemboConnected;
    Ref<SceneObject> panelUpgrade2Web3;
};
