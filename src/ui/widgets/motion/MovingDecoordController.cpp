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
    const Vec2 repeat = root->GetSprite()->GetSize();
    constexpr Vec2 speed = {9.5f, 28.5f};
    way += speed * Clock::Delta();
    way = {std::fmod(way.x, repeat.x), std::fmod(way.y, repeat.y)};
    // One more sprite at the lower left than there is room for.
    root->GetRectTransform()->SetOffsets(way - repeat, way);
}
