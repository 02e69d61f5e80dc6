/*
 * Signs in through a hub that the client reaches at a local port and checks which answers end in a
 * stored token. Open() connects the panel to the practice server, to a port without a hub or to a
 * small WebSocket server written here. Each request carries a `state`, and an answer counts only
 * if it repeats the state of the latest request. Answers arrive over the socket or through
 * Keldrift::ResponseReceived(), and a good one stores the token and calls the panel's callback,
 * which counts in `logins`.
 */
#include "startup/login/HubSignIn.h"

#include "LoginTest.h"
#include "LoopbackServer.h"
#include "config/AppFlags.h"
#include "economy/wallet/Keldrift.h"
#include "engine/net/Address.h"
#include "models/LoginData.h"
#include "startup/login/LoginPanelData.h"

#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>

#include <future>

namespace {

class HubSignInTest : public LoginTest {
protected:
    void TearDown() override {
        Keldrift::CleanUp();
        LoginTest::TearDown();
    }

    void Open(int hubPort) {
        // Cleared first, so that StoresTheHubsToken can prove that signing in turns it on.
        AppFlags::IsZemboIdEnabled = false;
        Keldrift::SetUp({hubPort, "practice"});
        UIManager::Instance()->Show(ViewNames::LoginPanel,
                                    {.initData = LoginPanelData{[this] { ++logins; }}});
        Look();
    }
    static std::string StoredToken() { return GameServerAPI::Store()->GetLoginData()->zemboToken; }

    int logins = 0;
};

TEST_F(HubSignInTest, StoresTheHubsToken) {
    const Log::Capture log;
    // The practice server plays the hub as well, so its own port is passed.
    Open(server.Port());
    EXPECT_EQ(TextOf("hubNote"), "");
    Tap("zemboIdBtn");
    ASSERT_TRUE(RunUntil([&] { return logins == 1; }));
    EXPECT_FALSE(StoredToken().empty());
    EXPECT_FALSE(log.Contains(StoredToken()));
    EXPECT_TRUE(AppFlags::IsZemboIdEnabled);
    EXPECT_EQ(TopView(), "");
}

TEST_F(HubSignInTest, ShowsWhyTheHubRefuses) {
    server.Command("config", R"({"hub": {"errorCode": "denied"}})");
    Open(server.Port());
    Tap("zemboIdBtn");
    ASSERT_TRUE(WaitFor(ViewNames::CommonErrorPopup));
    EXPECT_THAT(TextOf("messageText"), testing::AllOf(testing::StartsWith("Zembo didn't confirm"),
                                                      testing::HasSubstr("ZemboId response:denied")));
    Press(Key::Return);
    EXPECT_EQ(TextOf("hubNote"), "");
    EXPECT_EQ(logins, 0);
    EXPECT_EQ(StoredToken(), "");
}

TEST_F(HubSignInTest, ReportsAnUnreachableHub) {
    // Nothing is expected to listen at port 1, so the connection fails.
    Open(1);
    Tap("zemboIdBtn");
    // The label is compared with the text's key, not with a translation.
    EXPECT_TRUE(RunUntil([] { return TextOf("hubNote") == "locid.login.hub.away"; }));
    EXPECT_EQ(TopView(), ViewNames::LoginPanel);
    EXPECT_EQ(logins, 0);
}

/// Sends only empty answers at first. After the second request, answers the first one and then the second.
void AnswerLate(LoopbackServer::Socket& socket) {
    namespace beast = boost::beast;
    beast::websocket::stream<LoopbackServer::Socket&> line(socket);
    line.accept();
    const auto answer = [&](const Json& state, const Json& data) {
        line.write(boost::asio::buffer(Json{{"state", state}, {"data", data}}.ToText()));
    };
    std::vector<Json> asked;
    // The loop has no end of its own: read() throws once the client has closed the connection, and
    // that leaves the function.
    while (true) {
        beast::flat_buffer buffer;
        line.read(buffer);
        asked.push_back(Json::Parse(beast::buffers_to_string(buffer.data()))["state"]);
        // An empty text, null and an empty object carry no token, so the client must go on waiting
        // after each of them.
        for (const Json& nothing : {Json(""), Json(nullptr), Json::Object()}) answer(asked.back(), nothing);
        if (asked.size() != 2) continue;
        // Both answers are complete, and the outdated one arrives first. Only its state tells the
        // client to ignore it.
        answer(asked[0], {{"address", "0x1"}, {"data", "old"}});
        answer(asked[1], {{"address", "0x1"}, {"data", "new"}});
    }
}

TEST_F(HubSignInTest, TakesAnAnswerAfterAnEmptyOne) {
    // Carries the request's state out of the server's handler. It is declared before the server,
    // which is destroyed first and so can't use a promise that is gone.
    std::promise<std::string> asked;
    const LoopbackServer hub([&](LoopbackServer::Socket& socket) {
        namespace beast = boost::beast;
        beast::websocket::stream<LoopbackServer::Socket&> line(socket);
        line.accept();
        beast::flat_buffer buffer;
        line.read(buffer);
        asked.set_value(Json::Parse(beast::buffers_to_string(buffer.data()))["state"].Text());
        // Waits for a message that isn't expected, to keep the connection open while the test
        // answers by another way.
        line.read(buffer);
    });
    Open(Address::Parse(hub.Url())->port);
    Tap("zemboIdBtn");
    std::future<std::string> question = asked.get_future();
    // Asks without waiting, so that frames go on running. A plain get() would stop them, and the
    // client could never send its request.
    ASSERT_TRUE(
        RunUntil([&] { return question.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }));
    const std::string state = question.get();
    Keldrift::ResponseReceived(state, "{}");
    // Lets the client handle the empty answer on its own before the real one follows.
    Frame::Run(0.02);
    Keldrift::ResponseReceived(state, R"({"address": "0x1", "data": "new"})");
    EXPECT_TRUE(RunUntil([&] { return logins == 1; }));
}

TEST_F(HubSignInTest, OnlyTheLatestRequestsAnswerCounts) {
    const LoopbackServer hub(&AnswerLate);
    Open(Address::Parse(hub.Url())->port);
    Tap("zemboIdBtn");
    Tap("zemboIdBtn");
    ASSERT_TRUE(RunUntil([&] { return logins > 0; }));
    EXPECT_EQ(StoredToken(), "new");
    // Gives a second callback time to come, which the wait for the first one would miss.
    Run(1);
    EXPECT_EQ(logins, 1);

    // Links can pretend to be answers.
    UIManager::Instance()->Show(ViewNames::LoginPanel, {.initData = LoginPanelData{}});
    // No request has an empty state, so this token must not replace the stored one.
    Keldrift::ResponseReceived("", R"({"address": "0x2", "data": "forged"})");
    Run(1);
    EXPECT_EQ(StoredToken(), "new");
}

} // namespace
