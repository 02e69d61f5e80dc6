/*
 * Averages the unscaled frame time and prints it in a label that is built when the display is
 * first switched on. The averaging also runs while the display is off.
 */
#include "ui/widgets/motion/FPSSettings.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

#include <limits>

REFLECT(FPSSettings, Component) {
    FIELDS(displayFps);
}

void FPSSettings::OnFrame() {
    // Each frame closes a tenth of the gap: after an average of 0.016, a frame of 0.036 gives
    // 0.018.
    deltaTime += (Clock::UnscaledDelta() - deltaTime) * 0.1f; // a moving average, easier to read
    if (label) label->GetObject()->SetActive(displayFps);
    if (!displayFps) return;
    if (!label) {
        SceneObject* sheet = SceneObject::CreateRect("fps", GetObject());
        sheet->AddComponent<Canvas>()->SetSortingOrder(std::numeric_limits<int>::max());
        label = SceneObject::CreateRect("text", sheet)->AddComponent<Label>();
        label->GetRectTransform()->Read("fill");
        label->SetColor({0, 0, 0.5f, 1});
        label->isPointerTarget = false;
    }
    // A stage height of 1080 gives size 21. Setting it in each frame lets it follow a resize.
    label->Set<&TextStyle::size>(std::floor(Stage::GetSize().y * 2 / 100));
    label->SetText(fmt::format("{:.1f} ms ({:.0f} fps)", deltaTime * 1000, 1 / deltaTime));
}
