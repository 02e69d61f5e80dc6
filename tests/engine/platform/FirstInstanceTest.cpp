/*
 * Checks that of several instances claiming one place only the first goes on, while a later one
 * hands over its link and gets false. The other instance is played by a thread, a held lock or a
 * forked process, depending on how the first one has to behave. Links are delivered while the
 * first instance runs its frames, so a claim stays pending until then.
 */
#include "engine/platform/FirstInstance.h"

#include "FreshFolder.h"
#include "engine/core/Frame.h"
#include "engine/platform/DataFolder.h"

#include <gmock/gmock.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <future>

namespace {

using namespace std::chrono_literals;

class FirstInstanceTest : public FreshFolder {
protected:
    /// Starts another instance, which makes its claim on a thread of its own.
    std::future<bool> ClaimLater(const std::string& message = "") const {
        // The message is copied, but place is read through the fixture, so it may not change while
        // a claim is starting. A future from std::async waits in its destructor, which keeps the
        // thread from outliving the test.
        return std::async(std::launch::async, [=, this] { return FirstInstance::Claim(place, message, {}); });
    }
    static bool IsWaiting(const std::future<bool>& claim) {
        return claim.wait_for(200ms) == std::future_status::timeout;
    }

    std::string place = DataFolder::File("running");
};

TEST_F(FirstInstanceTest, TheSecondInstancePassesItsLinkToTheFirst) {
    std::vector<std::string> links;
    const auto onLink = [&](const std::string& link) { links.push_back(link); };
    // The name of 150 characters makes the path longer than the 108 bytes that a Linux socket
    // address can hold.
    for (const std::string& folder : {std::string("new folder"), std::string(150, 'x')}) {
        place = DataFolder::File(folder + "/running");
        ASSERT_TRUE(FirstInstance::Claim(place, "", onLink));
        for (const char* link : {"vexo://open?f=prf", ""}) {
            // The claim runs on its own thread because this one has to keep running frames until
            // the link has been passed on.
            std::future<bool> second = ClaimLater(link);
            while (second.wait_for(1ms) == std::future_status::timeout) Frame::Run(0.1);
            EXPECT_FALSE(second.get());
        }
        EXPECT_THAT(links, testing::ElementsAre("vexo://open?f=prf", ""));
        links.clear();
    }
    EXPECT_TRUE(FirstInstance::Claim(DataFolder::File("other"), "", {}));
    Frame::Shutdown();
}

TEST_F(FirstInstanceTest, WaitsWhileTheFirstInstanceExits) {
    // flock() locks belong to the opened file, so this lock blocks the claim even though both are
    // in one process. Closing the file releases it.
    const int lock = open(Place("running.lock", "").c_str(), O_RDWR);
    ASSERT_EQ(flock(lock, LOCK_EX), 0);
    std::future<bool> second = ClaimLater();
    EXPECT_TRUE(IsWaiting(second));
    close(lock);
    EXPECT_TRUE(second.get());
    Frame::Shutdown();
}

TEST_F(FirstInstanceTest, TakesOverIfTheFirstQuitsWithoutReading) {
    // The parent uses this pipe to tell the child when to quit.
    int word[2];
    ASSERT_EQ(pipe(word), 0);
    const pid_t first = fork();
    if (first == 0) {
        FirstInstance::Claim(place, "", {});
        char letter = 0;
        while (read(word[0], &letter, 1) != 1) continue;
        // The child never runs a frame, so the link that was sent to it remains unread.
        Frame::Quit();
        usleep(300'000); // as if it were saving
        // Leaves at once, without running the test program's own cleanup in the child.
        _exit(0);
    }
    while (!std::filesystem::exists(place + ".socket")) usleep(1000);
    std::future<bool> second = ClaimLater("vexo://open?f=prf");
    EXPECT_TRUE(IsWaiting(second)) << "until the first instance reads the link";
    ASSERT_EQ(write(word[1], "q", 1), 1);
    // The claim succeeds only after the child has gone, and the link stays with the new first
    // instance.
    EXPECT_TRUE(second.get()) << "nobody has read the link";
    waitpid(first, nullptr, 0);
    for (const int end : word) close(end);
    Frame::Shutdown();
}

} // namespace
