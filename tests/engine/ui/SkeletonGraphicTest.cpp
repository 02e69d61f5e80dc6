#include "../animation/SkeletonFixture.h"

#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Picture.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/SkeletonGraphic.h"

#include <gtest/gtest.h>

namespace {

/// A figure with a red picture on one page at the left and a blue one on another at the right.
TEST(SkeletonGraphicTest, DrawsEachPageAtItsPlaceAndRestsWhenFrozen) {
    Resources::ClearFolders();
    Resources::AddFolder(PROJECT_FOLDER "/assets");
    ASSERT_TRUE(Stage::Open("test", {200, 100}, true));
    Clock::UseTestTime();
    const auto asset = std::make_shared<SkeletonAsset>();
    asset->data = BuildSkeleton(R"({
        "bones": [{"name": "left", "x": -4}, {"name": "right", "x": 4}],
        "slots": [{"name": "l", "bone": "left", "attachment": "a"}, {"name": "r", "bone": "right", "attachment": "b"}],
        "skins": [{"name": "default", "attachments": {"l": {"a": {"width": 4, "height": 4}},
                                                      "r": {"b": {"width": 4, "height": 4}}}}],
        "animations": {"hop": {"bones": {"left": {"translate": [{}, {"time": 1, "y": 1}]}}}}
    })");
    asset->pages = {{Texture::Create(Picture(8, 8, {1, 0, 0, 1}))},
                    {Texture::Create(Picture(8, 8, {0, 0, 1, 1}))}};

    SceneObject* canvas = SceneObject::CreateRect("canvas");
    canvas->AddComponent<Canvas>();
    auto* graphic = SceneObject::CreateRect("figure", canvas)->AddComponent<SkeletonGraphic>();
    graphic->GetTransform()->SetLocalScale({10, 10});
    graphic->asset = asset;
    graphic->animation = "hop";
    graphic->Initialize();
    Frame::Run(0.01);

    const Picture picture = Stage::TakePicture();
    const auto colorAt = [&](int x, int y) { return std::string(picture.At(x, y), picture.At(x, y) + 3); };
    EXPECT_EQ(colorAt(60, 50), std::string("\xff\0\0", 3));
    EXPECT_EQ(colorAt(140, 50), std::string("\0\0\xff", 3));
    EXPECT_EQ(colorAt(100, 50), std::string("\0\0\0", 3));

    EXPECT_TRUE(graphic->IsHit({60, 50}));
    EXPECT_FALSE(graphic->IsHit({100, 50})) << "its rectangle alone is as wide as the screen";

    graphic->SetFrozen(true);
    Frame::Run(0.1);
    Frame::TakeDrawingRequest();
    Frame::Run(0.1);
    EXPECT_FALSE(Frame::TakeDrawingRequest());
    Frame::Shutdown();
    Stage::Close();
    Clock::UseDeviceTime();
}

} // namespace
