/*
 * Loads files from a practice server through RemoteFileLoader and compares the outcome with what
 * lies at the address's cache path on disk. A test puts text or a PNG at that path, starts a load,
 * runs until the task is done, and then looks at the content, the error or the copy on disk. The
 * address leads to a table of texts, so a picture can come out of it only if the test has put one
 * into the cache.
 */
#include "content/RemoteFileLoader.h"

#include "../store/StoreTest.h"
#include "PracticeServer.h"
#include "app/util/CommonUtil.h"
#include "engine/data/Json.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Files.h"

#include <gtest/gtest.h>

#include <new>

namespace {

using RemoteFileLoader::Copy;

class RemoteFileLoaderTest : public StoreTest {
protected:
    /// Returns the content, or the error.
    static std::string Load(const std::string& address, Copy copy) {
        const auto loading = RemoteFileLoader::LoadBytes(address, copy);
        EXPECT_TRUE(RunUntil([&] { return loading.IsDone(); }));
        const RemoteFileLoader::File file = loading.GetResult();
        // The error comes first: the content is read through its pointer only when there is no
        // error.
        return file.error ? file.error->ToString() : *file.content;
    }

    // Members are built in this order: the address needs the server, and the cache path needs the
    // address.
    PracticeServer server;
    const std::string address = server.Address() + "/content/texts.csv";
    const std::string copy = CommonUtil::GetCachePath(address);
};

TEST_F(RemoteFileLoaderTest, CachesFilesAndUsesTheCache) {
    const std::string texts = Load(address, Copy::None);
    EXPECT_GT(texts.size(), 10u);
    EXPECT_FALSE(Files::Exists(copy));
    // The planted text tells the cache from the server. A query such as ?v=2 leads to the same
    // copy, Use returns that copy as it is, and Renew replaces it, so the last Use gives the
    // server's texts.
    Files::Write(copy, "older");
    EXPECT_EQ(Load(address + "?v=2", Copy::Use), "older");
    EXPECT_EQ(Load(address, Copy::Renew), texts);
    EXPECT_EQ(Load(address, Copy::Use), texts);

    EXPECT_EQ(Load(server.Address() + "/content/none", Copy::Use).substr(0, 25), "[404] BinaryRequestError:");
}

TEST_F(RemoteFileLoaderTest, DeletesInvalidPictures) {
    const auto load = [&] {
        const auto loading = RemoteFileLoader::LoadTexture(address);
        EXPECT_TRUE(RunUntil([&] { return loading.IsDone(); }));
        return loading.GetResult();
    };
    EXPECT_TRUE(load().error->Is(ApiErrorKind::FileInvalid));
    EXPECT_FALSE(Files::Exists(copy)) << "the downloaded file";
    Files::Write(copy, "nonsense");
    EXPECT_TRUE(load().error->Is(ApiErrorKind::FileInvalid));
    EXPECT_FALSE(Files::Exists(copy)) << "the cached file";
    // The server would send texts, so a width of 3 can only come from the copy.
    Files::Write(copy, Picture(3, 2).EncodePng());
    EXPECT_EQ(load().content->GetWidth(), 3);
}

TEST_F(RemoteFileLoaderTest, LoadingEndsIfAPictureCantBeUnpacked) {
    Files::Write(copy, "nonsense");
    const Log::Capture logged;
    // Throws as if there were no memory left for the picture.
    const int sink = Log::AddSink([](Log::Level, std::string_view message) {
        // The exception leaves from the log call in the middle of reading the picture. The task
        // must still end, or RunUntil would wait in vain.
        if (message.find("Can't read picture") != message.npos) throw std::bad_alloc();
    });
    const auto loading = RemoteFileLoader::LoadTexture(address);
    EXPECT_TRUE(RunUntil([&] { return loading.IsDone(); }));
    Log::RemoveSink(sink);
    EXPECT_TRUE(logged.Contains("Can't unpack picture")) << logged.Text();
}

TEST_F(RemoteFileLoaderTest, LoadsPicturesAsSprites) {
    const auto load = [&](const std::string& from, Copy copy) {
        const auto loading = RemoteFileLoader::LoadSprite(from, copy);
        EXPECT_TRUE(RunUntil([&] { return loading.IsDone(); }));
        return loading.GetResult();
    };
    Files::Write(copy, Picture(3, 2).EncodePng());
    const auto sprite = load(address + "?size=2", Copy::Use).content;
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->GetSize(), Vec2(3, 2));
    EXPECT_TRUE(load(address, Copy::Renew).error->Is(ApiErrorKind::FileInvalid)) << "it is downloaded again";
    EXPECT_EQ(load(server.Address() + "/content/none", Copy::Use).error->ToString().substr(0, 22),
              "[404] [TextureRequest]");
}

TEST_F(RemoteFileLoaderTest, LoadsAPictureOnceForAllItsUsers) {
    const auto load = [&](const std::string& from) {
        std::vector<Task<RemoteFileLoader::Loaded<const Sprite>>> cells;
        for (int i = 0; i < 20; ++i) cells.push_back(RemoteFileLoader::LoadSprite(from));
        const auto isDone = [](const auto& cell) { return cell.IsDone(); };
        EXPECT_TRUE(RunUntil([&] { return std::ranges::all_of(cells, isDone); }));
        return cells;
    };
    for (const auto& cell : load(address)) EXPECT_TRUE(cell.GetResult().error) << "the file is no picture";
    // The twenty loads share one request, even though it ends in an error for all of them.
    EXPECT_EQ(Json::Parse(server.Ask("/practice/log").body).Count(), 1u);

    Files::Write(copy, Picture(3, 2).EncodePng());
    const auto cells = load(address);
    const auto texture = cells[0].GetResult().content->texture;
    for (const auto& cell : cells) EXPECT_EQ(cell.GetResult().content->texture, texture);
    // `cells` and `texture` still hold the texture, so the task is done at once, with no frame run
    // in between.
    const auto later = RemoteFileLoader::LoadTexture(address);
    ASSERT_TRUE(later.IsDone()) << "the texture is still in use";
    EXPECT_EQ(later.GetResult().content, texture);
}

} // namespace
