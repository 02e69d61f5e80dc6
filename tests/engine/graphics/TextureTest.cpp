/*
 * Follows textures from bytes, files or pixels to the screen: decoding, shrinking, reading ahead
 * over several frames, updating in place, and sprites looked up by name. Most results are read
 * back as pixels through Show, while failures are checked by capturing the log. Files are written
 * into a build folder, which must be added to Resources before they are loaded by name. Reading
 * ahead, log sinks and loaded sheets are shared by the whole program, so the tests that change
 * them put them back at the end.
 */
#include "OffScreen.h"

#include "ProjectFiles.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/SpriteSheet.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <new>
#include <thread>

namespace {

using Textures = OffScreen;

// Counts line ends. This equals the number of messages as long as each one is a single line.
int CountLines(const std::string& text) {
    return int(std::count(text.begin(), text.end(), '\n'));
}

TEST_F(Textures, ReplaceBrokenPicturesByThePlaceholder) {
    Picture picture(3, 2, {1, 0.5f, 0, 0.5f});
    const std::string png = picture.EncodePng();
    const auto again = Picture::Decode(png, "again");
    ASSERT_TRUE(again);
    EXPECT_EQ(again->pixels, picture.pixels);
    EXPECT_EQ(Picture::ReadSize(png), Vec2(3, 2));

    std::string huge = png; // claims to be 16 million pixels wide
    // In a PNG the width is stored in bytes 16 to 19, highest byte first. 0xff in byte 17 adds 255
    // * 65536 to the 3 that was there.
    huge[17] = char(0xff);
    // A JPEG that begins with more codes than its decoder has space for.
    const std::string overfull =
        "\xff\xd8\xff\xc4\x0f\xff" + std::string(1, '\0') + std::string(4092, '\xff');
    for (const std::string& bytes :
         {std::string(), std::string("no picture"), png.substr(0, 45), huge, overfull}) {
        // Made anew for each input, so that its lines are counted from zero.
        const Log::Capture logged;
        EXPECT_EQ(Texture::Decode(bytes, "avatar.png", {}), Texture::Placeholder());
        EXPECT_TRUE(logged.Contains("avatar.png"));
        EXPECT_EQ(CountLines(logged.Text()), 1) << logged.Text();
    }
}

TEST_F(Textures, AreSmoothWhenShrunk) {
    Picture stripes(64, 64, {0, 0, 0, 1});
    // A pixel has 4 bytes, so steps of 8 reach every second one. Only the colour is set; alpha
    // stays opaque. As the width is even, this makes upright stripes.
    for (std::size_t i = 0; i < stripes.pixels.size(); i += 8) std::fill_n(&stripes.pixels[i], 3, 255);
    const auto texture = Texture::Create(stripes, {.shrinks = true});
    // A single pixel can't be shrunk any further. OpenGL shows a texture as black if it expects
    // smaller levels that are missing.
    const auto dot = Texture::Create(Picture(1, 1, {1, 0, 0, 1}), {.shrinks = true});
    const Picture picture = Show([&] {
        renderer->Draw(Quad({0, 0, 16, 16}), {.texture = texture});
        renderer->Draw(Quad({20, 0, 16, 16}), {.texture = dot});
    });
    // Four columns fall on each screen pixel, two black and two white, which makes 127.5. The
    // stripes are grey, so one channel is enough.
    for (int x = 0; x < 16; ++x) EXPECT_NEAR(At(picture, x, 8) & 0xff, 128, 2);
    EXPECT_EQ(At(picture, 24, 8), 0xff0000);
}

TEST_F(Textures, ShrinkLikeTheGpu) {
    Picture colours(51, 38);
    for (std::size_t i = 0; i < colours.pixels.size(); ++i)
        colours.pixels[i] = std::uint8_t(i % 4 == 3 ? 255 : i * i * 7);
    // The same pixels arrive in two ways, given at creation or by a later update, and must look
    // alike when shrunk. 51 x 38 halves to 25 x 19 and 12 x 9, so the rounding of odd sizes is
    // tested too.
    const auto own = Texture::Create(colours, {.shrinks = true});
    const auto byCard = Texture::Create(51, 38, {.shrinks = true});
    byCard->Update(0, 0, 51, 38, colours.pixels.data());
    for (const float size : {25.f, 12.f}) {
        const auto show = [&](const auto& texture) {
            return Show([&] { renderer->Draw(Quad({0, 0, size, size}), {.texture = texture}); }).pixels;
        };
        const auto ours = show(own), its = show(byCard);
        int difference = 0;
        // The bytes are widened to int before subtracting, so the difference can be negative
        // without wrapping around.
        for (std::size_t i = 0; i < its.size(); ++i)
            difference = std::max(difference, std::abs(ours[i] - its[i]));
        EXPECT_LE(difference, 1);
    }
}

TEST_F(Textures, AreNotDrawnUntilTheyAreUploaded) {
    const std::filesystem::path folder = BuildFile("texture-test");
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "large.png", std::ios::binary) << Picture(1500, 1500, {1, 0, 0, 1}).EncodePng();
    Resources::AddFolder(folder.string());
    Texture::readsAhead = true;
    for (const auto& texture : {Texture::Load("large.png", {.shrinks = true}),
                                Texture::Create(Picture(1500, 1500, {1, 0, 0, 1}))}) {
        const auto show = [&] {
            return At(Show([&] { renderer->Draw(Quad({0, 0, 8, 8}), {.texture = texture}); }), 4, 4);
        };
        // Only the black background shows, as the pixels aren't there yet.
        EXPECT_EQ(show(), 0) << "drawing doesn't wait for it";
        EXPECT_TRUE(Frame::TakeDrawingRequest()) << "so it must be drawn again";
        int frames = 0;
        for (; Texture::IsReading(); ++frames) Frame::Run(0.01);
        // 1500 * 1500 pixels of 4 bytes are 9 million bytes, too much for one frame.
        EXPECT_GT(frames, 1) << "its pixels are uploaded over several frames";
        EXPECT_EQ(show(), 0xff0000);
        EXPECT_FALSE(Frame::TakeDrawingRequest());
    }
    const auto kept = RenderTexture::Borrow(8, 8);
    const auto texture = Texture::Load("large.png", {});
    const Camera camera = {.target = kept, .clear = Color{0, 0, 0, 0}};
    renderer->Begin(camera);
    renderer->Draw(Quad({0, 0, 8, 8}), {.texture = texture});
    renderer->End();
    // A picture missing on the screen appears with the next frame. In a kept texture it would stay
    // missing until somebody draws it there again.
    EXPECT_EQ(At(kept->Read(), 4, 4), 0xff0000) << "drawing into a texture waits for it";
    // This switch is static and would change how later tests draw.
    Texture::readsAhead = false;
}

TEST_F(Textures, FailedPicturesDontHoldUpOthers) {
    const std::filesystem::path folder = BuildFile("texture-test");
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "lost.png", std::ios::binary) << Picture(64, 64, {1, 0, 0, 1}).EncodePng();
    Resources::AddFolder(folder.string());
    const auto lost = Texture::Load("lost.png", {.shrinks = true});
    const auto other = Texture::Create(Picture(64, 64, {0, 1, 0, 1}));
    // Overwrites the file after Load has accepted it, so that the failure comes only when the
    // pixels are read.
    std::ofstream(folder / "lost.png") << "broken";

    const Log::Capture logged;
    // Throws as if there were no memory left for the picture.
    const int sink = Log::AddSink([](Log::Level, std::string_view message) {
        if (message.starts_with("Can't read picture lost.png")) throw std::bad_alloc();
    });
    Texture::readsAhead = true;
    lost->ReadAhead();
    other->ReadAhead();
    // The limit ends the test if a failed picture blocks the queue forever. The pause gives
    // reading outside of Frame::Run time to go on.
    for (int frames = 0; Texture::IsReading() && frames < 1000; ++frames) {
        Frame::Run(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Texture::readsAhead = false;
    Log::RemoveSink(sink);
    EXPECT_FALSE(Texture::IsReading());
    EXPECT_TRUE(logged.Contains("Can't unpack picture lost.png")) << logged.Text();
    const auto show = [&](const auto& texture) {
        return At(Show([&] { renderer->Draw(Quad({0, 0, 8, 8}), {.texture = texture}); }), 4, 4);
    };
    // A failed picture leaves the background as it was, and the one queued behind it is drawn
    // normally.
    EXPECT_EQ(show(lost), 0);
    EXPECT_EQ(show(other), 0x00ff00);
}

TEST_F(Textures, CanBeUpdatedAtAnyTime) {
    const auto letters = Texture::Create(8, 8, {.format = Texture::Format::Alpha, .smooth = false});
    const auto show = [&](int x, int y) {
        return At(Show([&] { renderer->Draw(Quad({0, 0, 8, 8}, Green), {.texture = letters}); }), x, y);
    };
    // Draws the texture once while it is empty, so that the update below changes one already in
    // use.
    EXPECT_EQ(show(5, 5), 0);
    const std::uint8_t letter[] = {255, 255, 255, 255, 255, 0};
    // Two columns from x = 4 and three rows from y = 1, counted from the top. The last row is
    // {255, 0}; it is row 3, which At() calls y = 4, so (4, 4) is set and (5, 4) is not.
    letters->Update(4, 1, 2, 3, letter);
    EXPECT_EQ(show(5, 5), 0x00ff00);
    EXPECT_EQ(show(4, 4), 0x00ff00);
    EXPECT_EQ(show(5, 4), 0);

    const Log::Capture logged;
    // 7 + 2 goes beyond the width of 8, and the next call begins before 0. Each must log one line.
    letters->Update(7, 1, 2, 3, letter);
    letters->Update(-1, 1, 2, 3, letter);
    EXPECT_EQ(CountLines(logged.Text()), 2);
}

TEST_F(Textures, ProvideSpritesByName) {
    const std::filesystem::path folder = BuildFile("sheet-test");
    std::filesystem::create_directories(folder / "art");
    std::ofstream(folder / "art/ui.png", std::ios::binary) << Picture(64, 32, {1, 0, 0, 1}).EncodePng();
    // The image is named relative to the sheet's folder. "outside" ends at x = 76 in a picture 64
    // wide, and "odd" isn't an object; both are reported while the other sprites still load.
    std::ofstream(folder / "art/ui.json") << R"({"image": "ui.png", "sprites": {
        "button/primary": {"rect": [8, 4, 16, 12], "border": [1, 2, 3, 4], "pivot": [0, 1], "scale": 2},
        "plain": {"rect": [0, 0, 64, 32]}, "outside": {"rect": [60, 0, 16, 16]}, "odd": 7}})";
    std::ofstream(folder / "art/broken.json") << "{\"image\": ";
    std::ofstream(folder / "art/bare.json")
        << R"({"image": "gone.png", "sprites": {"lost": {"rect": [9, 9, 90, 90]}}})";
    Resources::AddFolder(folder.string());

    const Log::Capture logged;
    const auto sheet = SpriteSheet::Load("art/ui.json");
    ASSERT_TRUE(sheet);
    EXPECT_TRUE(logged.Contains("outside") && logged.Contains("odd"));
    // Loading again returns the same sheet instead of reading a second one.
    EXPECT_EQ(SpriteSheet::Load("art/ui.json"), sheet);
    EXPECT_EQ(SpriteCatalogue::FindSheet("ui"), sheet);
    const auto button = SpriteCatalogue::Get("button/primary");
    EXPECT_EQ(button, sheet->Find("button/primary"));
    // 16 x 12 pixels at 2 pixels per unit.
    EXPECT_EQ(button->GetSize(), Vec2(8, 6));
    // 8 / 64, 4 / 32, 16 / 64 and 12 / 32 of the picture.
    EXPECT_EQ(button->GetUv(), Rect(0.125f, 0.125f, 0.25f, 0.375f));
    EXPECT_EQ(button->border, (Border{1, 2, 3, 4}));
    const Picture shown = Show([&] {
        renderer->Draw(Quad({0, 0, 8, 8}), {.texture = SpriteCatalogue::Get("plain")->texture});
    });
    EXPECT_EQ(At(shown, 4, 4), 0xff0000);

    EXPECT_FALSE(SpriteSheet::Load("art/broken.json"));
    // A missing image isn't fatal, unlike broken JSON: the sheet loads and its sprites show the
    // placeholder.
    EXPECT_TRUE(SpriteSheet::Load("art/bare.json"));
    EXPECT_EQ(SpriteCatalogue::Get("lost")->texture, Texture::Placeholder());
    const int before = CountLines(logged.Text());
    EXPECT_FALSE(SpriteCatalogue::Find("nothing"));
    EXPECT_EQ(SpriteCatalogue::Get("nothing"), SpriteCatalogue::Get("nothing"));
    EXPECT_EQ(CountLines(logged.Text()), before + 1);
    // The catalogue outlives the test, so its sheets are dropped here.
    SpriteSheet::ForgetAll();
}

} // namespace
