#include "ui/widgets/motion/MovingDecoordController.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"

REFLECT(MovingDecoordController, Component) {
    FIELDS(root);
}

void MovingDecoordController::OnFrame() {
    if (!root->GetSprite()) return;
    const Vec2 spriteSize = root->GetSprite()->GetSize();
    constexpr Vec2 speed = {9.5f, 28.5f};
    drift += speed * Clock::Delta();
    drift = {std::fmod(drift.x, spriteSize.x), std::fmod(drift.y, spriteSize.y)};
    // The pattern starts up to one sprite beyond the lower left corner, so that no gap appears there.
    root->GetRectTransform()->SetOffsets(drift - spriteSize, drift);
}
