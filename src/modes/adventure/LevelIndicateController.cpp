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

void LevelIndicateController::SetShown(bool value) {
    GetObject()->SetActive(value);
}

void LevelIndicateController::GoTo(Vec2 place) {
    RectTransform* rect = GetRectTransform();
    const Vec2 from = rect->GetAnchoredPosition();
    Tween::StopAll(this);
    if (!GetObject()->IsActive()) {
        SetShown(true);
        rect->SetAnchoredPosition(place);
        return Hop(this);
    }
    if (from == place) return Hop(this);
    // Figures are drawn looking to the left.
    vexoAvatar->GetTransform()->SetLocalScale({place.x < from.x ? 1.0f : -1.0f, 1});
    constexpr float height = 130;
    Tween::Value(this, 0.0f, 1.0f, 0.4f,
                 [=](float part) {
                     const Vec2 way = from + (place - from) * part;
                     rect->SetAnchoredPosition({way.x, way.y + 4 * height * part * (1 - part)});
                 })
        .Unscaled()
        .Then(this, [this] { Hop(this); });
}
