/*
 * Checks how Assets loads catalogues, downloads and caches files, and handles failures, with a
 * fake server in place of the network. Requests are answered through MainThread::Post, so nothing
 * arrives until a helper calls RunPosted. Tests put content on the host with Entry, load a
 * catalogue that lists it, and compare returned text, errors and the bytes sent. Restart replaces
 * the host and the Assets object but keeps the files on the device, which shows what survives
 * between runs.
 */
#include "../platform/FreshFolder.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/data/Hash.h"
#include "engine/platform/Files.h"

#include <fmt/format.h>

#include <stdexcept>

namespace {

/// A content server whose files and failures are set by the tests.
class FakeHost final : public AssetFetcher {
public:
    Task<AssetPiece> Fetch(std::string address, std::int64_t from, std::int64_t count) override {
        const TaskSource<AssetPiece> source;
        if (isSilent) {
            // Keeps the source, so the task stays pending and neither finishes nor fails.
            unanswered.push_back(source);
            return source.GetTask();
        }
        MainThread::Post([this, source, address, from, count] {
            // Counts down with each answered request and fails when it finds 0. A value of 1 lets
            // one piece through and fails the next, while the initial -1 moves away from 0 and
            // causes no failure.
            if (piecesUntilFailure-- == 0 || !files.contains(address)) {
                return source.Fail(std::make_exception_ptr(std::runtime_error("no answer")));
            }
            const std::string& file = files[address];
            // A host that can't send parts ignores the requested range and returns the whole file,
            // with an offset of 0 to say so.
            AssetPiece piece = {sendsParts ? from : 0,
                                sendsParts && count > 0 ? file.substr(from, count) : file};
            sent += std::ssize(piece.bytes);
            source.Finish(std::move(piece));
        });
        return source.GetTask();
    }

    std::map<std::string, std::string> files;
    bool sendsParts = true;
    bool isSilent = false;
    std::vector<TaskSource<AssetPiece>> unanswered;
    int piecesUntilFailure = -1;
    std::int64_t sent = 0;
};

class AssetsTest : public FreshFolder {
protected:
    /// Returns a catalogue entry for a remote asset, and puts the asset on the host.
    std::string Entry(const std::string& key, const std::string& content, const std::string& more = "") {
        const std::string address = "https://host/" + key;
        host->files[address] = content;
        // Size and hash are taken from the content given here. A test that changes the host's file
        // later creates a mismatch with the catalogue. The text in "more" goes before the closing
        // brace, so it must begin with a comma.
        return fmt::format(R"({{"key": "{}", "address": "{}", "size": {}, "sha256": "{}"{}}})", key, address,
                           content.size(), Hash::Hex(Hash::Sha256(content)), more);
    }
    std::string LoadCatalog(const std::string& entries, const AssetCatalog::Move& move = {}) {
        // Each call replaces the catalogue on the host, but the same Assets object keeps what it
        // loaded from earlier ones.
        host->files["catalog"] = R"({"version": 1, "assets": [)" + entries + "]}";
        return ErrorOf(assets->LoadCatalog("catalog", move));
    }

    template <class T>
    static std::string ErrorOf(const Task<T>& task) {
        // Runs the posted answers first, because without them no remote request could finish.
        MainThread::RunPosted();
        if (!task.IsDone()) return "not done";
        try {
            task.GetResult();
            return "";
        } catch (const std::exception& error) {
            return error.what();
        }
    }
    // Returns either the content or the error text, so a test can compare both with a single
    // string. The bytes are released on return, so a later call has to load them again unless
    // something else holds them.
    std::string Load(const std::string& key) {
        const Task<AssetBytes> loading = assets->Load(key);
        const std::string error = ErrorOf(loading);
        return error.empty() ? *loading.GetResult() : error;
    }
    std::shared_ptr<const AssetDownload> Download(const std::string& keyOrLabel) {
        const auto download = assets->Download(keyOrLabel);
        MainThread::RunPosted();
        EXPECT_TRUE(download->isDone);
        return download;
    }

    static std::string ErrorOf(const AssetDownload& download) {
        try {
            if (download.error) std::rethrow_exception(download.error);
            return "";
        } catch (const std::exception& error) {
            return error.what();
        }
    }

    /// Replaces everything except the files on the device.
    void Restart() {
        auto next = std::make_unique<FakeHost>();
        // The files are copied before "assets" is replaced, because that destroys the old host.
        // Settings such as sendsParts go back to their defaults.
        next->files = host->files;
        host = next.get();
        assets = std::make_unique<Assets>(std::move(next));
    }

    // The raw pointer is for the tests, and "assets" owns the host. This member must stay above
    // "assets", whose initialiser uses it.
    FakeHost* host = new FakeHost;
    std::unique_ptr<Assets> assets = std::make_unique<Assets>(std::unique_ptr<FakeHost>(host));
};

TEST_F(AssetsTest, DownloadsALabelAndItsDependenciesOnce) {
    ASSERT_EQ(
        LoadCatalog(Entry("music@x2/a", "aaaa", R"(, "labels": ["music@x2"], "dependencies": ["shared"])") +
                    "," +
                    Entry("music@x2/b", "bbb", R"(, "labels": ["music@x2"], "dependencies": ["shared"])") +
                    "," + Entry("shared", "ss", R"(, "dependencies": ["music@x2/a", "unknown"])") + "," +
                    Entry("music@x1/a", "a", R"(, "labels": ["music@x1"])")),
        "");
    EXPECT_EQ(assets->Catalog().Locate("music@x2").size(), 2u);
    EXPECT_TRUE(assets->Catalog().Locate("music").empty());
    // The three files have 4 + 3 + 2 = 9 bytes. "shared" is counted once although it is requested
    // by name and by two dependencies. Its own dependency back to music@x2/a forms a cycle, and
    // the unlisted "unknown" is passed over.
    EXPECT_EQ(assets->DownloadSize({"music@x2", "shared"}), 9);

    host->sent = 0;
    const auto download = Download("music@x2");
    EXPECT_EQ(ErrorOf(*download), "");
    EXPECT_EQ(download->Progress(), 1);
    EXPECT_EQ(host->sent, 9);
    EXPECT_EQ(assets->DownloadSize({"music@x2", "shared"}), 0);
    // With nothing left to fetch, the progress is 1 at once, before any posted work has run.
    EXPECT_EQ(assets->Download("music@x2")->Progress(), 1);
    EXPECT_NE(ErrorOf(*assets->Download("music@x3")), "");

    Restart();
    ASSERT_EQ(LoadCatalog(Entry("music@x2/a", "aaaa")), "");
    host->sent = 0;
    EXPECT_EQ(Load("music@x2/a"), "aaaa");
    EXPECT_EQ(host->sent, 0) << "it was still in the cache";
}

TEST_F(AssetsTest, ResumesInterruptedDownloads) {
    const std::string content = std::string(2 << 20, 'x') + "the end";
    for (const bool sendsParts : {true, false}) {
        // Another last character gives another hash, so the second round can't use the file cached
        // by the first.
        const std::string file = content + (sendsParts ? "." : "!");
        ASSERT_EQ(LoadCatalog(Entry("big", file)), "");
        host->piecesUntilFailure = 1;
        EXPECT_EQ(ErrorOf(*Download("big")), "no answer");
        // The first piece of 1 MiB arrived before the failure and is kept, so only the rest is
        // still to be downloaded.
        EXPECT_EQ(assets->DownloadSize({"big"}), std::ssize(file) - (1 << 20));

        Restart();
        host->sendsParts = sendsParts;
        ASSERT_EQ(LoadCatalog(Entry("big", file)), "");
        host->sent = 0;
        EXPECT_EQ(Load("big"), file);
        // A host that sends parts continues after the first MiB. Otherwise the whole file is sent
        // again, and loading must still give the right content.
        EXPECT_EQ(host->sent, std::ssize(file) - (sendsParts ? 1 << 20 : 0));
    }
}

TEST_F(AssetsTest, ReportsOneErrorForSeveralFailedDownloads) {
    const std::string label = R"(, "labels": ["all"])";
    ASSERT_EQ(
        LoadCatalog(Entry("a", "a", label) + "," + Entry("b", "b", label) + "," + Entry("c", "c", label)),
        "");
    // The catalogue is already loaded, so all three downloads now fail, but the caller gets a
    // single error.
    host->files.clear();
    const Log::Capture log;
    EXPECT_EQ(ErrorOf(*Download("all")), "no answer");
    EXPECT_EQ(log.Text(), "") << "the caller gets the error, so it isn't logged";
}

TEST_F(AssetsTest, RejectsFilesThatDontMatchTheCatalogue) {
    ASSERT_EQ(LoadCatalog(Entry("a", "right")), "");
    // "wrong" and "short" are as long as "right", so only the hash can tell them apart. The others
    // also differ in length.
    for (const char* wrong : {"wrong", "short", "right and more", "r", ""}) {
        host->files["https://host/a"] = wrong;
        for (const bool sendsParts : {true, false}) {
            host->sendsParts = sendsParts;
            // If the host sends parts, it sends only the bytes asked for, which are right.
            if (sendsParts && std::string(wrong) == "right and more") continue;
            EXPECT_NE(Load("a"), wrong);
            // All 5 bytes are still to be downloaded, so nothing of the rejected content was kept
            // as progress.
            EXPECT_EQ(assets->DownloadSize({"a"}), 5);
        }
    }
    host->files["https://host/a"] = "right";
    EXPECT_EQ(Load("a"), "right");

    // A copy that is damaged later is downloaded again.
    const std::string file = root + "/assets/" + Files::List(root + "/assets").at(0);
    // Overwrites the cached copy with text of the same length, so its size gives no hint of the
    // damage.
    Files::Write(file, "wrong");
    EXPECT_EQ(Load("a"), "right");
}

TEST_F(AssetsTest, SharesAssetsWhileTheyAreInUse) {
    Place("packaged/sounds/Home.ogg", "home");
    Resources::AddFolder(root + "/packaged");
    ASSERT_EQ(LoadCatalog(R"({"key": "music/home", "packaged": "sounds/Home.ogg"})"), "");
    const Task<AssetBytes> first = assets->Load("music/home"), second = assets->Load("music/home");
    // Compares the pointers, not the text: both tasks must share the same bytes.
    EXPECT_EQ(first.GetResult(), second.GetResult());
    EXPECT_EQ(*first.GetResult(), "home");

    Place("packaged/sounds/Home.ogg", "new");
    // The two tasks still hold the old bytes, so they are shared again and the changed file isn't
    // read.
    EXPECT_EQ(Load("music/home"), "home");
    Resources::ClearFolders();
}

TEST_F(AssetsTest, RedirectsAddressesAndDeletesUnlistedFiles) {
    const auto move = [](const std::string& address) {
        return "https://mirror" + address.substr(address.rfind('/'));
    };
    ASSERT_EQ(LoadCatalog(Entry("kept", "kept one"), move), "");
    ASSERT_EQ(LoadCatalog(Entry("old", "old one")), "");
    // Moves the file to the mirror, so "kept" can load only through the mapping of its own
    // catalogue, although a later one was loaded without any.
    host->files["https://mirror/kept"] = host->files["https://host/kept"];
    host->files.erase("https://host/kept");
    EXPECT_EQ(Load("old"), "old one");
    EXPECT_EQ(Load("kept"), "kept one") << "each catalogue has its own address mapping";

    ASSERT_EQ(LoadCatalog(Entry("music@x1/a", "soft")), "");
    // Maps the start of a key to another one, so "music/a" finds music@x1/a.
    assets->SetPrefix("music", "music@x1");
    EXPECT_EQ(Load("music/a"), "soft");

    Restart();
    ASSERT_EQ(LoadCatalog(Entry("kept", "kept one")), "");
    assets->DeleteUnused();
    // Three files were stored before the restart, but the new catalogue lists only "kept", which
    // must remain complete.
    EXPECT_EQ(Files::List(root + "/assets").size(), 1u);
    EXPECT_EQ(assets->DownloadSize({"kept"}), 0);
}

TEST_F(AssetsTest, BrokenCataloguesAddNothing) {
    const std::string good = Entry("good", "good");
    // The good entry stands before each broken one, so a catalogue that was added entry by entry
    // would leave it behind. The last case has a sha256 that is a path and not a hash, and is
    // refused too.
    for (const std::string broken :
         {"{", "7", R"({"key": ""})", R"({"key": "x"})",
          R"({"key": "x", "address": "a", "size": 1, "sha256": "../../../preferences.json"})"}) {
        EXPECT_NE(LoadCatalog(good + "," + broken), "") << broken;
    }
    EXPECT_TRUE(assets->Catalog().Locate("good").empty());
    EXPECT_EQ(Load("good"), "no catalogue lists the asset good");

    Place("packaged/content/catalog.json", "{");
    Resources::AddFolder(root + "/packaged");
    const Log::Capture log;
    EXPECT_FALSE(assets->Initialize());
    // Initialize can be called again after a failure and reads the packaged catalogue afresh.
    Place("packaged/content/catalog.json", R"({"version": 1, "assets": []})");
    EXPECT_TRUE(assets->Initialize());
    // The folders are global and would otherwise stay registered for later tests.
    Resources::ClearFolders();
}

TEST_F(AssetsTest, CanBeDestroyedDuringDownloads) {
    ASSERT_EQ(LoadCatalog(Entry("a", "aaaa")), "");
    host->isSilent = true;
    const auto download = assets->Download("a");
    const Task<AssetBytes> loading = assets->Load("a");
    // Destroys the host as well, with its unanswered requests. The test still holds the download
    // and the task, which must stay readable and unfinished.
    assets.reset();
    EXPECT_FALSE(download->isDone);
    EXPECT_FALSE(loading.IsDone());
}

} // namespace
