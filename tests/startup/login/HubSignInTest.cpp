#include "startup/login/HubSignIn.h"

#include "LoginTest.h"
#include "LoopbackServer.h"
#include "engine/net/Address.h"
#include "models/LoginData.h"
#include "startup/kit/Keldrift.h"
#include "startup/login/LoginPanelData.h"
#include "store/config/AppFlags.h"

#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>

namespace {

class HubSignInTest : public LoginTest {
protected:
    void TearDown() override {
        Keldrift::CleanUp();
        LoginTest::TearDown();
    }

    void Open(int hubPort) {
        AppFlags::IsZemboIdEnabled = false;
        Keldrift::SetUp({hubPort, "practice"});
        UIManager::Instance()->Show(ViewNames::LoginPanel,
                                    {.initData = LoginPanelData{[this] { ++logins; }}});
        Run(0.1);
    }
    /// Asks again and again, as players do while the hub is still starting.
    static bool AskUntil(const std::function<bool()>& condition) {
        return RunUntil([&] {
            if (!condition() && TopView() == ViewNames::LoginPanel) Tap("zemboIdBtn");
            return condition();
        });
    }
    static std::string StoredToken() { return GameServerAPI::Store()->GetLoginData()->zemboToken; }

    int logins = 0;
};

TEST_F(HubSignInTest, StoresTheHubsToken) {
    const Log::Capture log;
    Open(server.Port());
    EXPECT_FALSE(Find("hubNote")->IsActive());
    Tap("zemboIdBtn");
    EXPECT_TRUE(Find("hubNote")->IsActive()) << "the player knows what to do";
    ASSERT_TRUE(AskUntil([&] { return logins > 0; }));
    EXPECT_EQ(logins, 1);
    EXPECT_FALSE(StoredToken().empty());
    EXPECT_FALSE(log.Contains(StoredToken()));
    EXPECT_TRUE(AppFlags::IsZemboIdEnabled);
    EXPECT_EQ(TopView(), "");
}

TEST_F(HubSignInTest, SaysWhyTheHubRefuses) {
    server.Command("config", R"({"hub": {"errorCode": "denied"}})");
    Open(server.Port());
    ASSERT_TRUE(AskUntil([] { return TopView() == ViewNames::CommonErrorPopup; }));
    EXPECT_EQ(TextOf("messageText"), "ZemboId response:denied");
    Tap("ok");
    EXPECT_FALSE(Find("hubNote")->IsActive());
    EXPECT_EQ(logins, 0);
    EXPECT_EQ(StoredToken(), "");
}

/// Answers with nothing at first. After the next question it answers the old one, and then both.
void AnswerLate(LoopbackServer::Socket& socket) {
    namespace beast = boost::beast;
    beast::websocket::stream<LoopbackServer::Socket&> line(socket);
    line.accept();
    Json old;
    while (true) {
        beast::flat_buffer buffer;
        line.read(buffer);
        const Json state = Json::Parse(beast::buffers_to_string(buffer.data()))["state"];
        const auto answer = [&](const Json& to, const Json& data) {
            line.write(boost::asio::buffer(Json{{"state", to}, {"data", data}}.ToText()));
        };
        for (const Json& nothing : {Json(""), Json(nullptr), Json::Object()}) answer(state, nothing);
        if (!old.IsNone()) {
            answer(old, {{"address", "0x1"}, {"data", "old"}});
            answer(state, {{"address", "0x1"}, {"data", "new"}});
        }
        old = state;
    }
}

TEST_F(HubSignInTest, OnlyAnAnswerToTheLatestQuestionCounts) {
    const LoopbackServer hub(&AnswerLate);
    Open(Address::Parse(hub.Url())->port);
    ASSERT_TRUE(AskUntil([&] { return logins > 0; }));
    EXPECT_EQ(logins, 1);
    EXPECT_EQ(StoredToken(), "new");
}

} // namespace
