/*
 * Checks the geometry that is made for sprites and particles, by its areas, corners, texture
 * coordinates and vertex counts, without drawing anything. MakeSprite supplies one sprite whose
 * numbers the expected values are derived from, and AreaOf sums up what a mesh covers. Meshes are
 * cleared between steps, so that each count belongs to a single call. The particle test moves time
 * on by hand, with settings that leave little to chance.
 */
#include "engine/graphics/SpriteMesh.h"
#include "engine/core/Random.h"
#include "engine/graphics/Particles.h"
#include "engine/graphics/Picture.h"

#include <gtest/gtest.h>

namespace {

using namespace SpriteMesh;

// The sprite is 40 x 20 pixels, or 20 x 10 units. Its part of the texture is off the centre and
// not square, so mixed up axes or a missing offset show.
Sprite MakeSprite() {
    Sprite sprite = *Sprite::Whole(Texture::Create(Picture(100, 100)));
    sprite.rect = {20, 40, 40, 20};
    sprite.pixelsPerUnit = 2;
    return sprite;
}

float AreaOf(const MeshData& mesh) {
    float area = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const auto at = [&](std::size_t corner) { return mesh.vertices[mesh.indices[i + corner]].position; };
        // Taking the absolute value keeps triangles of opposite winding from cancelling out.
        // Overlapping triangles count twice, so they show as too large an area.
        area += std::abs(Cross(at(1) - at(0), at(2) - at(0))) / 2;
    }
    return area;
}

TEST(SpriteMesh, FillsTheGivenPartWithoutMovingThePicture) {
    const Sprite sprite = MakeSprite();
    const Rect area = {100, 200, 80, 40};
    struct Case {
        Fill fill;
        float share;  ///< fraction of the area that is covered
        Vec2 covered; ///< a covered corner, as a fraction of the area
    };
    // The radial amounts end at a corner or the middle of a side, where the covered share equals
    // the amount. Half of a Radial90 ends on the diagonal, although the area is twice as wide as
    // high, so the angle is stretched with the area.
    const Case cases[] = {
        {{FillMethod::Horizontal, FillOrigin::Left, true, 0.25f}, 0.25f, {0, 0}},
        {{FillMethod::Horizontal, FillOrigin::Right, true, 0.25f}, 0.25f, {1, 0}},
        {{FillMethod::Vertical, FillOrigin::Bottom, true, 0.25f}, 0.25f, {0, 0}},
        {{FillMethod::Vertical, FillOrigin::Top, true, 0.25f}, 0.25f, {0, 1}},
        {{FillMethod::Radial90, FillOrigin::LowerLeft, true, 0.5f}, 0.5f, {0, 1}},
        {{FillMethod::Radial90, FillOrigin::LowerLeft, false, 0.5f}, 0.5f, {1, 0}},
        {{FillMethod::Radial90, FillOrigin::UpperRight, true, 0.5f}, 0.5f, {1, 0}},
        {{FillMethod::Radial180, FillOrigin::Bottom, true, 0.5f}, 0.5f, {0, 1}},
        {{FillMethod::Radial180, FillOrigin::Right, true, 0.25f}, 0.25f, {1, 0}},
        {{FillMethod::Radial360, FillOrigin::Top, true, 0.5f}, 0.5f, {1, 1}},
        {{FillMethod::Radial360, FillOrigin::Left, false, 0.375f}, 0.375f, {1, 0}},
        {{FillMethod::Radial360, FillOrigin::Bottom, false, 1}, 1, {1, 1}},
    };
    for (const auto& [fill, share, covered] : cases) {
        SCOPED_TRACE(testing::Message() << "method " << int(fill.method) << ", origin " << int(fill.origin));
        MeshData mesh;
        AddFilled(mesh, sprite, area, {}, fill);
        EXPECT_NEAR(AreaOf(mesh), share * 80 * 40, 0.1f);
        bool isCovered = false;
        for (const Vertex& vertex : mesh.vertices) {
            const Vec2 place = (vertex.position - area.Min()) / area.Size();
            EXPECT_NEAR(vertex.uv.x, 0.2f + 0.4f * place.x, 1e-5f);
            // The texture's rows run downwards: the lower edge is at (40 + 20) / 100 = 0.6 and the
            // upper one at 0.4.
            EXPECT_NEAR(vertex.uv.y, 0.6f - 0.2f * place.y, 1e-5f);
            // The area alone can't tell left from right, so a vertex must also lie at the expected
            // corner.
            isCovered |= (place - covered).Length() < 1e-4f;
        }
        EXPECT_TRUE(isCovered);
    }
    MeshData nothing;
    AddFilled(nothing, sprite, area, {}, {.amount = 0});
    // Comparisons with NaN are false, so a plain test for amounts up to 0 would let it through.
    AddFilled(nothing, sprite, area, {}, {.amount = NAN});
    EXPECT_TRUE(nothing.IsEmpty());
}

TEST(SpriteMesh, FillsABarWhoseEndsKeepTheirShape) {
    Sprite sprite = MakeSprite();
    sprite.border = {10, 4, 10, 4}; // 5 units at the left and right
    MeshData whole, half;
    AddSliced(whole, sprite, {0, 0, 100, 50}, {});
    AddFilled(half, sprite, {0, 0, 100, 50}, {}, {.amount = 0.5f});
    EXPECT_NEAR(AreaOf(half), 50 * 50, 0.1f);
    // The columns are 5, 90 and 5 units wide. A cut at x = 50 leaves two of them in three rows,
    // which makes 6 quads.
    EXPECT_EQ(half.vertices.size(), 6u * 4) << "its end is cut off";
    for (int i = 0; i < 4; ++i) EXPECT_EQ(half.vertices[i].position, whole.vertices[i].position);
}

TEST(SpriteMesh, KeepsBordersAndRepeatsTheMiddle) {
    Sprite sprite = MakeSprite();
    sprite.border = {10, 4, 10, 4}; // 5 and 2 units; the middle is 10 x 6
    MeshData mesh;
    AddSliced(mesh, sprite, {0, 0, 100, 50}, {});
    EXPECT_EQ(mesh.vertices.size(), 9u * 4);
    EXPECT_NEAR(AreaOf(mesh), 5000, 0.1f);
    EXPECT_EQ(mesh.vertices[2].position, Vec2(5, 2));
    // 10 border pixels on from 0.2, and below 4 pixels up from 0.6.
    EXPECT_NEAR(mesh.vertices[2].uv.x, 0.3f, 1e-6f);
    EXPECT_NEAR(mesh.vertices[2].uv.y, 0.56f, 1e-6f);

    mesh.Clear();
    AddSliced(mesh, sprite, {0, 0, 5, 50}, {}); // too narrow: both borders shrink
    // Borders of 5 + 5 units must fit into 5, so they are halved. The height is halved along with
    // them, though there is room for it.
    EXPECT_EQ(mesh.vertices[2].position, Vec2(2.5f, 1)) << "round corners stay round";
    EXPECT_NEAR(AreaOf(mesh), 250, 0.1f);

    mesh.Clear();
    AddTiled(mesh, sprite, {0, 0, 35, 10}, {}, {.fillCenter = false}); // 2.5 repeats, in one row
    // The lower and upper rows have two corners and three pieces of the middle, the last one cut
    // in half. Between them are just the two sides.
    EXPECT_EQ(mesh.vertices.size(), (5u + 2 + 5) * 4);
    EXPECT_NEAR(AreaOf(mesh), 35 * 10 - 25 * 6, 0.1f);

    mesh.Clear();
    // Repeating the 10 x 6 middle here would take more than 16 billion quads.
    AddTiled(mesh, sprite, {0, 0, 1e6f, 1e6f}, {});
    EXPECT_LT(mesh.vertices.size(), 50'000u) << "a mistake in a layout doesn't freeze the game";
    // 20 x 10 units grow to 100 x 50. The 50 units left over in height go below the picture, as it
    // is held at the top.
    EXPECT_EQ(KeepAspect(sprite, {0, 0, 100, 100}, {0, 1}), Rect(0, 50, 100, 50));
}

TEST(Particles, LiveAsTheirSettingsSay) {
    Random::Seed(1);
    const auto emitter = std::make_shared<ParticleSettings>();
    const Sprite sprite = MakeSprite();
    emitter->burst = 3;
    emitter->rate = 10;
    emitter->duration = 1;
    emitter->lifetime = {0.45f, 0.45f};
    emitter->direction = {90, 90};
    emitter->speed = {100, 100};
    emitter->sizeOverLife = {1, 0};
    emitter->sprites = {std::make_shared<Sprite>(sprite)};

    Particles particles(emitter);
    EXPECT_FALSE(particles.IsFinished());
    particles.Advance(0.25f, {10, 20});
    // 3 at once and 10 * 0.25 = 2.5 over time, of which 2 are complete.
    EXPECT_EQ(particles.GetCount(), 5);
    MeshData mesh;
    particles.Write(mesh);
    EXPECT_EQ(mesh.vertices.size(), 20u);
    EXPECT_NEAR(mesh.vertices[0].position.x, 5, 1e-3f); // 10 units wide at first, and half as high

    for (int i = 0; i < 30; ++i) particles.Advance(0.1f);
    // Emission ends after 1 second and the last particle 0.45 seconds later, well within these 3
    // seconds.
    EXPECT_TRUE(particles.IsFinished());
    Particles waiting(emitter);
    for (int i = 0; i < 3; ++i) waiting.Advance(0); // no time passes
    // The burst comes once, not with each call.
    EXPECT_EQ(waiting.GetCount(), 3);
    Particles late(emitter);
    late.Advance(3600);
    EXPECT_LE(late.GetCount(), emitter->limit);
}

} // namespace
