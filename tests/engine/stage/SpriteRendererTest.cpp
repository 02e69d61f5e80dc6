/*
 * Checks how large sprites appear on the screen and in which order they are drawn. The first test
 * opens a real stage, takes pictures of it and finds the edges of a frame along one row of pixels.
 * The second needs no stage: it reads the sorted draw list and compares the names of the objects,
 * from back to front, after each change of the tree.
 */
#include "engine/stage/SpriteRenderer.h"
#include "ProjectFiles.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/Stage.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

class SpriteRendererTest : public testing::Test {
protected:
    void TearDown() override { Frame::Shutdown(); }

    static SpriteRenderer* Add(const char* name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent)->AddComponent<SpriteRenderer>();
    }
    /// The names of all drawables, from back to front.
    static std::vector<std::string> GetDrawn() {
        std::vector<std::string> names;
        for (const Drawable* drawable : DrawList::Get()) names.push_back(drawable->GetObject()->name);
        return names;
    }
};

TEST_F(SpriteRendererTest, DrawsAHundredCanvasUnitsAsOneWorldUnit) {
    Resources::ClearFolders();
    Resources::AddFolder(ProjectFile("assets"));
    ASSERT_TRUE(Stage::Open("test", {640, 360}, true));
    // The view is 2 * 1.8 = 3.6 world units high on 360 pixels, so 100 pixels show one world unit.
    SceneObject::Create("Camera")->AddComponent<SceneCamera>()->halfHeight = 1.8f; // a pixel per canvas unit

    // A white frame, 10 units wide, with black inside.
    Picture picture(80, 80, {1, 1, 1, 1});
    // Clears 40 pixels with four channels each in the rows 20 to 59, which leaves a white border
    // of 20 pixels.
    for (int y = 20; y < 60; ++y) std::fill_n(picture.At(20, y), 40 * 4, 0);
    Sprite frame = *Sprite::Whole(Texture::Create(picture));
    // With two pixels per unit, the 80 pixels become 40 canvas units, or 0.4 world units, and the
    // border of 20 becomes 10 canvas units.
    frame.pixelsPerUnit = 2;
    frame.border = {20, 20, 20, 20};
    SpriteRenderer* shown = Add("frame");
    shown->SetSprite(std::make_shared<Sprite>(frame));
    EXPECT_EQ(shown->GetSize(), Vec2(0.4f, 0.4f));

    // Walks along the middle row and notes each x where the first channel crosses half of its
    // range. The frame gives four: the outer and inner edge on the left, then the inner and outer
    // edge on the right.
    const auto findWhite = [] {
        const Picture screen = Stage::TakePicture();
        std::vector<int> edges;
        for (int x = 1; x < screen.width; ++x) {
            if ((*screen.At(x, 180) > 127) != (*screen.At(x - 1, 180) > 127)) edges.push_back(x);
        }
        return edges;
    };
    // The 40 pixels lie around the centre at 320, from 300 to 340, with 10 pixels of border on
    // each side.
    EXPECT_THAT(findWhite(), ElementsAre(300, 310, 330, 340));
    shown->SetDrawMode(SpriteRenderer::DrawMode::Sliced);
    // Two world units are 200 pixels, from 220 to 420. The border stays 10 pixels wide, where
    // plain stretching would widen it to 50.
    shown->SetSize({2, 1});
    EXPECT_THAT(findWhite(), ElementsAre(220, 230, 410, 420));
    Frame::Shutdown();
    Stage::Close();
    Resources::ClearFolders();
}

TEST_F(SpriteRendererTest, SortsByLayerThenOrderThenTree) {
    // Added in nearly the reverse order of drawing, so the layers must decide: Effect is in front
    // of Object, and both are in front of the default layer. Within that layer, the order -1 puts
    // the sky behind the rest.
    Add("blast")->SetSortingLayer("Effect");
    Add("hero")->SetSortingLayer("Object");
    Add("sky")->SetSortingOrder(-1);
    Add("field");
    SpriteRenderer* grass = Add("grass");
    EXPECT_THAT(GetDrawn(), ElementsAre("sky", "field", "grass", "hero", "blast"));
    // Position in the tree counts only among equal layers and orders, so grass moves behind field
    // but stays in front of sky.
    grass->GetObject()->SetAsFirstSibling();
    EXPECT_THAT(GetDrawn(), ElementsAre("sky", "grass", "field", "hero", "blast"));
    grass->GetObject()->SetAsLastSibling();
    EXPECT_THAT(GetDrawn(), ElementsAre("sky", "field", "grass", "hero", "blast"));
    // grass is now inside of meadow, which comes before field. Objects in different branches are
    // sorted by the place of their ancestors, not by their own index.
    SceneObject* meadow = SceneObject::Create("meadow");
    meadow->SetAsFirstSibling();
    grass->GetObject()->SetParent(meadow);
    EXPECT_THAT(GetDrawn(), ElementsAre("sky", "grass", "field", "hero", "blast"));
}

} // namespace
