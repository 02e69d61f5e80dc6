#include "ui/framework/UISounds.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "engine/core/Frame.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "ui/framework/LayerType.h"

namespace {

/// The sound for this frame, or null.
const char* sound = nullptr;
/// Whether the player has clicked or gone back in this frame.
bool hasPlayerActed = false;

void OnClick(SceneObject& object) {
    const auto* widget = object.GetComponent<Selectable>();
    if (!widget) return;
    hasPlayerActed = true;
    sound = widget->IsUsable() ? "UI/Click" : "UI/Error";
}

void Play() {
    auto* audio = Locator<IAudioService>::Instance();
    if (sound && audio) audio->PlaySfxSound(sound);
    sound = nullptr;
    hasPlayerActed = false;
}

[[maybe_unused]] const bool listens = [] {
    EventSystem::onClick.Add(&OnClick);
    EventSystem::onBack.Add([](bool&) { hasPlayerActed = true; });
    Frame::Add(Frame::Step::LateUpdates, &Play);
    return true;
}();

} // namespace

void UISounds::OnViewOpens(LayerType layer) {
    // Messages often open by themselves, and always get a sound.
    if (layer == LayerType::Sytem || (layer == LayerType::Panel && hasPlayerActed)) sound = "UI/Popup";
}

void UISounds::OnViewCloses(LayerType layer) {
    if ((layer == LayerType::Sytem || layer == LayerType::Panel) && hasPlayerActed) sound = "UI/Back";
}
