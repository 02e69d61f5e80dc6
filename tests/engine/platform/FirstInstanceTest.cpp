#include "engine/platform/FirstInstance.h"

#include "FreshFolder.h"
#include "engine/core/Frame.h"
#include "engine/platform/DataFolder.h"

#include <gmock/gmock.h>
#include <sys/file.h>

#include <future>

namespace {

class FirstInstanceTest : public FreshFolder {};

TEST_F(FirstInstanceTest, TheSecondHandsItsLinkToTheFirst) {
    std::vector<std::string> links;
    const std::string place = DataFolder::File("new folder/running");
    ASSERT_TRUE(FirstInstance::Claim(place, "", [&](const std::string& link) { links.push_back(link); }));
    EXPECT_FALSE(FirstInstance::Claim(place, "vexo://open?f=prf", {}));
    EXPECT_FALSE(FirstInstance::Claim(place, "", {}));
    for (int i = 0; i < 3; ++i) Frame::Run(0.1);
    EXPECT_THAT(links, testing::ElementsAre("vexo://open?f=prf", ""));
    EXPECT_TRUE(FirstInstance::Claim(DataFolder::File("other"), "", {}));
    Frame::Shutdown();
}

TEST_F(FirstInstanceTest, WaitsForOneThatEnds) {
    const std::string place = DataFolder::File("running");
    const int lock = open(Place("running.lock", "").c_str(), O_RDWR);
    ASSERT_EQ(flock(lock, LOCK_EX), 0);
    std::future<bool> second =
        std::async(std::launch::async, [&] { return FirstInstance::Claim(place, "", {}); });
    EXPECT_EQ(second.wait_for(std::chrono::milliseconds(200)), std::future_status::timeout);
    close(lock);
    EXPECT_TRUE(second.get());
    Frame::Shutdown();
}

} // namespace
