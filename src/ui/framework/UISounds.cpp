#include "ui/framework/UISounds.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "engine/core/Frame.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "ui/framework/LayerType.h"

namespace {

/// Due in this frame; none without any.
const char* sound = nullptr;
/// Whether the player has clicked or gone back in this frame.
bool isPlayersDoing = false;

void OnClick(SceneObject& object) {
    const auto* widget = object.GetComponent<Selectable>();
    if (!widget) return;
    isPlayersDoing = true;
    sound = widget->IsUsable() ? "UI/Click" : "UI/Error";
}

void Play() {
    auto* audio = Locator<IAudioService>::Instance();
    if (sound && audio) audio->PlaySfxSound(sound);
    sound = nullptr;
    isPlayersDoing = false;
}

[[maybe_unused]] const bool listens = [] {
    EventSystem::onClick.Add(&OnClick);
    EventSystem::onBack.Add([](bool&) { isPlayersDoing = true; });
    Frame::Add(Frame::Step::LateUpdates, &Play);
    return true;
}();

} // namespace

void UISounds::OnViewOpens(LayerType layer) {
    // Messages come by themselves.
    if (layer == LayerType::Sytem || (layer == LayerType::Panel && isPlayersDoing)) sound = "UI/Popup";
}

void UISounds::OnViewLeaves(LayerType layer) {
    if ((layer == LayerType::Sytem || layer == LayerType::Panel) && isPlayersDoing) sound = "UI/Back";
}
