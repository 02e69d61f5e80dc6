/*
 * Draws small skeletons onto a test screen and reads single pixels back with Look() to check
 * colour, hit area, freezing and fading. Each test builds a SkeletonAsset from JSON with one plain
 * texture per page, hands it to a SkeletonGraphic on the canvas, and calls Initialize() only after
 * the asset is set. The canvas centre lies at pixel (100, 50), and the figures are scaled up from
 * skeleton units, so expected places follow from the bone and attachment numbers.
 */
#include "../animation/SkeletonFixture.h"
#include "DrawnScreen.h"

#include "engine/ui/SkeletonGraphic.h"

namespace {

using SkeletonGraphicTest = DrawnScreen;

/// The figure has a red picture on the left, from one page, and a blue one on the right, from another.
TEST_F(SkeletonGraphicTest, DrawsAllPagesAndIdlesWhileFrozen) {
    const auto asset = std::make_shared<SkeletonAsset>();
    asset->data = BuildSkeleton(R"({
        "bones": [{"name": "left", "x": -4}, {"name": "right", "x": 4}],
        "slots": [{"name": "l", "bone": "left", "attachment": "a"}, {"name": "r", "bone": "right", "attachment": "b"}],
        "skins": [{"name": "default", "attachments": {"l": {"a": {"width": 4, "height": 4}},
                                                      "r": {"b": {"width": 4, "height": 4}}}}],
        "animations": {"hop": {"bones": {"left": {"translate": [{}, {"time": 1, "y": 1}]}}}}
    })");
    asset->pages = {{Texture::Create(Picture(8, 8, Red))}, {Texture::Create(Picture(8, 8, Blue))}};

    auto* graphic = SceneObject::CreateRect("figure", canvas)->AddComponent<SkeletonGraphic>();
    // One skeleton unit becomes 10 pixels: the left bone at -4 lands at x = 60 and its picture, 4
    // units wide, covers 40 to 80. The right one covers 120 to 160, which leaves a gap around 100.
    graphic->GetTransform()->SetLocalScale({10, 10});
    graphic->asset = asset;
    graphic->animation = "hop";
    graphic->Initialize();

    EXPECT_EQ(Look(60, 50), 0xff0000);
    EXPECT_EQ(Look(140, 50), 0x0000ff);
    EXPECT_EQ(Look(100, 50), 0x000000);

    EXPECT_TRUE(graphic->IsHit({60, 50}));
    EXPECT_FALSE(graphic->IsHit({100, 50})) << "only the pictures count, not the rectangle";

    graphic->SetFrozen(true);
    Frame::Run(0.1);
    // Takes away the request that freezing itself may have caused, so that the next check sees
    // only what a frozen figure asks for while time passes.
    Frame::TakeDrawingRequest();
    Frame::Run(0.1);
    EXPECT_FALSE(Frame::TakeDrawingRequest());

    graphic->SetFrozen(false);
    Frame::Run(0.8);
    EXPECT_EQ(Look(60, 62), 0xff0000) << "it hops again";
}

/// Each figure is a red piece that is half covered by a blue one.
TEST_F(SkeletonGraphicTest, FadesAsOnePictureWhileFrozen) {
    const auto asset = std::make_shared<SkeletonAsset>();
    asset->data = BuildSkeleton(R"({
        "bones": [{"name": "root"}],
        "slots": [{"name": "l", "bone": "root", "attachment": "a"}, {"name": "r", "bone": "root", "attachment": "b"}],
        "skins": [{"name": "default", "attachments": {"l": {"a": {"width": 4, "height": 4}},
                                                      "r": {"b": {"x": 2, "width": 4, "height": 4}}}}]
    })");
    asset->pages = {{Texture::Create(Picture(8, 8, Red))}, {Texture::Create(Picture(8, 8, Blue))}};
    std::vector<SkeletonGraphic*> figures;
    // The figures are centred at x = 50 and 150. In the first, red covers 30 to 70 and blue 50 to
    // 90, so pixel 60 lies where they overlap.
    for (const float x : {-50.f, 50.f}) {
        auto* figure = SceneObject::CreateRect("figure", canvas)->AddComponent<SkeletonGraphic>();
        figure->GetTransform()->SetLocalPosition({x, 0});
        figure->GetTransform()->SetLocalScale({10, 10});
        figure->asset = asset;
        figure->Initialize();
        figure->SetColor({1, 1, 1, 0.2f});
        figures.push_back(figure);
    }
    EXPECT_NE(Look(60, 50) & 0xff0000, 0) << "the red piece shines through the blue one";
    for (SkeletonGraphic* figure : figures) figure->SetFrozen(true);
    for (const int x : {50, 150}) {
        // An alpha of 0.2 gives 0.2 * 255 = 51 = 0x33. In the overlap at x + 10 only blue is left,
        // because the frozen figure is faded as a whole and not piece by piece.
        EXPECT_EQ(Look(x - 10, 50), 0x330000);
        EXPECT_EQ(Look(x + 10, 50), 0x000033);
    }

    // At half the scale, blue covers 50 to 70: pixel 55 is still in it, and pixel 70 is just
    // outside.
    figures[0]->GetTransform()->SetLocalScale({5, 5});
    EXPECT_EQ(Look(55, 50), 0x000033);
    EXPECT_EQ(Look(70, 50), 0x000000);
    EXPECT_EQ(Look(160, 50), 0x000033) << "the other has kept its picture";
}

} // namespace
