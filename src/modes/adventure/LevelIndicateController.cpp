/*
 * Places the figure at a stage or lets it leap there, depending on whether it's visible. After
 * Hide, the next GoTo puts it straight at its goal; otherwise, a tween carries it there from its
 * current position. Each way ends with a hop.
 */
#include "modes/adventure/LevelIndicateController.h"

#include "engine/animation/Tween.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/widgets/motion/Hop.h"

REFLECT(LevelIndicateController, Component) {
    FIELDS(vexoAvatar);
}

void LevelIndicateController::SetInfo(const std::string& vexoId) {
    if (vexoAvatar->GetVexoId() != vexoId) vexoAvatar->SetData(vexoId, true);
}

void LevelIndicateController::Hide() {
    GetObject()->SetActive(false);
}

void LevelIndicateController::GoTo(Vec2 place) {
    RectTransform* rect = GetRectTransform();
    const Vec2 from = rect->GetAnchoredPosition();
    // A leap may still be under way. The new one continues from the point in the air read above,
    // and two tweens would fight over the position.
    Tween::StopAll(this);
    if (!GetObject()->IsActive()) {
        GetObject()->SetActive(true);
        rect->SetAnchoredPosition(place);
        return Hop(this);
    }
    if (from == place) return Hop(this);
    // Unscaled figures look to the left.
    vexoAvatar->GetTransform()->SetLocalScale({place.x < from.x ? 1.0f : -1.0f, 1});
    const auto leap = [=](float progress) {
        constexpr float height = 130;
        const Vec2 ground = from + (place - from) * progress;
        // A quarter of the way gives 4 * 130 * 0.25 * 0.75 = 97.5; both ends give 0.
        const float aboveGround = 4 * height * progress * (1 - progress); // a parabola: `height` halfway
        rect->SetAnchoredPosition({ground.x, ground.y + aboveGround});
    };
    constexpr float seconds = 0.4f;
    Tween::Value(this, 0.0f, 1.0f, seconds, leap).Unscaled().Then(this, [this] { Hop(this); });
}
