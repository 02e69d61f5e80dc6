/*
 * Draws one large scene with nearly every feature of the renderer, saves it as a picture and then
 * counts pixels in it. All textures are computed here from distances to simple shapes, so the test
 * needs no image files. Lambdas each record one part of the scene; they share a mesh that is drawn
 * and emptied whenever the state changes. Two render passes add outlines: MaskPass leaves
 * silhouettes in a global texture, and LinePass turns these into lines. The pixel counts cover the
 * outlines, the masks and the clip rectangle, while the rest is left to the eye.
 */
#include "OffScreen.h"

#include "ProjectFiles.h"
#include "engine/core/Random.h"
#include "engine/graphics/Particles.h"
#include "engine/graphics/RenderPass.h"
#include "engine/graphics/SpriteMesh.h"

#include <fstream>

namespace {

/// Computes a picture's pixels from their position, which goes from -1 to 1 in both directions.
template <class F>
Picture Paint(int width, int height, F&& colorAt) {
    Picture picture(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // The half moves the sample to the middle of the pixel, so with a width of 4 the first
            // x is -0.75. Rows run from top to bottom while y points up, hence the subtraction
            // from 1.
            const Color32 c = Color(colorAt(Vec2((x + 0.5f) / width * 2 - 1, 1 - (y + 0.5f) / height * 2)));
            // This copies four bytes starting at r, so it relies on the channels of Color32 lying
            // next to each other in the order that a Picture stores.
            std::copy_n(&c.r, 4, picture.At(x, y));
        }
    }
    return picture;
}

// Turns a distance from an edge, negative inside, into coverage from 1 to 0. The edge itself gives
// 0.5, and the fade is 1 / pixels wide: with 24, coverage ends 1/48 outside the edge.
float Soft(float distance, float pixels) {
    return std::clamp(0.5f - distance * pixels, 0.f, 1.f);
}

/// A button with a dark rim, a light upper edge and round corners.
Color PaintButton(Vec2 p) {
    // Only the part of the position beyond an inner square of half size 0.5 counts. Its length
    // bends around the corners with a radius of 0.48, so the straight edges lie at 0.98.
    const Vec2 beyond = {std::max(std::abs(p.x) - 0.5f, 0.f), std::max(std::abs(p.y) - 0.5f, 0.f)};
    const float distance = beyond.Length() - 0.48f;
    const Color inside = Lerp({0.95f, 0.55f, 0.15f, 1}, {1, 0.8f, 0.3f, 1}, p.y / 2 + 0.5f);
    // The inner colour starts 0.14 further inside than the edge, which leaves the dark rim. The
    // last factor fades the outside to transparent.
    return Lerp({0.35f, 0.15f, 0.05f, 1}, inside, Soft(distance + 0.14f, 24)).WithAlpha(Soft(distance, 24));
}

/// What a creature's head has at a point, for the textures that go with the palette.
struct Head {
    float shape, line, ear, shade;
    explicit Head(Vec2 p) {
        const float face = (p - Vec2(0, -0.15f)).Length() - 0.7f;
        const float ears =
            std::min((p - Vec2(-0.5f, 0.55f)).Length(), (p - Vec2(0.5f, 0.55f)).Length()) - 0.3f;
        // The smaller of two distances describes both shapes joined together.
        const float distance = std::min(face, ears);
        const float eyes = std::min((p - Vec2(-0.25f, 0)).Length(), (p - Vec2(0.25f, 0)).Length()) - 0.1f;
        shape = Soft(distance, 40);
        // A line covers everything beyond 0.08 inside the outline, including the area outside the
        // head, and also the two eyes.
        line = std::max(1 - Soft(distance + 0.08f, 40), Soft(eyes, 40));
        // Only the part of an ear that the face doesn't cover counts as ear.
        ear = Soft(ears, 40) * (1 - Soft(face, 40));
        // The shade is full below a y of about -0.62 and gone above -0.28.
        shade = Soft((p.y + 0.45f) * 1.f, 3);
    }
};

/// Two passes: this one draws silhouettes of layers 1 and 2 into a texture, and the next one draws lines
/// around them over the background.
class MaskPass : public RenderPass {
public:
    MaskPass()
        : RenderPass(PassEvent::BeforeOpaque) {}
    void Run(Renderer& renderer) override {
        // Bits 1 and 2 stand for the two layers that the loop below draws. LinePass later uses
        // this area to limit its work.
        covered = renderer.FindCoveredArea(0b110);
        const Vec2 size = renderer.GetTargetSize();
        mask = RenderTexture::Borrow(int(size.x), int(size.y));
        // The borrowed texture may hold an earlier picture, so it is cleared to fully transparent
        // first.
        renderer.SetTarget(mask, Color(0, 0, 0, 0));
        for (const int layer : {1, 2}) {
            auto flat = Material::Create("UI/Flat");
            // Red and green keep the two layers apart within one texture, so each can get a line
            // colour of its own.
            flat->SetColor("_Color", layer == 1 ? Color(1, 0, 0, 1) : Color(0, 1, 0, 1));
            renderer.DrawLayers(1u << layer, flat);
        }
        Material::SetGlobalTexture("_OutlineSource", mask->GetTexture());
    }
    void Finish() override {
        // The name is cleared before the texture is let go, so that no later draw finds a texture
        // through it that has been given back.
        Material::SetGlobalTexture("_OutlineSource", nullptr);
        mask.reset();
    }
    std::shared_ptr<RenderTexture> mask;
    Rect covered;
};

// The second pass, which needs the texture and the covered area that MaskPass leaves behind in the
// same frame. Its event comes later than that of MaskPass, and the shared pointer keeps the other
// pass alive as long as this one.
class LinePass : public RenderPass {
public:
    LinePass(Vec2 screen, std::shared_ptr<MaskPass> mask)
        : RenderPass(PassEvent::AfterOpaque)
        , mask(std::move(mask)) {
        // The shader gets the thickness as a fraction of the screen: four pixels are 4 / 1280
        // across but 4 / 720 upwards.
        lines->SetFloat("_LineThicknessX", 4 / screen.x);
        lines->SetFloat("_LineThicknessY", 4 / screen.y);
        lines->SetFloat("_LineIntensity", 2);
        lines->SetColor("_LineColor1", {0, 1, 1, 1});
        lines->SetColor("_LineColor2", {1, 0.7f, 0, 1});
    }
    void Run(Renderer& renderer) override {
        const Rect& inner = mask->covered;
        // The lines lie outside the silhouettes, so the area grows by their four pixels on each
        // side, which adds eight to the width and height.
        const Rect part = {inner.x - 4, inner.y - 4, inner.width + 8, inner.height + 8};
        renderer.Blit(Material::GetGlobalTexture("_OutlineSource"), lines, part);
    }
    std::shared_ptr<MaskPass> mask;
    std::shared_ptr<Material> lines = Material::Create("Custom/BlitOutlineEffect");
};

using Gallery = OffScreen;

/// Draws everything at once. The screenshot is saved in the build folder for people to look at; the test only
/// checks where a fault would be visible.
TEST_F(Gallery, ShowsEveryWayToDraw) {
    // The coordinates below assume this size, and LinePass derives its thickness from it, so it
    // has to be set before the passes are made.
    window->SetSize(1280, 720);
    Random::Seed(3);
    const auto buttonTexture = Texture::Create(Paint(64, 64, PaintButton));
    // One texture serves as two sprites. The borders of 24 leave a middle of 64 - 48 = 16 pixels
    // to stretch or repeat, while the plain sprite has none.
    Sprite button = *Sprite::Whole(buttonTexture);
    button.border = {24, 24, 24, 24};
    const Sprite plain = *Sprite::Whole(buttonTexture);

    MeshData mesh;
    // Everything added to the mesh since the last call is drawn with a single state. Clearing it
    // afterwards is what keeps shapes from turning up again in the next draw.
    const auto draw = [&](const DrawState& state, const Affine& transform = {}) {
        renderer->Draw(mesh, state, transform);
        mesh.Clear();
    };
    const DrawState onButton = {.texture = buttonTexture};

    const auto drawModes = [&] {
        using namespace SpriteMesh;
        AddSimple(mesh, plain, {20, 620, 200, 80}, {});
        AddSliced(mesh, button, {240, 620, 200, 80}, {});
        AddSliced(mesh, button, {460, 620, 200, 80}, {}, {.fillCenter = false});
        AddTiled(mesh, button, {680, 620, 200, 80}, {});
        AddTiled(mesh, plain, {900, 620, 160, 80}, {}, {.borderScale = 0.5f});
        AddSimple(mesh, plain, KeepAspect(plain, {1080, 620, 180, 80}, {1, 0.5f}),
                  Color(0.6f, 1, 0.6f, 0.7f));

        const Fill fills[] = {
            {FillMethod::Horizontal, FillOrigin::Left, true, 0.6f},
            {FillMethod::Horizontal, FillOrigin::Right, true, 0.3f},
            {FillMethod::Vertical, FillOrigin::Bottom, true, 0.6f},
            {FillMethod::Vertical, FillOrigin::Top, true, 0.3f},
            {FillMethod::Radial90, FillOrigin::LowerLeft, true, 0.5f},
            {FillMethod::Radial90, FillOrigin::UpperRight, false, 0.3f},
            {FillMethod::Radial180, FillOrigin::Bottom, true, 0.7f},
            {FillMethod::Radial180, FillOrigin::Left, false, 0.3f},
            {FillMethod::Radial360, FillOrigin::Top, true, 0.7f},
            {FillMethod::Radial360, FillOrigin::Bottom, false, 0.2f},
        };
        float x = 20;
        for (const Fill& fill : fills) {
            // A faint copy of the whole sprite lies behind each fill and shows which part was left
            // out.
            AddSimple(mesh, plain, {x, 500, 110, 90}, Color(1, 1, 1, 0.15f));
            AddFilled(mesh, plain, {x, 500, 110, 90}, {}, fill);
            x += 125;
        }
        draw(onButton);
    };

    // Shaders: unchanged, half and fully greyed, flat, and letters from an atlas with one byte per pixel.
    const auto letters = Texture::Create(64, 32, {.format = Texture::Format::Alpha});
    std::vector<std::uint8_t> glyphs;
    for (int i = 0; i < 64 * 32; ++i) {
        // The atlas has two cells of 32 x 32 pixels. The second remainder restarts x at -1 in the
        // second cell.
        const Vec2 p = {float(i % 64 % 32) / 16 - 1, float(i / 64) / 16 - 1};
        const float ring = std::abs(p.Length() - 0.65f) - 0.2f;
        // In the left cell, a distance of 1 means far from any stem, so only the ring remains. The
        // right cell joins the ring with a vertical bar.
        const float stem = i % 64 < 32 ? 1.f : std::max(std::abs(p.x - 0.65f) - 0.2f, std::abs(p.y) - 0.9f);
        glyphs.push_back(std::uint8_t(255 * Soft(std::min(ring, stem), 16)));
    }
    letters->Update(0, 0, 64, 32, glyphs.data());

    const auto drawShaders = [&] {
        float x = 20;
        for (const float amount : {0.f, 0.5f, 1.f}) {
            const auto grey = Material::Create("Custom/UI/Grayscale");
            grey->SetFloat("_GrayScaleEffectAmount", amount);
            SpriteMesh::AddSimple(mesh, plain, {x, 390, 90, 90}, {});
            draw({.texture = buttonTexture, .material = grey});
            x += 105;
        }
        const auto flat = Material::Create("UI/Flat");
        flat->SetColor("_Color", {0.3f, 0.6f, 1, 1});
        SpriteMesh::AddSimple(mesh, plain, {x, 390, 90, 90}, {});
        draw({.texture = buttonTexture, .material = flat});
        for (int i = 0; i < 6; ++i) {
            // The texture area switches between the left and right half, so the two letters
            // alternate.
            mesh.AddQuad(Rect(460 + i * 34.f, 415, 32, 32), Rect(i % 2 * 0.5f, 0, 0.5f, 1),
                         Lerp({1, 1, 1, 1}, {1, 0.3f, 0.5f, 1}, i / 5.f));
        }
        draw({.texture = letters});

        x = 700;
        for (const BlendMode blend :
             {BlendMode::Normal, BlendMode::Additive, BlendMode::Multiply, BlendMode::Screen}) {
            SpriteMesh::AddSimple(mesh, plain, {x, 390, 90, 90}, Color(1, 1, 1, 0.8f));
            draw({.texture = buttonTexture, .blend = blend});
            x += 105;
        }
    };

    // Masks: a visible round one, inside it a hidden one made of letters, and a clip rectangle.
    const auto drawMasks = [&] {
        const auto stripes = [&](const Rect& area, const DrawState& state) {
            // A stripe leans to the right by the height of the area, so the first ones start that
            // far to the left. Many reach beyond the area on purpose, and only a mask or clip
            // rectangle cuts them off.
            for (float at = -area.height; at < area.width; at += 20) {
                const Vec2 low = {area.x + at, area.y},
                           high = {area.x + at + area.height, area.y + area.height};
                mesh.AddQuad({low, {}, Color32(80, 200, 255)}, {high, {}, Color32(80, 200, 255)},
                             {high + Vec2(10, 0), {}, Color32(255, 255, 255)},
                             {low + Vec2(10, 0), {}, Color32(255, 255, 255)});
            }
            draw(state);
        };
        const MeshData round = Quad({20, 200, 160, 160});
        MeshData word;
        for (int i = 0; i < 2; ++i) {
            word.AddQuad(Rect(30 + i * 70.f, 245, 70, 70), Rect(i * 0.5f, 0, 0.5f, 1),
                         Color32(255, 255, 255));
        }
        // The masks nest: the round one opens at level 0, the letters at level 1, and the stripes
        // need level 2, where both apply. Each is closed with the same shape and level as it was
        // opened, the inner one first. That is why these meshes are kept and don't go through the
        // shared one.
        renderer->Draw(round, {.texture = buttonTexture, .mask = MaskStep::Open});
        renderer->Draw(word, {.texture = letters, .mask = MaskStep::OpenHidden, .maskLevel = 1});
        stripes({0, 180, 300, 200}, {.maskLevel = 2});
        renderer->Draw(word, {.texture = letters, .mask = MaskStep::Close, .maskLevel = 1});
        renderer->Draw(round, {.texture = buttonTexture, .mask = MaskStep::Close});
        stripes({200, 200, 200, 160}, {.clip = Rect(220, 220, 120, 120)});
    };

    // Creatures in four variants, the second with swapped colours. Two of them are outlined.
    auto palette = Material::Create("Custom/Texture Splatting Palette");
    const auto part = [&](const char* name, auto&& color, Texture::Format format) {
        palette->SetTexture(name, Texture::Create(Paint(128, 128, color), {.format = format}));
    };
    using Format = Texture::Format;
    part(
        "_MainTex", [](Vec2 p) { return Color(1, 1, 1, Head(p).shape); }, Format::Color);
    part(
        "_LineTex", [](Vec2 p) { return Color(Head(p).line, 0, 0, 1); }, Format::Data);
    part(
        "_Splat0Tex",
        [](Vec2 p) {
            const Head head(p);
            // The two channels here and the ear in the next texture are shares that add up to 1 at
            // each point, so no area counts twice.
            return Color((1 - head.ear) * (1 - head.shade), (1 - head.ear) * head.shade, 0, 1);
        },
        Format::Data);
    part(
        "_Splat1Tex", [](Vec2 p) { return Color(Head(p).ear, 0, 0, 1); }, Format::Data);
    // Each row holds one set of colours, and only five of the eight columns are filled.
    Picture swap(8, 3);
    const Color32 colors[3][5] = {
        {{255, 214, 120}, {235, 160, 80}, {250, 120, 100}, {200, 80, 80}, {90, 45, 20}},
        {{140, 220, 255}, {90, 160, 230}, {255, 255, 255}, {200, 210, 230}, {20, 50, 90}},
        {{170, 230, 130}, {110, 180, 90}, {255, 170, 220}, {220, 120, 180}, {30, 70, 30}},
    };
    for (int y = 0; y < 3; ++y) {
        for (int x = 0; x < 5; ++x) std::copy_n(&colors[y][x].r, 4, swap.At(x, y));
    }
    // Smoothing would mix neighbouring entries of the table, so it is off.
    palette->SetTexture("_SwapTex", Texture::Create(swap, {.format = Format::Data, .smooth = false}));

    const auto drawCreatures = [&] {
        const Color32 variants[] = {{0, 0, 255}, {0, 2, 255}, {1, 0, 255}, {2, 0, 255}};
        for (int i = 0; i < 4; ++i) {
            mesh.AddQuad(Rect(-75, -75, 150, 150), Rect(0, 0, 1, 1), variants[i]);
            draw({.material = palette,
                  .layer = std::uint8_t(i == 1   ? 1
                                        : i == 3 ? 2
                                                 : 0)},
                 Affine::From({490 + i * 180.f, 275}, i * 8.f, {1, 1}));
        }
    };

    // Sparks that rise and shrink.
    auto sparks = std::make_shared<ParticleSettings>();
    sparks->rate = 120;
    sparks->direction = {60, 120};
    sparks->speed = {100, 180};
    sparks->gravity = {0, -60};
    sparks->spin = {-90, 90};
    sparks->size = {10, 30};
    sparks->sizeOverLife = {0.3f, 1, 0};
    sparks->colorOverLife = {{1, 1, 0.6f, 1}, {1, 0.5f, 0.1f, 1}, {0.8f, 0.1f, 0.3f, 0}};
    sparks->sprites = {Sprite::Whole(buttonTexture)};
    Particles fire(sparks);
    // One second passes in 60 steps while the source moves from x = 100 to 690, so older sparks
    // trail behind on the left.
    for (int i = 0; i < 60; ++i) fire.Advance(1.f / 60, {100 + i * 10.f, 30});

    auto background = Material::Create("UI/Default");
    // Without its own queue, this quad, which is recorded last, would cover the whole picture.
    background->queue = 2000;
    Camera camera;
    const auto mask = std::make_shared<MaskPass>();
    // LinePass stands first in the list although it depends on MaskPass. The events BeforeOpaque
    // and AfterOpaque set the order, not the list.
    camera.passes = {std::make_shared<LinePass>(window->GetSize(), mask), mask};
    const Picture picture = Show(
        [&] {
            drawModes();
            drawShaders();
            drawMasks();
            drawCreatures();
            fire.Write(mesh);
            draw({.texture = buttonTexture, .blend = BlendMode::Additive});
            const Color32 low = {40, 44, 66}, high = {70, 80, 110}; // recorded last, drawn first
            mesh.AddQuad({{0, 0}, {}, low}, {{0, 720}, {}, high}, {{1280, 720}, {}, high},
                         {{1280, 0}, {}, low});
            draw({.material = background});
        },
        camera);
    // The picture is written before the checks, so it is there to look at when one of them fails.
    std::ofstream(BuildFile("gallery.png"), std::ios::binary) << picture.EncodePng();
    window->SetSize(640, 360);

    const auto count = [&](const Rect& area, auto&& isMeant) {
        int found = 0;
        for (int y = int(area.y); y < int(area.Max().y); ++y) {
            for (int x = int(area.x); x < int(area.Max().x); ++x) found += isMeant(At(picture, x, y));
        }
        return found;
    };
    const Rect whole = {0, 0, 1280, 720};
    // These are the line colours set in LinePass as bytes, for instance 0.7 as b2. The rectangles
    // surround the creatures centred at x = 670 and x = 1030.
    const std::pair<int, Rect> lines[] = {{0x00ffff, {590, 190, 160, 170}}, {0xffb200, {940, 190, 170, 180}}};
    for (const auto& [color, creature] : lines) {
        const auto isLine = [&](int pixel) { return pixel == color; };
        EXPECT_GT(count(creature, isLine), 500);
        // Equal counts mean that no pixel of this exact colour lies elsewhere, so the other
        // creatures have no outline. Blended pixels at the edges of a line don't count.
        EXPECT_EQ(count(creature, isLine), count(whole, isLine));
    }
    // Blue is the lowest byte. Both stripe colours have it at 255, whereas the button and the
    // background stay far below 240.
    const auto isStripe = [](int pixel) { return (pixel & 0xff) > 240; };
    // The first area is that of the two letter quads, the second is the clip rectangle. If stripes
    // leaked out of either, the wider area in the last check would count more than the two
    // together.
    const int inLetters = count({30, 245, 140, 70}, isStripe), inCut = count({220, 220, 120, 120}, isStripe);
    EXPECT_GT(inLetters, 1000);
    EXPECT_GT(inCut, 5000);
    EXPECT_EQ(inLetters + inCut, count({0, 180, 400, 180}, isStripe)) << "nowhere else";
}

} // namespace
