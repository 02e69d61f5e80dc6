#include "startup/login/HubSignIn.h"

#include "LoginTest.h"
#include "models/LoginData.h"
#include "startup/kit/Keldrift.h"
#include "startup/login/LoginPanelData.h"
#include "store/config/AppFlags.h"

namespace {

/// The hub answers by hand here: the panel asks, and whoever knows the question's id answers it.
class HubSignInTest : public LoginTest {
protected:
    void SetUp() override {
        LoginTest::SetUp();
        AppFlags::IsZemboIdEnabled = false;
        Keldrift::SetUp({server.Port(), "practice"});
        UIManager::Instance()->Show(ViewNames::LoginPanel, {.initData = LoginPanelData{[this] { ++logins; }}});
        Run(0.1);
    }
    void TearDown() override {
        Keldrift::CleanUp();
        LoginTest::TearDown();
    }
    static std::string StoredToken() { return GameServerAPI::Store()->GetLoginData()->zemboToken; }

    int logins = 0;
};

TEST_F(HubSignInTest, SignsInThroughTheHub) {
    // The line to the hub may take a moment, and players try again.
    ASSERT_TRUE(RunUntil([&] {
        if (logins == 0) Tap("zemboIdBtn");
        return logins > 0;
    }));
    EXPECT_EQ(logins, 1);
    EXPECT_FALSE(StoredToken().empty());
    EXPECT_TRUE(AppFlags::IsZemboIdEnabled);
}

} // namespace
