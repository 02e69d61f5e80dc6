/*
 * Checks that canvases cover the screen, follow the camera or stand in the world, and that hit
 * tests agree with that. The fixture converts the screen into a canvas's own units and compares it
 * with the canvas's rectangle, and it turns the objects hit at a pixel into a list of names. The
 * tests move parents, cameras or the stage and then ask both helpers again.
 */
#include "TouchScreen.h"

#include "engine/stage/Collider.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/ui/CanvasScaler.h"

using testing::ElementsAre;

namespace {

class CanvasTest : public TouchScreen {
protected:
    /// The area of the screen in the canvas's own units.
    static Rect ScreenIn(const SceneObject* object) {
        const Canvas& one = *object->GetComponent<Canvas>();
        const Affine toCanvas = one.GetToScreen().Inverse();
        // Going back through the inverse makes the result independent of the canvas's scale,
        // rotation and position, so one comparison serves overlay and camera canvases.
        return Rect::FromCorners(toCanvas * Vec2(), toCanvas * Stage::GetSize());
    }
    static void ExpectToFill(const SceneObject* object) {
        const Rect own = object->GetRectTransform()->GetRect();
        const Rect screen = ScreenIn(object);
        EXPECT_NEAR(own.x, screen.x, 0.01f);
        EXPECT_NEAR(own.y, screen.y, 0.01f);
        EXPECT_NEAR(own.width, screen.width, 0.01f);
        EXPECT_NEAR(own.height, screen.height, 0.01f);
    }
    static std::vector<std::string> Find(Vec2 pixel) {
        std::vector<std::string> names;
        for (const SceneObject* object : EventSystem::HitAll(pixel)) names.push_back(object->name);
        return names;
    }
};

TEST_F(CanvasTest, FillsTheScreenWhateverItsParent) {
    SceneObject* holder = SceneObject::Create("holder");
    holder->GetTransform()->SetLocalPosition({30, 7});
    SceneObject* inside = SceneObject::CreateRect("inside", holder);
    inside->AddComponent<Canvas>();
    inside->AddComponent<CanvasScaler>();
    ExpectToFill(inside);
    holder->GetTransform()->SetLocalScale({2, 2});
    Frame::Run(0.1);
    ExpectToFill(inside);
    // A canvas inside another one has to report the outer scale factor, also after the stage has
    // changed its size.
    const auto* nested = SceneObject::CreateRect("nested", inside)->AddComponent<Canvas>();
    Stage::SetSize({2000, 900});
    ExpectToFill(inside);
    EXPECT_EQ(nested->GetScaleFactor(), inside->GetComponent<Canvas>()->GetScaleFactor());
    inside->SetParent(nullptr, false);
    ExpectToFill(inside);
    // Taking the request clears what the changes above have left, so the next frame can only
    // report a request of its own.
    Frame::TakeDrawingRequest();
    Frame::Run(0.1);
    EXPECT_FALSE(Frame::TakeDrawingRequest()) << "nothing has moved";
}

TEST_F(CanvasTest, FollowsTheCamera) {
    SceneObject* held = SceneObject::CreateRect("held");
    held->AddComponent<Canvas>()->SetMode(Canvas::Mode::Camera);
    AddImage("sign", {0, 0, 100, 100}, held);
    auto* camera = SceneObject::Create("Camera")->AddComponent<SceneCamera>();
    camera->halfHeight = 5.625f;
    camera->GetTransform()->SetLocalPosition({40, -3});
    camera->GetTransform()->SetLocalRotation(15);
    Frame::Run(0.1);
    ExpectToFill(held);
    EXPECT_THAT(Find({50, 50}), ElementsAre("sign"));
    EXPECT_THAT(Find({150, 50}), ElementsAre());
}

TEST_F(CanvasTest, WorldCanvasesAreSortedAmongOtherObjects) {
    auto* camera = SceneObject::Create("Camera")->AddComponent<SceneCamera>();
    camera->GetTransform()->SetLocalPosition({100, 0});
    SceneObject* creature = SceneObject::Create("creature");
    // Both objects are centred on the world point under pixel (500, 500), so they overlap there
    // although the camera is moved.
    creature->GetTransform()->SetPosition(camera->ScreenToWorld({500, 500}));
    creature->AddComponent<Collider>();
    auto* picture = creature->AddComponent<SpriteRenderer>();
    SceneObject* board = SceneObject::CreateRect("board");
    board->AddComponent<Canvas>()->SetMode(Canvas::Mode::World);
    board->GetTransform()->SetPosition(camera->ScreenToWorld({500, 500}));
    board->GetRectTransform()->SetSize({2, 2});
    SceneObject* sign = SceneObject::CreateRect("sign", board);
    sign->GetRectTransform()->Read("fill");
    sign->AddComponent<Image>();

    EXPECT_THAT(Find({500, 500}), ElementsAre("sign", "creature"));
    // 90 pixels to the right is still inside the board, which reaches one unit from its centre,
    // but already outside the creature's collider.
    EXPECT_THAT(Find({590, 500}), ElementsAre("sign"));
    picture->SetSortingOrder(1);
    EXPECT_THAT(Find({500, 500}), ElementsAre("creature", "sign"));
    // The button covers pixels 400 to 600 on both axes and comes first, even before the sprite
    // with the raised sorting order.
    AddImage("button", {400, 400, 200, 200});
    EXPECT_THAT(Find({500, 500}), ElementsAre("button", "creature", "sign"));
}

} // namespace
