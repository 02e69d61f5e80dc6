/*
 * Keeps one pinned index in the device's preferences and spreads it through a static event. A
 * toggle that turns on calls PinQuickMode, which saves the index and raises the event, and
 * OnPinChanged then updates panels and toggles. Enabling the component sends the saved index along
 * the same path.
 */
#include "home/ChooseGameMode.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Toggle.h"

REFLECT(ChooseGameMode, Component) {
    FIELDS(quickModes, pinButtons);
}

static constexpr const char* selectedKey = "selectedQuickMode";

Event<int> ChooseGameMode::OnCurrentChanged;

void ChooseGameMode::PinQuickMode(int index) {
    Preferences::SetInt(selectedKey, index);
    OnCurrentChanged(index);
}

static Toggle* FindToggle(const Ref<SceneObject>& pin) {
    return pin ? pin->GetComponentInChildren<Toggle>(true) : nullptr;
}

void ChooseGameMode::OnCreated() {
    for (int i = 0; i < std::ssize(pinButtons); ++i) {
        Toggle* toggle = FindToggle(pinButtons[static_cast<std::size_t>(i)]);
        if (!toggle) continue;
        toggle->onValueChanged.Set(toggle, [i](bool isOn) {
            // Turning a toggle off is ignored, so it never changes the saved mode.
            if (isOn) PinQuickMode(i);
        });
    }
    OnCurrentChanged.Add(this, &ChooseGameMode::OnPinChanged);
}

void ChooseGameMode::OnEnabled() {
    PinQuickMode(Preferences::GetInt(selectedKey, 0));
}

void ChooseGameMode::OnPinChanged(int index) {
    // An index that this client doesn't know mustn't hide all panels.
    const int shown = CommonExtensions::GetOrDefault(quickModes, index) ? index : 0;
    for (int i = 0; i < std::ssize(quickModes); ++i)
        CommonExtensions::SetActive(quickModes[static_cast<std::size_t>(i)], i == shown);
    // If this notified, ticking a toggle would call PinQuickMode again from within its own event,
    // and the fallback to 0 would overwrite the saved index.
    constexpr bool notifies = false;
    for (int i = 0; i < std::ssize(pinButtons); ++i) {
        Toggle* toggle = FindToggle(pinButtons[static_cast<std::size_t>(i)]);
        CommonExtensions::SetToggle(toggle, i == shown, notifies);
    }
}
