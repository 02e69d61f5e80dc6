#include "../animation/SkeletonFixture.h"
#include "DrawnScreen.h"

#include "engine/ui/SkeletonGraphic.h"

namespace {

using SkeletonGraphicTest = DrawnScreen;

/// A figure with a red picture on one page at the left and a blue one on another at the right.
TEST_F(SkeletonGraphicTest, DrawsEachPageAtItsPlaceAndRestsWhenFrozen) {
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
    graphic->GetTransform()->SetLocalScale({10, 10});
    graphic->asset = asset;
    graphic->animation = "hop";
    graphic->Initialize();

    EXPECT_EQ(Look(60, 50), 0xff0000);
    EXPECT_EQ(Look(140, 50), 0x0000ff);
    EXPECT_EQ(Look(100, 50), 0x000000);

    EXPECT_TRUE(graphic->IsHit({60, 50}));
    EXPECT_FALSE(graphic->IsHit({100, 50})) << "its rectangle alone is as wide as the screen";

    graphic->SetFrozen(true);
    Frame::Run(0.1);
    Frame::TakeDrawingRequest();
    Frame::Run(0.1);
    EXPECT_FALSE(Frame::TakeDrawingRequest());

    // One picture stands for both pages now, wherever the figure goes and however it is coloured.
    EXPECT_EQ(Look(60, 50), 0xff0000);
    EXPECT_EQ(Look(140, 50), 0x0000ff);
    EXPECT_EQ(Look(100, 50), 0x000000);
    graphic->GetTransform()->SetLocalScale({5, 5});
    graphic->SetColor({1, 1, 1, 0.2f});
    EXPECT_EQ(Look(80, 50), 0x330000);
    EXPECT_EQ(Look(120, 50), 0x000033);
    EXPECT_EQ(Look(60, 50), 0x000000);

    graphic->SetColor({});
    graphic->SetFrozen(false);
    Frame::Run(0.8);
    EXPECT_EQ(Look(80, 62), 0xff0000) << "it hops again";
}

} // namespace
