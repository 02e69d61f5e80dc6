/*
 * Asks for the place of a card on a scaled canvas, a sign on a camera canvas and a figure in the
 * world, and expects a hit test at that place to find the object.
 */
#include "Hands.h"

#include "TouchScreen.h"
#include "engine/stage/Collider.h"
#include "engine/stage/SceneCamera.h"
#include "engine/ui/Button.h"

namespace {

using HandsTest = TouchScreen;

/// Hands have to touch objects where the player sees them: on canvases of any scale, and in the world.
TEST_F(HandsTest, HitObjectsOnAnyCanvasAndInTheWorld) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->GetTransform()->SetPosition({3, 1});
    eye->AddComponent<SceneCamera>()->halfHeight = 2;

    // One unit of this canvas now covers two pixels, so canvas units can't pass for pixels.
    canvas->GetComponent<Canvas>()->SetScaleFactor(2);
    SceneObject* board = SceneObject::CreateRect("Board");
    board->AddComponent<Canvas>()->SetMode(Canvas::Mode::Camera);
    SceneObject* card = AddImage("card", {300, 100, 100, 100});
    SceneObject* sign = AddImage("sign", {100, 100, 100, 100}, board);
    SceneObject* figure = SceneObject::Create("figure");
    figure->GetTransform()->SetPosition({4, 1});
    // The collider's centre is at (4, 2), not at the figure's own position.
    figure->AddComponent<Collider>()->offset = {0, 1};
    Frame::Run(0);

    for (SceneObject* object : {card, sign, figure}) {
        const auto hit = EventSystem::HitAll(PlaceOf(*object));
        EXPECT_THAT(hit, testing::Contains(object)) << object->name;
    }
}

} // namespace
