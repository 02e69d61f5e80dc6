#include "economy/wheel/WheelButton.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "economy/wheel/WheelService.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/AlertNumberController.h"
#include "ui/widgets/texts/TimeLeft.h"
#include "ui/widgets/triggers/ButtonOpenUI.h"

REFLECT(WheelButton, Component) {
    FIELDS(notify, timer);
}

void WheelButton::OnFirstFrame() {
    if (!RemoteConfigRoot::Current().wheel.enable) return GetObject()->SetActive(false);
    WheelService::Instance()->onLoaded.Add(this, &WheelButton::Setup);
    timer->onEnded.Add(this, &WheelButton::Load);
    SignalHub::Bind<PlayerChangedSignal>(this, &WheelButton::Load);
    Load();
}

void WheelButton::Load() {
    Setup();
    WheelService::Instance()->LoadData({});
}

void WheelButton::Setup() {
    const UserWheelData* wheel = WheelService::Instance()->GetWheelData();
    notify->SetDot(wheel && wheel->readyToSpin);
    CommonExtensions::SetActive(timer, wheel);
    if (wheel) timer->Show(TimeLeft::NextMidnight());
    // If the player is on another page now, the wheel doesn't open when they return. New players are an
    // exception: they see the wheel after they have chosen their first team on such a page.
    const bool isFirstSpinReady = wheel && wheel->readyToSpin && wheel->todaySpins == 0;
    const bool isNewcomer = !DefaultTeam::Get();
    isAboutToOpen = isFirstSpinReady && (IsInFront() || isNewcomer);
}

bool WheelButton::IsInFront() const {
    return UIManager::Instance()->GetCurrentView() == GetComponentInParents<BaseUIView>();
}

void WheelButton::OnFrame() {
    if (!isAboutToOpen || firstTimeShown || !DefaultTeam::Get() || !IsInFront()) return;
    firstTimeShown = true;
    Inside<ButtonOpenUI>(*this).OnClick();
}
