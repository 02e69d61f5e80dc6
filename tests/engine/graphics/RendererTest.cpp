/*
 * Draws small known pictures with the renderer and compares single pixels with colours worked out
 * by hand. The tests cover orientation and viewports, filtering at transparent edges, and two
 * materials whose shaders change the colours. They draw through Show, except for the inner picture
 * of the first test, which needs its own Begin and End because it goes into a texture.
 */
#include "OffScreen.h"

namespace {

using Renderers = OffScreen;

TEST_F(Renderers, DrawTexturesAndViewsTheRightWayUp) {
    Picture flag(2, 2);
    const Color32 corners[] = {Red, Green, Blue, {255, 255, 255}}; // upper left, upper right, lower left...
    // Row 0 is the top of a picture: i = 2 gives column 0, row 1, the lower left.
    for (int i = 0; i < 4; ++i) std::copy_n(&corners[i].r, 4, flag.At(i % 2, i / 2));
    const auto texture = Texture::Create(flag, {.smooth = false});

    // Draws the flag into a texture, and that texture onto the screen. The flag must still look the same. The
    // inner camera only shows its part of the world.
    Camera inner;
    inner.target = RenderTexture::Borrow(100, 50);
    inner.clear = Color(0, 0, 0, 0);
    // 50 units high around (1000, 1000), which is just the area that the quad below fills.
    inner.view = Camera::LookAt({1000, 1000}, 50, {100, 50});
    renderer->Begin(inner);
    renderer->Draw(Quad({950, 975, 100, 50}), {.texture = texture});
    renderer->End();

    Camera outer;
    outer.viewport = Rect(0, 0, 100, 360);
    const Picture picture = Show(
        [&] {
            // The quad spans x from 10 to 210, so the viewport cuts it off at 100, still within
            // its red left half. Without the viewport, the pixel at 101 would be red too.
            renderer->Draw(Quad({10, 20, 200, 100}), {.texture = inner.target->GetTexture()});
        },
        outer);
    EXPECT_EQ(At(picture, 15, 115), 0xff0000);
    EXPECT_EQ(At(picture, 15, 25), 0x0000ff);
    EXPECT_EQ(At(picture, 99, 115), 0xff0000);
    EXPECT_EQ(At(picture, 101, 115), 0) << "outside the viewport";
    const Picture read = inner.target->Read();
    EXPECT_EQ(At(read, 99, 49), 0x00ff00);
    EXPECT_EQ(At(read, 99, 0), 0xffffff);
}

TEST_F(Renderers, KeepSoftEdgesClean) {
    // Transparent pixels are usually black. Halfway towards one, a white edge must stay white.
    Picture edge(2, 1, {1, 1, 1, 1});
    // Colour and alpha both become 0. If they were mixed separately, the middle would be half grey
    // at half alpha, which gives 0.75 on white; weighting the colour by alpha first gives 0.5 +
    // 0.5 = 1.
    std::fill_n(edge.At(1, 0), 4, std::uint8_t(0));
    const Camera onWhite = {.clear = Color(1, 1, 1, 1)};
    const Picture picture = Show(
        [&] {
            renderer->Draw(Quad({0, 0, 100, 100}), {.texture = Texture::Create(edge)});
        },
        onWhite);
    for (int x = 0; x < 100; ++x) ASSERT_EQ(At(picture, x, 50), 0xffffff) << x;
}

TEST_F(Renderers, ColorCreaturesByVariantAndShift) {
    const auto pixel = [](Color color) {
        return Texture::Create(Picture(1, 1, color), {.format = Texture::Format::Data});
    };
    Picture palette(8, 2);
    for (int y = 0; y < 2; ++y) {
        for (int x = 0; x < 8; ++x) {
            // The colour tells where it was read: red is ten times the column, green a hundred
            // times the row. 0x146432 is thus column 2, row 1.
            const Color32 c(std::uint8_t(x * 10), std::uint8_t(y * 100), 50);
            std::copy_n(&c.r, 4, palette.At(x, y));
        }
    }
    const auto material = Material::Create("Custom/Texture Splatting Palette");
    ASSERT_TRUE(material);
    material->SetTexture("_SwapTex", Texture::Create(palette, {.format = Texture::Format::Data}));
    // The quad's colour carries numbers, not a tint: red picks the palette row and green shifts
    // the column. In a mask, red stands for light and green for shaded areas.
    const auto show = [&](Color splat0, Color splat1, Color line, Color32 slot) {
        material->SetTexture("_Splat0Tex", pixel(splat0));
        material->SetTexture("_Splat1Tex", pixel(splat1));
        material->SetTexture("_LineTex", pixel(line));
        const Picture picture = Show([&] {
            renderer->Draw(Quad({0, 0, 9, 9}, slot), {.material = material});
        });
        return At(picture, 4, 4);
    };
    const Color none = {0, 0, 0, 1}, light = {1, 0, 0, 1}, shaded = {0, 1, 0, 1};
    EXPECT_EQ(show(light, none, none, {0, 0, 255}), 0x000032);
    EXPECT_EQ(show(shaded, none, none, {1, 0, 255}), 0x0a6432);
    EXPECT_EQ(show(light, none, none, {1, 2, 255}), 0x146432) << "shifted to the second pair of colours";
    // Shaded areas of the second mask use column 3; shifted by 2 it wraps around within the first
    // four columns to column 1.
    EXPECT_EQ(show(none, shaded, none, {0, 2, 255}), 0x0a0032) << "and the second to the first";
    EXPECT_EQ(show(light, none, light, {1, 2, 255}), 0x286432) << "lines aren't shifted";
    EXPECT_EQ(show(none, none, none, {1, 2, 255}), 0xffffff) << "areas outside all masks keep their colour";
    EXPECT_EQ(show(light, none, none, {9, 0, 255}), 0x006432) << "an unknown variant uses the last row";
}

TEST_F(Renderers, GreyOutWithoutDarkening) {
    const auto grey = Material::Create("Custom/UI/Grayscale");
    EXPECT_EQ(grey->GetFloat("_BrightnessAmount"), 1) << "the shader has a default";
    const auto show = [&] {
        return At(Show([&] { renderer->Draw(Quad({0, 0, 9, 9}, Red), {.material = grey}); }), 4, 4);
    };
    EXPECT_EQ(show(), 0xff0000);
    grey->SetFloat("_GrayScaleEffectAmount", 1);
    // Red counts for 0.299 of the brightness: 0.299 * 255 is about 76, or 0x4c.
    EXPECT_EQ(show(), 0x4c4c4c);
    const auto copy = grey->Copy();
    // Changing the copy must leave the material that show() draws with as it was.
    copy->SetFloat("_GrayScaleEffectAmount", 0);
    EXPECT_EQ(show(), 0x4c4c4c);
    EXPECT_FALSE(Material::Create("Custom/Nowhere"));
}

} // namespace
