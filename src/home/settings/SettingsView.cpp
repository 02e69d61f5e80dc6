/*
 * Fills the controls from AudioManager, the device's profile and the account each time the view is
 * about to be shown, and passes changes on as soon as the player makes them. The sliders write to
 * AudioManager, the toggles to LocalPlayerProfile, so there is no step that applies or cancels.
 * Closing the view writes the preferences and compares the quality toggle with wasSharp, which was
 * recorded at the opening.
 */
#include "home/settings/SettingsView.h"

#include "app/audio/AudioManager.h"
#include "config/AppFlags.h"
#include "config/Services.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/platform/Browser.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Toggle.h"
#include "home/HomeSession.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/config/AccountMode.h"
#include "store/config/RemoteConfigState.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/SoundSlider.h"

REFLECT(SettingsView, BaseUIView) {
    FIELDS(musicSlider, sfxSlider, mobileModeToggle, qualityToggle, btnLogout, btnConnectZemboID,
           zemboConnected, panelUpgrade2Web3);
    METHODS(OnChangeMobileInputToggle, OnChangeQualityToggle, OnDefaultButtonClicked, OnTermsButtonClicked,
            OnClickZemboID, OnClickConnectZembo, OnClickUpgrade2Web3, OnExitButtonClicked);
}

namespace Quality {
constexpr int low = 1, high = 2;
}

void SettingsView::OnCreated() {
    musicSlider->onValueChanged = [](int percent) {
        AudioManager::Instance()->SetGlobalMusicVolume(percent);
    };
    sfxSlider->onValueChanged = [](int percent) { AudioManager::Instance()->SetGlobalSfxVolume(percent); };
}

// The toggles are set silently because these values are already stored: showing them is not a
// change by the player.
void SettingsView::OnBeforeShow(const Any&) {
    SyncVolumes();
    const LocalPlayerProfile::HeaderData& device = LocalPlayerProfile::Instance()->GetHeaderData();
    mobileModeToggle->SetValueSilently(device.mobileInput);
    // A stored value of 2 or more counts as sharp, while the toggle itself writes only 1 or 2.
    wasSharp = device.textureQuality >= Quality::high;
    qualityToggle->SetValueSilently(wasSharp);

    // Both conditions must hold: the feature is switched on and the login data has an identity
    // address. Exactly one of the two objects below is visible as a result.
    const bool isLinked =
        AppFlags::IsZemboIdEnabled && !GameServerAPI::Store()->GetLoginData()->identityAddress.empty();
    zemboConnected->SetActive(isLinked);
    btnConnectZemboID->SetActive(!isLinked);
    panelUpgrade2Web3->SetActive(AccountMode::IsWeb2Mode());
    // Logging out would have no effect: the launcher would sign the player in again.
    btnLogout->SetActive(!AppFlags::LauncherMode);
}

void SettingsView::SyncVolumes() {
    musicSlider->SyncValue(AudioManager::Instance()->GlobalMusicVolume());
    sfxSlider->SyncValue(AudioManager::Instance()->GlobalSfxVolume());
}

void SettingsView::OnHided() {
    Preferences::Save(); // keeps the volumes even if the client crashes
    // The toggle is compared with its state at the opening, so switching it on and off again shows
    // no toast. The preferences are saved above this return because volumes may have changed even
    // if the quality did not.
    if (qualityToggle->GetValue() == wasSharp) return;
    ToastHelper::Show(LocText::Get("locid.settings.sharp.later", "The pictures change at the next start."));
}

void SettingsView::OnChangeMobileInputToggle(bool isOn) {
    LocalPlayerProfile::Instance()->SetMobileInput(isOn);
}

void SettingsView::OnChangeQualityToggle(bool isSharp) {
    LocalPlayerProfile::Instance()->SetTextureQuality(isSharp ? Quality::high : Quality::low);
}

// Resets the volumes only; both toggles keep their values. SyncVolumes must come last, since it
// reads back from AudioManager what the sliders should show.
void SettingsView::OnDefaultButtonClicked() {
    AudioManager::Instance()->SetGlobalMusicVolume(80);
    AudioManager::Instance()->SetGlobalSfxVolume(100);
    SyncVolumes();
}

void SettingsView::OnTermsButtonClicked() {
    Browser::Open(Services::Get("termsUrl"));
}

void SettingsView::OnClickZemboID() {
    Browser::Open(GameServerAPI::Store()->GetRemoteConfigState()->ZemboIdUrl());
}

void SettingsView::OnClickConnectZembo() {
    UIManager::Instance()->ShowMessagePopup(
        LocText::Get("locid.settings.hello", "Hello!"),
        LocText::Get("locid.settings.connect.msg",
                     "Log out and continue with Zembo to play with your Zembo ID."));
}

void SettingsView::OnClickUpgrade2Web3() {
    UIManager::Instance()->Show(ViewNames::UpgradeAccount);
}

void SettingsView::OnExitButtonClicked() {
    HomeSession::AskToExit();
}
