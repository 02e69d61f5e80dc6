/*
 * Checks particles drawn by a canvas graphic against the same particles drawn in the world, by
 * comparing pictures. The fixture plays a given particle player with fixed settings and a fixed
 * random seed and returns a picture. The tests then count differing pixels, or look at the sprites
 * and the log after playing.
 */
#include "DrawnScreen.h"

#include "engine/core/Random.h"
#include "engine/stage/ParticleRenderer.h"
#include "engine/stage/SceneCamera.h"
#include "engine/ui/ParticleGraphic.h"

namespace {

class ParticleGraphicTest : public DrawnScreen {
protected:
    /// Draws the same particles for each player, wherever it is.
    static Picture Shoot(ParticlePlayer& player, Transform* space = nullptr) {
        player.burst = 20;
        player.rate = 60;
        player.speed = {0.2f, 0.8f};
        player.size = {0.05f, 0.2f};
        player.spin = {-90, 90};
        player.lifetime = {0.5f, 1};
        player.sprites = {Sprite::Whole(Texture::Create(Picture(8, 4, Green)))};
        player.space = space;
        // Seeding anew right before playing gives separate calls the same random numbers, so their
        // pictures can be compared.
        Random::Seed(7);
        player.Play();
        Frame::Run(0.1);
        Frame::Run(0.3);
        return Stage::TakePicture();
    }
    static int CountDifferences(const Picture& a, const Picture& b) {
        int count = 0;
        // A pixel takes four bytes and the sprites are green, so the second byte is enough. Both
        // pictures must have the same size.
        for (std::size_t i = 0; i < a.pixels.size(); i += 4) count += a.pixels[i + 1] != b.pixels[i + 1];
        return count;
    }
};

TEST_F(ParticleGraphicTest, LooksLikeParticlesInTheWorld) {
    // One world unit is 100 pixels, and one layout unit is one pixel.
    SceneObject::Create("Camera")->AddComponent<SceneCamera>()->halfHeight = 0.5f;
    SceneObject* inWorld = SceneObject::Create("sparks");
    inWorld->GetTransform()->SetLocalPosition({0.3f, 0.1f});
    const Picture expected = Shoot(*inWorld->AddComponent<ParticleRenderer>());
    inWorld->DestroyNow();
    const Picture empty = Stage::TakePicture();
    // Without this, blank pictures would pass the comparisons below.
    EXPECT_GT(CountDifferences(expected, empty), 500);

    SceneObject* onCanvas = SceneObject::CreateRect("sparks", canvas);
    onCanvas->GetRectTransform()->SetAnchoredPosition({30, 10});
    auto* graphic = onCanvas->AddComponent<ParticleGraphic>();
    EXPECT_LT(CountDifferences(expected, Shoot(*graphic)), 20);
    EXPECT_LT(CountDifferences(expected, Shoot(*graphic, canvas->GetTransform())), 20);
    EXPECT_FALSE(graphic->isPointerTarget);

    graphic->Stop();
    // Particles live for at most 1 second, so none is left after this.
    Frame::Run(1);
    EXPECT_TRUE(graphic->IsFinished());
    EXPECT_EQ(CountDifferences(empty, Stage::TakePicture()), 0);
    // Discards requests from earlier frames, so that the check below concerns the next frames
    // alone.
    Frame::TakeDrawingRequest();
    Frame::Run(0.2);
    EXPECT_FALSE(Frame::TakeDrawingRequest());
}

TEST_F(ParticleGraphicTest, DropsSpritesOfOtherSheetsWithAWarning) {
    auto* graphic = SceneObject::CreateRect("sparks", canvas)->AddComponent<ParticleGraphic>();
    // Equal pictures in two textures still make two sheets.
    const auto own = Sprite::Whole(Texture::Create(Picture(8, 4, Green)));
    const auto foreign = Sprite::Whole(Texture::Create(Picture(8, 4, Green)));
    graphic->sprites = {own, foreign, own};
    const Log::Capture log;
    graphic->Play();
    EXPECT_EQ(graphic->sprites, (std::vector{own, own}));
    EXPECT_TRUE(log.Contains("sheet"));
}

} // namespace
