#include "engine/platform/FirstInstance.h"

#include "FreshFolder.h"
#include "engine/core/Frame.h"
#include "engine/platform/DataFolder.h"

#include <gmock/gmock.h>

namespace {

class FirstInstanceTest : public FreshFolder {};

TEST_F(FirstInstanceTest, TheSecondHandsItsLinkToTheFirst) {
    std::vector<std::string> links;
    const std::string place = DataFolder::File("running");
    ASSERT_TRUE(FirstInstance::Claim(place, "", [&](const std::string& link) { links.push_back(link); }));
    EXPECT_FALSE(FirstInstance::Claim(place, "vexo://open?f=prf", {}));
    EXPECT_FALSE(FirstInstance::Claim(place, "", {}));
    for (int i = 0; i < 3; ++i) Frame::Run(0.1);
    EXPECT_THAT(links, testing::ElementsAre("vexo://open?f=prf", ""));
    EXPECT_TRUE(FirstInstance::Claim(DataFolder::File("other"), "", {}));
    Frame::Shutdown();
}

} // namespace
