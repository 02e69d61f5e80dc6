/*
 * Checks that many small meshes drawn through one MeshBuffer give the same picture as drawing them
 * one by one, but with fewer calls. MakeScene builds a random list in drawing order; the first
 * test draws it both ways through Show and compares pixels and call counts. The second test lays
 * out a regular page whose call count is known in advance, then disturbs one entry. The renderer's
 * statistics add up across drawings, so they must be taken right before a drawing that is to be
 * measured.
 */
#include "OffScreen.h"

#include "engine/core/Random.h"

namespace {

using MeshBuffers = OffScreen;

struct Thing {
    MeshData mesh;
    DrawState state;
};

/// Half-transparent rectangles with several textures in random places, some of them in masks or clipped.
std::vector<Thing> MakeScene(std::span<const std::shared_ptr<Texture>> textures) {
    std::vector<Thing> things;
    // Indices of the masks not closed yet, innermost last. Masks nest like brackets, and a closing
    // entry repeats the mesh and state of its opening one.
    std::vector<std::size_t> open;
    const auto rectangle = [](float largest) {
        return Rect(Random::Float(-20, 620), Random::Float(-20, 340), Random::Float(5, largest),
                    Random::Float(5, largest));
    };
    for (int i = 0; i < 250; ++i) {
        Thing thing;
        const int kind = Random::Int(0, 10);
        // With no mask open, kind 0 becomes an ordinary small rectangle instead.
        if (kind == 0 && !open.empty()) {
            thing = things[open.back()];
            thing.state.mask = MaskStep::Close;
            open.pop_back();
        } else {
            const float largest = kind == 1 ? 300 : 80;
            thing.mesh.AddQuad(rectangle(largest), Rect(0, 0, 1, 1),
                               Color(Random::Float(), Random::Float(), Random::Float(), 0.6f));
            thing.state.texture = textures[std::size_t(Random::Int(0, int(textures.size())))];
            // The number of masks around this entry. A mask opened inside two others has level 2
            // itself, and what follows inside it has level 3. 250 entries can't nest deeper than
            // the type can count.
            thing.state.maskLevel = std::uint8_t(open.size());
            if (kind == 1) {
                thing.state.mask = Random::Int(0, 2) ? MaskStep::Open : MaskStep::OpenHidden;
                // The index that this entry gets when it is added below. A pointer would dangle
                // once the vector grows.
                open.push_back(things.size());
            } else if (kind == 2) {
                thing.state.clip = rectangle(200);
            }
        }
        things.push_back(std::move(thing));
    }
    // Closes what is still open, innermost first, so the list can be longer than 250 entries.
    for (; !open.empty(); open.pop_back()) {
        things.push_back(things[open.back()]);
        things.back().state.mask = MaskStep::Close;
    }
    return things;
}

TEST_F(MeshBuffers, ShowTheSameAsDrawingOneByOne) {
    Picture disc(32, 32, {1, 1, 1, 1});
    for (int y = 0; y < 32; ++y) {
        // 15.5 is the middle of pixels 0 to 31. Pixel (1, 15) is about 14.5 away and opaque, pixel
        // (0, 15) about 15.5 and transparent.
        for (int x = 0; x < 32; ++x) disc.At(x, y)[3] = std::hypot(x - 15.5f, y - 15.5f) < 15 ? 255 : 0;
    }
    const std::shared_ptr<Texture> textures[] = {Texture::White(), Texture::Create(disc),
                                                 Texture::Create(Picture(1, 1, {1, 1, 0.5f, 1}))};
    Random::Seed(11);
    MeshBuffer buffer;
    std::vector<int> items;
    for (int round = 0; round < 20; ++round) {
        const std::vector<Thing> things = MakeScene(textures);
        const Camera camera = {.view = {1, 0, 0, 1, float(round), 2}};

        // Items are reused for other meshes and sometimes removed, as on a real canvas.
        if (round % 3 == 2) {
            for (; items.size() > 100; items.pop_back()) buffer.Remove(items.back());
        }
        while (items.size() < things.size()) items.insert(items.begin(), buffer.Create());
        // New items were inserted at the front, so older ones move to other places in the order
        // and get other meshes.
        for (std::size_t i = 0; i < items.size(); ++i) {
            if (i < things.size()) {
                buffer.SetMesh(items[i], things[i].mesh, things[i].state);
            } else {
                // Left over from a longer scene. It stays in the order but must not show.
                buffer.Hide(items[i]);
            }
        }
        buffer.SetOrder(items);
        renderer->TakeStatistics();
        const Picture together = Show([&] { renderer->Draw(buffer); }, camera);
        const int calls = renderer->TakeStatistics().calls;
        const auto drawSingle = [&] {
            for (const Thing& thing : things) renderer->Draw(thing.mesh, thing.state);
        };
        const Picture single = Show(drawSingle, camera);
        EXPECT_LT(calls, renderer->TakeStatistics().calls);
        // The rectangles are see-through, so swapping two that overlap would change the colours.
        ASSERT_EQ(together.pixels, single.pixels) << "in round " << round;
    }
}

/// A page of entries, each with a panel, some icons, and a text on top.
TEST_F(MeshBuffers, DrawALongListInAFewCalls) {
    const auto letters = Texture::Create(64, 64, {.format = Texture::Format::Alpha});
    const auto sheet = Texture::Create(Picture(4, 4, {1, 0, 0, 1}));
    MeshBuffer buffer;
    std::vector<int> items;
    std::vector<int> labels;
    const auto add = [&](const Rect& area, const std::shared_ptr<Texture>& texture) {
        items.push_back(buffer.Create());
        buffer.SetMesh(items.back(), Quad(area), {.texture = texture, .clip = Rect(0, 0, 640, 360)});
        return items.back();
    };
    for (int i = 0; i < 300; ++i) {
        const Vec2 at = {float(i % 20) * 32, float(i / 20) * 24};
        add({at.x, at.y, 32, 24}, sheet);
        add({at.x + 1, at.y + 1, 10, 10}, sheet);
        labels.push_back(add({at.x + 2, at.y + 2, 28, 8}, letters));
        add({at.x + 20, at.y + 12, 10, 10}, sheet);
    }
    buffer.SetOrder(items);
    renderer->TakeStatistics();
    Show([&] { renderer->Draw(buffer); });
    // One call for the sheet and one for the letters. No later icon or panel touches a text, so
    // all texts can be drawn last; in the plain order the texture would change 600 times.
    EXPECT_EQ(renderer->TakeStatistics().calls, 2);

    // If a text grows into the next entry, that entry must cover it, since it comes later in the order.
    MeshData longer = Quad({322, 122, 60, 8}, Green);
    // Entry 110 is at (320, 120). Its text now ends at x = 382, beyond its panel's edge at 352.
    buffer.SetMesh(labels[110], longer, {.texture = Texture::White()});
    const Picture picture = Show([&] { renderer->Draw(buffer); });
    EXPECT_EQ(At(picture, 325, 125), 0x00ff00);
    EXPECT_EQ(At(picture, 360, 125), 0xff0000) << "the neighbour's panel is drawn later";
}

} // namespace
