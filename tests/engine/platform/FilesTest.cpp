/*
 * Checks that files are stored privately and completely, whether written directly or through the
 * queue, and that foreign names turn into file names that stay in their folder. Queued content
 * must be visible to reads before it is on disk, so where the disk itself matters, the tests look
 * through std::filesystem instead of Files. Failures are provoked with a plain file where a folder
 * is needed, and with writers that are killed at random moments.
 */
#include "FreshFolder.h"

#include "engine/core/Log.h"
#include "engine/platform/FileNames.h"
#include "engine/platform/Files.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>
#include <set>

using testing::ElementsAre;

namespace {

class FilesTest : public FreshFolder {};

unsigned Mode(const std::string& path) {
    // Zeroed, so that a failed stat() gives mode 0, which matches none of the expected modes.
    struct stat status = {};
    stat(path.c_str(), &status);
    return status.st_mode & 0777;
}

TEST_F(FilesTest, WritesFilesThatOnlyTheOwnerCanRead) {
    const std::string path = root + "/a/b/state.json";
    EXPECT_EQ(Files::Read(path), std::nullopt);
    EXPECT_TRUE(Files::Write(path, "one"));
    // Overwrites the file with content that holds a zero byte, hence the length: 3 + 1 + 5 = 9.
    EXPECT_TRUE(Files::Write(path, std::string("two\0three", 9)));
    EXPECT_EQ(Files::Read(path), std::string("two\0three", 9));
    EXPECT_EQ(Mode(path), 0600u);
    EXPECT_EQ(Mode(root + "/a"), 0700u);

    Files::Write(root + "/a/b/empty", "");
    // An empty file reads as an empty string, whereas a missing one gives nullopt.
    EXPECT_EQ(Files::Read(root + "/a/b/empty"), "");
    EXPECT_THAT(Files::List(root + "/a/b"), ElementsAre("empty", "state.json"));
    EXPECT_THAT(Files::List(root + "/a/b", "*.json"), ElementsAre("state.json"));
    EXPECT_EQ(Files::Read(root + "/a"), std::nullopt) << "a folder isn't a file";

    EXPECT_TRUE(Files::Delete(path));
    // Deleting a file that is already gone counts as success.
    EXPECT_TRUE(Files::Delete(path));
    EXPECT_FALSE(Files::Exists(path));
}

TEST_F(FilesTest, LogsFailedWrites) {
    const Log::Capture log;
    Files::Write(root + "/file", "old");
    EXPECT_FALSE(Files::Write(root + "/file/below", "new"));
    EXPECT_TRUE(log.Contains("file/below"));
}

TEST_F(FilesTest, AsyncWritesAreVisibleAtOnce) {
    const std::string path = root + "/queue.json";
    // The last content queued for a path wins, and a read has to see it even if the disk doesn't
    // have it yet.
    for (int i = 0; i < 100; ++i) Files::WriteAsync(path, std::to_string(i));
    EXPECT_EQ(Files::Read(path), "99");

    Files::WriteAsync(path, "soon");
    // A direct write or a delete replaces what was queued before it. Otherwise the older "soon"
    // could reach the disk later.
    Files::Write(path, "now");
    EXPECT_EQ(Files::Read(path), "now");

    Files::WriteAsync(path, "soon");
    Files::Delete(path);
    EXPECT_FALSE(Files::Exists(path));
}

TEST_F(FilesTest, RetriesFailedAsyncWrites) {
    const std::string obstacle = Place("folder", ""), path = obstacle + "/settings";
    Files::WriteAsync(path, "new");
    // Called for its effect and not its result: the queued write is tried, and fails because
    // "folder" is a file. Its content must stay readable nonetheless.
    Files::List(root);
    EXPECT_EQ(Files::Read(path), "new");
    std::filesystem::remove(obstacle);
    // Once the obstacle is gone, another queued write is enough to have the failed one tried
    // again.
    Files::WriteAsync(root + "/other", "");
    Files::List(root);
    // Files::Read would prove nothing here, as it also returned the content while the write was
    // failing.
    EXPECT_TRUE(std::filesystem::exists(path));
}

TEST_F(FilesTest, RetriesAndLogsFailedWritesAtExit) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const std::string obstacle = Place("folder", "");
    const auto end = [&] {
        Files::WriteAsync(obstacle + "/settings", "new");
        Files::List(root);
        std::exit(0);
    };
    // The path has to appear twice in the error output, once for the attempt during List and once
    // for the one at exit.
    EXPECT_EXIT(end(), testing::ExitedWithCode(0), "folder/settings.*folder/settings")
        << "tried again at exit";
}

TEST_F(FilesTest, DeleteRemovesUnfinishedCopiesToo) {
    const std::string path = Place("secret", "whole");
    // The name of an unfinished copy contains the process number, so a leftover of an earlier
    // process with the same number looks like our own.
    Place("secret." + std::to_string(getpid()) + ".new~", "from a program that had our number");
    EXPECT_TRUE(Files::Delete(path));
    EXPECT_TRUE(std::filesystem::is_empty(root));
}

TEST_F(FilesTest, AKilledWriterLeavesTheOldOrTheNewContent) {
    const std::string path = root + "/state.json";
    // The different letters and lengths make a mixed or shortened file differ from both contents.
    const std::string contents[] = {std::string(300'000, 'a'), std::string(200'000, 'b')};
    Files::Write(path, contents[0]);

    std::mt19937 random(1);
    std::set<char> seen;
    // Runs at least 100 rounds, and up to 1000 if only one of the contents has been seen by then.
    for (int round = 0; round < 100 || (seen.size() < 2 && round < 1000); ++round) {
        const pid_t writer = fork();
        if (writer == 0) {
            // The child never leaves this loop. Starting at the round's number lets even rounds
            // begin with 'a' and odd ones with 'b', so the first write isn't always of the same
            // content.
            for (int i = round;; ++i) Files::Write(path, contents[i % 2]);
        }
        // The delay stays below 20 ms in the first 100 rounds and grows by that much with every
        // further hundred, so in round 250 it is below 60 ms.
        usleep(random() % (20'000 * (1 + round / 100))); // a busy disk may need longer
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);

        const std::string left = Files::Read(path).value_or("");
        ASSERT_TRUE(left == contents[0] || left == contents[1])
            << left.size() << " bytes after round " << round;
        seen.insert(left[0]);
    }
    EXPECT_EQ(seen.size(), 2u) << "every writer was killed before it wrote anything";

    // This write must also clear away the copies that killed writers left under their own process
    // numbers. The iterator counts every file in the folder, so one leftover is enough to fail.
    Files::Write(path, "the end");
    const std::filesystem::directory_iterator all(root);
    EXPECT_EQ(std::distance(begin(all), end(all)), 1) << "files left by killed writers are deleted";
}

TEST(FileNamesTest, KeepsForeignNamesInTheirFolder) {
    const std::string longName(5000, 'x');
    const std::string names[] = {"",
                                 ".",
                                 "..",
                                 "/",
                                 "../x",
                                 "a/../../x",
                                 "%2e%2e/x",
                                 "/etc/passwd",
                                 "~",
                                 "x~",
                                 "x.new~",
                                 "x",
                                 "X",
                                 "x/",
                                 "/x",
                                 "x+",
                                 "x%2B",
                                 std::string("x\0", 2),
                                 std::string("x\0y", 3),
                                 "preferences.json",
                                 "../preferences.json",
                                 "a\\b",
                                 "a\nb",
                                 "Hồ sơ",
                                 "https://host/x?y=1",
                                 longName,
                                 longName + "y",
                                 longName + "z"};
    // Collects all paths, as two names that share one would overwrite each other's files. That is
    // why the list has near twins such as "x+" and "x%2B".
    std::set<std::string> paths;
    for (const std::string& name : names) {
        const std::string path = FileNames::PathFor("/data/cache", name);
        const std::filesystem::path parts(path);
        EXPECT_EQ(parts.parent_path(), "/data/cache") << name;
        EXPECT_EQ(parts.lexically_normal(), parts) << name;
        // The three long names have to be shortened to fit, and still get different paths.
        EXPECT_LE(parts.filename().string().size(), 200u);
        EXPECT_NE(parts.filename().string().front(), '.') << name;
        // The length of 3 keeps the zero byte in the set. The tilde is excluded because it ends
        // the names of unfinished copies.
        EXPECT_EQ(path.find_first_of(std::string("\0\n~", 3)), std::string::npos) << name;
        EXPECT_TRUE(paths.insert(path).second) << name << " shares " << path;
    }
    // A slash becomes a plus sign and a space becomes %20, while the characters of the next name
    // are kept as they are, including their case.
    EXPECT_EQ(FileNames::PathFor("/data/cache", "chat/a b.png"), "/data/cache/chat+a%20b.png");
    EXPECT_EQ(FileNames::PathFor("/data/cache", "Guild_7-x.PNG"), "/data/cache/Guild_7-x.PNG");
}

} // namespace
