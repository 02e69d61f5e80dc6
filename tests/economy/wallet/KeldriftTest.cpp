/*
 * Tests the connection to the wallet hub: signing in, sending requests, matching responses and
 * reconnecting. Each request returns a state, and `WaitForZemboIdResponse` turns that into a task
 * that finishes when a response with the same state arrives, over the socket or as a link. The hub
 * is a practice server or a small scripted socket. `Keldrift` is shared by the whole process, so
 * each test sets it up and the fixture cleans it up.
 */
#include "economy/wallet/Keldrift.h"

#include "LoopbackServer.h"
#include "PracticeServer.h"
#include "app/kit/Deeplinks.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/net/Address.h"
#include "startup/login/SignInAnswer.h"

#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <gmock/gmock.h>

#include <chrono>
#include <optional>

namespace beast = boost::beast;
using testing::HasSubstr;

namespace {

/// Runs frames quickly, each with a quarter of a second of game time, so that tests needn't wait for delays.
class KeldriftTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override {
        // `SetUp` throws if it is called twice, so without this the next test would fail at its
        // start.
        Keldrift::CleanUp();
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    // The limit of 30 seconds is real time, while each round adds a quarter of a second of game
    // time. A pause of 48 seconds thus passes in 192 frames. The last call catches a condition
    // that came true in the final frame.
    static bool RunUntil(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
        while (!condition() && std::chrono::steady_clock::now() < end) {
            MainThread::WaitForPost(0.002);
            Frame::Run(0.25);
        }
        return condition();
    }

    // `request` sends and returns the state to wait for. After a timeout the result is "no
    // answer", which isn't JSON.
    static std::string Ask(const std::function<std::string()>& request) {
        const Task<std::string> answer = Keldrift::WaitForZemboIdResponse(request());
        return RunUntil([&] { return answer.IsDone(); }) ? answer.GetResult() : "no answer";
    }

    const Log::Capture log;
};

const std::string me = "0x0000000000000000000000000000000000000a11";

TEST_F(KeldriftTest, SignsInThroughTheHub) {
    const PracticeServer server;
    Keldrift::SetUp({server.Port(), "practice"});
    const SignInAnswer answer = SignInAnswer::Parse(Ask(&Keldrift::Authorize));
    EXPECT_EQ(answer.errorCode, "");
    EXPECT_EQ(answer.identity, me);
    EXPECT_THAT(
        server.Ask("/v1/authentication/login-by-id-token", Json{{"zemboToken", answer.idToken}}.ToText())
            .body,
        HasSubstr("gameToken"));
    EXPECT_FALSE(log.Contains(answer.idToken));

    server.Command("config", R"({"hub": {"errorCode": 4001}})");
    EXPECT_EQ(SignInAnswer::Parse(Ask(&Keldrift::Authorize)).errorCode, "4001");
}

TEST_F(KeldriftTest, ReconnectsAfterTheConnectionDropped) {
    std::optional<PracticeServer> server(std::in_place);
    Keldrift::SetUp({server->Port(), "practice"});
    Ask(&Keldrift::Authorize);
    server->Command("disconnect", R"({"path": "/"})");
    EXPECT_TRUE(RunUntil([&] { return log.Contains("Retrying after 3 seconds..."); }));
    EXPECT_THAT(Ask(&Keldrift::Authorize), HasSubstr("idToken"));

    // A connection that has lasted these 5 seconds must be retried at once when it breaks. The one
    // above, dropped soon after signing in, had to wait 3 seconds.
    const double end = Clock::UnscaledTime() + 5;
    RunUntil([&] { return Clock::UnscaledTime() > end; });
    server.reset();
    EXPECT_TRUE(RunUntil([&] { return log.Contains("Retrying after 0 seconds..."); }))
        << "the connection broke";
}

TEST_F(KeldriftTest, ReportsAnUnreachableHub) {
    std::optional<PracticeServer> server(std::in_place);
    // The server is started only to find a free port. Once it has stopped, nothing answers there,
    // until a new one takes over the same port below.
    const int port = server->Port();
    server.reset();
    Keldrift::SetUp({port, "practice"});
    EXPECT_EQ(SignInAnswer::Parse(Ask(&Keldrift::Authorize)).errorCode, "4900");
    const Json answer = Json::Parse(Ask([] { return Keldrift::SendNativeToken(me, "0x1", me); }));
    EXPECT_EQ(answer["error"]["code"].Integer(), Keldrift::hubIsAway);

    server.emplace(std::vector<std::string>{"--port", std::to_string(port)});
    EXPECT_THAT(Ask(&Keldrift::Authorize), HasSubstr("idToken")) << "the hub has just been started";
}

TEST_F(KeldriftTest, ReconnectsWithGrowingDelays) {
    const PracticeServer server;
    Keldrift::SetUp({server.Port(), "somebody"});
    std::size_t known = 0;
    double time = 0;
    // The pause doubles from 3 seconds and stops growing at 48, which is why 48 comes twice.
    for (const int pause : {3, 6, 12, 24, 48, 48}) {
        const std::string line = "Retrying after " + std::to_string(pause) + " seconds...";
        // Searching from `known` skips the lines of earlier rounds; otherwise the second 48 would
        // match the first one's line.
        ASSERT_TRUE(RunUntil([&] { return log.Text().find(line, known) != std::string::npos; })) << line;
        EXPECT_GE(Clock::UnscaledTime(), time) << "the previous delay was too short";
        known = log.Text().size();
        time = Clock::UnscaledTime() + pause;
    }
}

/// A hub that sends several invalid messages before each response. The response contains the request itself.
void TalkNonsense(LoopbackServer::Socket& socket) {
    beast::websocket::stream<LoopbackServer::Socket&> line(socket);
    line.accept();
    // Nothing here ends the loop: when the client disconnects, `read` throws.
    while (true) {
        beast::flat_buffer buffer;
        line.read(buffer);
        const std::string request = beast::buffers_to_string(buffer.data());
        const std::string state = Json::Parse(request)["state"].ToText();
        // A wallet request has a state and data of its own. If the client accepted this binary
        // copy, it would return only the inner data, and the comparison with the whole request
        // would fail.
        line.binary(true);
        line.write(boost::asio::buffer(request));
        line.text(true);
        for (const std::string& text :
             {std::string("{no JSON"), std::string("[1]"), "{\"state\":" + state + "}",
              "{\"state\":" + state + ",\"data\":" + request + "}"}) {
            line.write(boost::asio::buffer(text));
        }
    }
}

TEST_F(KeldriftTest, SendsRequestsInTheHubsFormat) {
    const LoopbackServer hub(&TalkNonsense);
    Keldrift::SetUp({Address::Parse(hub.Url())->port, "any"});
    // The state differs from call to call, so its first occurrence is replaced by "ID" to allow
    // comparison with fixed text. If the state is missing, `replace` throws.
    const auto ask = [](const std::function<std::string()>& request) {
        std::string state;
        std::string sent = Ask([&] { return state = request(); });
        return sent.replace(sent.find(state), state.size(), "ID");
    };

    EXPECT_EQ(ask(&Keldrift::Authorize), R"({"eventName":"id:token:request","state":"ID"})");
    EXPECT_EQ(ask([] { return Keldrift::SendNativeToken("0xb", "0x1", "0xa"); }),
              R"({"eventName":"provider:request","state":"ID","data":{"method":"eth_sendTransaction",)"
              R"("params":{"to":"0xb","value":"0x1","from":"0xa"}},"from":"0xa"})");
    // 0xa9059cbb is the selector of `transfer(address,uint256)`. Names and spaces in the signature
    // must not influence it. The zeros after it pad the address to 32 bytes.
    EXPECT_THAT(ask([] {
                    return Keldrift::WriteContract("0xc", "function transfer(address _to, uint256 _value)",
                                                   Json{{"_to", me}, {"_value", 5}}, "0x0", me);
                }),
                HasSubstr(R"("params":{"to":"0xc","value":"0x0","data":"0xa9059cbb0000)"));

    // Each quotation mark is escaped twice, once in the document and once in the request, so
    // 300,000 of them become 1.2 million characters.
    const std::string document = Json{{"message", std::string(300'000, '"')}}.ToText();
    const Json asked = Json::Parse(ask([&] { return Keldrift::SignTypedData(document, me); }));
    EXPECT_EQ(asked["data"]["method"].Text(), "eth_signTypedData_v4");
    // With `EXPECT_EQ`, a failure would print both huge texts.
    EXPECT_TRUE(asked["data"]["params"].Text() == document);
}

TEST_F(KeldriftTest, EachRequestGetsItsOwnResponse) {
    // This hub accepts connections but never responds, so a finished task can only come from a
    // link.
    const LoopbackServer silent(
        [](LoopbackServer::Socket& socket) { socket.wait(LoopbackServer::Socket::wait_error); });
    Keldrift::SetUp({Address::Parse(silent.Url())->port, ""});
    const std::string first = Keldrift::Authorize(), second = Keldrift::Authorize();
    const Task<std::string> one = Keldrift::WaitForZemboIdResponse(first),
                            two = Keldrift::WaitForZemboIdResponse(second);
    // Responses can also arrive as links.
    Deeplinks::onActivated("vexo://open?f=prf&q=1");
    Deeplinks::onActivated("vexo://open?state=" + second + "&type=success&data=a%20b");
    Frame::Run(0.1);
    EXPECT_FALSE(one.IsDone());
    ASSERT_TRUE(two.IsDone());
    EXPECT_EQ(two.GetResult(), R"({"state":")" + second + R"(","type":"success","data":"a b"})");

    Keldrift::CleanUp();
    Deeplinks::onActivated("vexo://open?state=" + first + "&data=x");
    Frame::Run(0.1);
    EXPECT_FALSE(one.IsDone());
}

TEST_F(KeldriftTest, ThrowsUnlessSetUpExactlyOnce) {
    Keldrift::CleanUp();
    EXPECT_THROW(Keldrift::Authorize(), std::logic_error);
    Keldrift::SetUp({1, ""});
    EXPECT_THROW(Keldrift::SetUp({1, ""}), std::logic_error);
    Keldrift::CleanUp();
    Keldrift::SetUp({1, ""});
}

} // namespace
