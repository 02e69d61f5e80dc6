/*
 * Checks when the battle connection retries, gives up or stays closed, against a test server and
 * with a game time that moves in frames. The network thread works in real time, so the tests
 * mostly poll with frames instead of expecting a result at once.
 */
#include "OnlineTest.h"

#include "battle/net/BattleRequestFactory.h"
#include "config/AppFlags.h"

namespace {

using ConnectorTest = OnlineTest;

/// Gives the network thread some real time before each frame.
void RunFrames(int count, double seconds) {
    for (int i = 0; i < count; i++) {
        MainThread::WaitForPost(0.005);
        Frame::Run(seconds);
    }
}

TEST_F(ConnectorTest, TheRetryDelayGrowsUntilAConnectionOpens) {
    const auto fail = [] { return RunFramesUntil([] { return Connector().IsTerminated(); }); };
    const auto isWaiting = [] {
        // Frames of zero seconds give the network thread time without using up the delay.
        RunFrames(5, 0);
        return !Connector().IsTerminated();
    };
    AppFlags::LowNetworkDetected = false;
    EnvironmentConfig::BattleApiPrefix = "http://127.0.0.1:1"; // where nobody listens
    Connector().Initialize("ws://127.0.0.1:1/battle", "me", "token");
    ASSERT_TRUE(fail());
    EXPECT_FALSE(AppFlags::LowNetworkDetected);
    // The delay doubles from 6 to a limit of 96. Each pass first stops 0.1 seconds short of it,
    // when nothing may have been tried yet.
    for (const double delay : {6, 12, 24, 48, 96, 96}) {
        Connector().Reconnect();
        Frame::Run(delay - 0.1);
        EXPECT_TRUE(isWaiting()) << delay;
        ASSERT_TRUE(fail());
        EXPECT_TRUE(AppFlags::LowNetworkDetected);
    }
    Connector().Disconnect();
    EXPECT_FALSE(AppFlags::LowNetworkDetected) << "no warning at home after giving up";

    const Account me = SignIn();
    ASSERT_NO_FATAL_FAILURE(Connect(me)) << "a new address is tried at once";
    EXPECT_FALSE(AppFlags::LowNetworkDetected);
    const int line = Connector().GetConnectionID();
    server.Command("disconnect", R"({"path": "/battle"})");
    ASSERT_TRUE(fail());
    Connector().Reconnect();
    // 6.1 seconds are enough only if the open connection has set the delay back from 96 to 6.
    Frame::Run(6.1);
    ASSERT_TRUE(RunFramesUntil([] { return Connector().IsAuthorized(); }));
    EXPECT_EQ(Connector().GetConnectionID(), line + 1);
}

TEST_F(ConnectorTest, RefusesUntrustedAddresses) {
    const Account me = SignIn();
    // The prefix now names another host than the server's address, and the log shows that no
    // connection was even tried.
    EnvironmentConfig::MatchMakerPrefix = "https://api.example.com";
    Connector().Initialize(Address(), me.id, me.token);
    Frame::Run(0.02);
    EXPECT_TRUE(Connector().IsTerminated());
    EXPECT_THAT(server.Ask("/practice/log").body, testing::Not(testing::HasSubstr("/battle")));
}

TEST_F(ConnectorTest, AClosingConnectionDoesntAffectTheNext) {
    const Account me = SignIn();
    ASSERT_NO_FATAL_FAILURE(Connect(me));
    Connector().Disconnect();
    EXPECT_TRUE(Connector().IsAuthorized()) << "it stays authorized until it is closed";
    Connect(me);
    // The old connection closes during these frames, and its end must not be taken for the end of
    // the new one.
    RunFrames(30, 0.02);
    EXPECT_TRUE(Connector().IsAuthorized());

    Connector().Disconnect();
    EXPECT_TRUE(RunFramesUntil([] { return Connector().IsTerminated(); }));
    EXPECT_FALSE(Connector().IsConnected());

    Connector().Reconnect();
    EXPECT_FALSE(Connector().IsTerminated());
    Connector().Disconnect();
    EXPECT_TRUE(Connector().IsTerminated()) << "the next attempt is cancelled";
}

TEST_F(ConnectorTest, DisconnectsIfTheSignInIsntAnswered) {
    const Account me = SignIn();
    Connector().Initialize(Address(), me.id, me.token);
    // The loop below runs no frames, so the client doesn't yet handle the opened connection and
    // sign in.
    Frame::Run(0.02);
    while (server.Ask("/practice/log").body.find("/battle") == std::string::npos) continue;
    server.Command("silence", R"({"path": "/battle"})"); // before the next frame signs in
    ASSERT_TRUE(RunFramesUntil([] { return Connector().IsConnected(); }));
    // The time limit lies between 9 and 11 seconds: the connection is still up after the first
    // wait and gone after the second.
    Frame::Run(9);
    EXPECT_TRUE(Connector().IsConnected());
    Frame::Run(2);
    EXPECT_TRUE(RunFramesUntil([] { return Connector().IsTerminated(); }));
}

TEST_F(ConnectorTest, ReportsWhyTheSignInWasRefused) {
    const Account me = SignIn();
    Connector().Initialize(Address(), "somebody else", me.token);
    ASSERT_TRUE(RunFramesUntil([] { return Connector().IsTerminated(); }));
    const auto answer = Connector().PopJson();
    ASSERT_TRUE(answer && answer->Is(BattleRequestType::authenticate));
    EXPECT_EQ(answer->error, "The token belongs to somebody else");
}

} // namespace
