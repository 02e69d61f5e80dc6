/*
 * Turns simple gestures into input events for the stage and runs a frame after each one. Presses,
 * moves, releases, keys and text all pass through Do, and taps and drags are made of those.
 * PlaceOf supplies the screen positions that the gestures take.
 */
#include "Hands.h"

#include "engine/core/Frame.h"
#include "engine/core/RectTransform.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/Collider.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"

namespace {

// Prefers the middle of the rectangle, then the collider's offset centre, since an object's own
// position may lie off its visible or touchable part.
Vec2 FindCenter(const SceneObject& object) {
    if (const RectTransform* rect = object.GetRectTransform()) return rect->GetWorldRect().Center();
    if (const Collider* collider = object.GetComponent<Collider>())
        return collider->GetTransform()->ToWorld(collider->offset);
    return object.GetTransform()->GetPosition();
}

} // namespace

void Hands::Do(InputEvent event) {
    Stage::Inject(std::move(event));
    Frame::Run(1.0 / 60);
}

void Hands::Press(Vec2 place, int finger) {
    Do({.type = InputEvent::Type::PointerDown, .finger = finger, .position = place});
}

void Hands::Move(Vec2 place, int finger) {
    Do({.type = InputEvent::Type::PointerMove, .finger = finger, .position = place});
}

void Hands::Release(Vec2 place, int finger) {
    Do({.type = InputEvent::Type::PointerUp, .finger = finger, .position = place});
}

void Hands::Tap(Vec2 place, int finger) {
    Press(place, finger);
    Release(place, finger);
}

void Hands::Drag(Vec2 from, Vec2 to, int finger) {
    // The last of the ten moves ends exactly at the target, so the release doesn't jump. With the
    // press and the release, a drag takes 12 frames, or 0.2 s.
    constexpr int steps = 10;
    Press(from, finger);
    for (int i = 1; i <= steps; ++i) Move(Lerp(from, to, static_cast<float>(i) / steps), finger);
    Release(to, finger);
}

void Hands::Press(Key key, bool withShift) {
    // Down and up are separate events, so the key is held for one frame.
    for (const auto type : {InputEvent::Type::KeyDown, InputEvent::Type::KeyUp})
        Do({.type = type, .key = key, .shift = withShift});
}

void Hands::Type(std::string text) {
    Do({.type = InputEvent::Type::Text, .text = std::move(text)});
}

Vec2 Hands::PlaceOf(const SceneObject& object) {
    const Vec2 center = FindCenter(object);
    // The centre is in world space. It goes into the canvas's own space first and from there to
    // the screen.
    if (const Canvas* canvas = Canvas::Of(&object))
        return canvas->GetToScreen() * canvas->GetTransform()->ToLocal(center);
    // Objects outside a canvas are seen through the main camera. Without one, the world position
    // is returned unchanged.
    const SceneCamera* camera = SceneCamera::GetMain();
    return camera ? camera->WorldToScreen(center) : center;
}
