/*
 * Sends wallet requests through TransactionHelper to the practice server and checks what the
 * player and the blockchain get to see. A test first sets how the wallet answers, then asks for a
 * contract call or a signature, and runs frames until a toast reports the outcome. SeesSign tells
 * whether a request is still open, CountSent what has really reached the chain. With a silent
 * wallet, a test lets the timeout pass or hands in a response itself through Keldrift.
 */
#include "WalletTest.h"
#include "app/analytics/AnalyticManager.h"

using testing::HasSubstr;

namespace {

constexpr const char* refused = "Your wallet said no. Nothing was sent.";

class TransactionHelperTest : public WalletTest {
protected:
    static std::string Allow() { return Approve(ChainContracts::Market(), unlimited); }
    // Reads the allowance from the chain. The check is != 0 because ReadNumber casts to a signed
    // number, and the all-ones low bits of unlimited may come out negative.
    static bool IsAllowed() {
        return ReadNumber(GatewayConfig::GetAllowance(
                   mila, ChainContracts::Market(), ChainContracts::GetTokenAddress(ChainToken::WETH))) != 0;
    }
};

TEST_F(TransactionHelperTest, SendsDoubleTapsOnceAndRefreshesAfterwards) {
    int looks = 0;
    TransactionHelper::onTransacted.Add(TransactionHelper::Instance().Get(), [&] { ++looks; });
    const std::string id = Allow();
    EXPECT_EQ(Allow(), id) << "a double tap sends one request";
    EXPECT_TRUE(SeesSign());
    EXPECT_FALSE(IsAllowed());
    EXPECT_TRUE(IsTold("On its way"));
    EXPECT_FALSE(SeesSign());
    EXPECT_TRUE(HasSent(1));
    EXPECT_TRUE(IsAllowed());

    const long known = CountRequests("/v1/players/" + mila + "/currencies");
    // The chain already has the transaction here, but listeners are told later, within about six
    // seconds, and just once.
    EXPECT_EQ(looks, 0);
    Pass(6);
    EXPECT_EQ(looks, 1);
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/v1/players/" + mila + "/currencies") > known; }));
    EXPECT_EQ(CountSent(), 1);
}

TEST_F(TransactionHelperTest, ReportsRefusalsAndAnUnreachableHub) {
    LetWallet("no");
    Allow();
    EXPECT_TRUE(IsTold(refused));
    EXPECT_FALSE(SeesSign());

    LetWallet("yes");
    Change(Json{{"hub", {{"session", "another"}}}}); // the hub now rejects this client's session
    const Log::Capture log;
    server.Command("disconnect", R"({"path": "/"})");
    EXPECT_TRUE(RunUntil([&] { return log.Contains("Not connected to Zembo Hub"); }));
    Allow();
    EXPECT_TRUE(IsTold("Your wallet can't be reached. Open the Zembo app and try again."));
    EXPECT_EQ(CountSent(), 0);
}

TEST_F(TransactionHelperTest, StopsWaitingForASilentWallet) {
    LetWallet("silent");
    const std::string id = Allow();
    // The timeout lies between 58 and about 61 seconds of frame time: the notice is still there
    // now and gone after the next 3.
    Pass(58);
    EXPECT_TRUE(SeesSign());
    Pass(3);
    EXPECT_FALSE(SeesSign());
    EXPECT_THAT(Toast(), HasSubstr("hasn't answered"));
    EXPECT_NE(Allow(), id) << "after the timeout, she can try again";

    // Responses are matched by id, even after a timeout, so this one must not close the newer
    // request.
    Keldrift::ResponseReceived(id, R"({"type": "success", "data": "0x1"})");
    EXPECT_TRUE(IsTold("On its way")) << "late responses count";
    EXPECT_TRUE(SeesSign()) << "the second request is still open";
}

TEST_F(TransactionHelperTest, NullResponsesCountAsUnanswered) {
    LetWallet("silent");
    // The text null is valid JSON without a result or an error. It ends the request at once,
    // without waiting for the timeout.
    Keldrift::ResponseReceived(Allow(), "null");
    EXPECT_TRUE(IsTold("Your wallet hasn't answered. Look there before you try again."));
    EXPECT_FALSE(SeesSign());
}

TEST_F(TransactionHelperTest, AnotherPlayerGetsNoResponses) {
    LetWallet("silent");
    const std::string id = Allow();
    const Task<std::string> signing = TransactionHelper::OnSignTypeData("{}", mila);
    SignIn("careful@practice.test");
    EXPECT_FALSE(SeesSign());
    // Clears old toasts, so that the empty text below shows that Mila's late response stays hidden
    // from the next player.
    UIManager::Instance()->HideAll(LayerType::Toast, true);
    Keldrift::ResponseReceived(id, R"({"type": "success", "data": "0x1"})");
    Pass(1);
    EXPECT_EQ(Toast(), "");
    EXPECT_EQ(Allow(), "") << "Mila is no longer signed in";
    // The former player's signature request stays unfinished, so code that awaits it doesn't go on
    // in the new session.
    EXPECT_FALSE(signing.IsDone());
}

TEST_F(TransactionHelperTest, ReportsOutcomesToAnalytics) {
    Clock::UseTestTime(); // events are sent after a few seconds
    AnalyticManager::InitManager("key");
    AnalyticManager::IdentifyCustomUser({{"user_id", mila}});
    Allow();
    EXPECT_TRUE(IsTold("On its way"));
    LetWallet("no");
    TransactionHelper::SendTransaction(otto, "0x1", mila);
    EXPECT_TRUE(IsTold(refused));
    std::string log;
    // Each round lets another second of test time pass and reads the log again. The failure comes
    // last, so once it is logged, the earlier success can be checked too.
    EXPECT_TRUE(RunUntil([&] {
        Pass(1);
        log = server.Ask("/practice/log").body;
        return log.find("mpc-fail-tx") != std::string::npos;
    }));
    EXPECT_THAT(log, HasSubstr(R"("mpc-tx")"));
    EXPECT_THAT(log, HasSubstr(R"("error_code":4001,"error_message":"The player said no.")"));
}

/// The practice hub rejects calls that the blockchain would reject, and those with a wrong amount.
TEST_F(TransactionHelperTest, TheHubRejectsInvalidCalls) {
    const std::string market = ChainContracts::Market(),
                      weth = ChainContracts::GetTokenAddress(ChainToken::WETH),
                      vexo = ChainContracts::GetVexoAddress();
    const char* transfer = "function transfer(address _to, uint256 _value) returns (bool)";
    const std::function<void()> wrongs[] = {
        [&] { Approve(otto, unlimited); },
        [&] { Approve(market, "5"); },
        [&] {
            TransactionHelper::WriteContract(
                weth, transfer, {{"_to", otto}, {"_value", "99000000000000000000"}}, "0x0", mila);
        },
        [&] {
            TransactionHelper::WriteContract(vexo, transfer, {{"_to", otto}, {"_value", "1"}}, "0x0", mila);
        },
        [&] {
            // The same token transfer is accepted below with a value of 0x0. Here 0x1 of the
            // native coin is attached, though the function isn't payable.
            TransactionHelper::WriteContract(weth, transfer, {{"_to", otto}, {"_value", "1"}}, "0x1", mila);
        },
        [&] {
            TransactionHelper::WriteContract(
                vexo,
                "function safeTransferFrom(address _from, address _to, uint256 _tokenId) returns (bool)",
                {{"_from", mila}, {"_to", otto}, {"_tokenId", 201}}, "0x0", mila);
        },
        [&] { TransactionHelper::OnSignTypeData(R"({"message": {"startedAt": "5"}})", mila); },
    };
    for (const auto& ask : wrongs) {
        // Otherwise the toast of the previous call would already satisfy the check.
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        ask();
        EXPECT_TRUE(RunUntil([] { return Toast().starts_with("Your wallet said no: "); }))
            << &ask - std::begin(wrongs) << ": " << Toast();
    }

    // 128 digits, as PocketWallet writes amounts
    TransactionHelper::WriteContract(
        weth, transfer, {{"_to", otto}, {"_value", "0x" + std::string(127, '0') + "A"}}, "0x0", mila);
    // 127 zeros and one A are just the number 10, so a long text must not be taken for a large
    // amount.
    EXPECT_TRUE(IsTold("On its way"));
    EXPECT_TRUE(HasSent(1));
}

} // namespace
