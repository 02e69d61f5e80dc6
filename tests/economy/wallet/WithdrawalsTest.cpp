/*
 * Plays through withdrawing, claiming and converting currencies on the real pages, with a practice
 * server behind them. A test arranges balances, withdrawals or failures on the server, opens a
 * page, taps and types like a player, and then waits for texts, rows or balances to change.
 * In-game amounts come from the store, wallet amounts and sent transactions from the chain, so a
 * claim can be checked on both sides. The merging of history entries is tested directly, without a
 * page.
 */
#include "WalletTest.h"
#include "economy/wallet/CurrencyDetailView.h"
#include "economy/wallet/WithdrawHistoryCellItem.h"
#include "engine/ui/InputField.h"
#include "models/economy/WithdrawHistoryData.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/texts/LinkOpener.h"

namespace {

class WithdrawalsTest : public WalletTest {
protected:
    // Loads the currencies first, so that a page finds balances in the state when it opens.
    WithdrawalsTest() { Finish(StoreActions::GetCurrencies()); }

    // Changing the server alone would leave the client with its old balances. They are fetched
    // again, and one frame lets an open page react.
    void SetBalances(const Json& balances) const {
        Change({{"players", {{mila, {{"currencies", balances}}}}}});
        Finish(StoreActions::GetCurrencies());
        Frame::Run(0.01);
    }
    // Fetches before reading, so the result is the server's balance. It is in the smallest unit:
    // 1.5 VKX are 1500.
    static int InGame(const char* currency) {
        Finish(StoreActions::GetCurrencies());
        return State().GetCurrencies()->GetAmountInt(currency);
    }
    static void Enter(const char* amount) {
        Find("inputAmount")->GetComponent<InputField>()->SetText(amount);
    }

    /// The rows of the history, such as "40 Ready".
    static std::vector<std::string> Rows() {
        std::vector<std::string> rows;
        for (const WithdrawHistoryCellItem* row :
             Find("scroller")->GetComponent<EntryList>()->GetRows<WithdrawHistoryCellItem>()) {
            const auto text = [&](const char* name) {
                std::string found;
                row->GetObject()->Walk(false, [&](SceneObject& one) {
                    if (one.name == name) found = one.GetComponent<Label>()->GetText();
                    return !found.empty();
                });
                return found;
            };
            // While the chain can't be asked, the amount of a ready withdrawal is a dash, which
            // gives "- Ready".
            rows.push_back(text("amountText") + " " + text("statusText"));
        }
        return rows;
    }
    static bool HasRow(const std::string& row) {
        return RunUntil([&] { return std::ranges::count(Rows(), row) > 0; });
    }
    // Index 0 is the top row, and at() throws if there is no such row. The tap waits until input
    // is no longer paused, or it could be lost.
    static void TapRow(int index) {
        const auto rows = Find("scroller")->GetComponent<EntryList>()->GetRows<WithdrawHistoryCellItem>();
        RunUntil([] { return !EventSystem::IsPaused(); });
        Hands::Tap(PlaceOf(*rows.at(static_cast<std::size_t>(index))->GetObject()));
        Frame::Run(0.01);
    }
};

TEST(WithdrawListTest, MergesReadyWithdrawalsPerWallet) {
    using enum WithdrawStatus;
    const auto make = [](const char* wallet, int quantity, WithdrawStatus status, int day, int nonce) {
        WithdrawData one{"zlt_in", quantity, status, wallet};
        one.signatureValidFrom = Date::Of(2031, 5, day);
        // A nonce of 0 stands for an entry that has none, so the field is left unset.
        if (nonce) one.nonce = nonce;
        return one;
    };
    // The ready entries of wallet a add up to 5 + 7 + 1 + 4 + 9 = 26. The 4 from day 8 has no
    // nonce, so it counts towards the sum but doesn't supply the date. Days 3 and 3 then tie, and
    // the later entry wins with nonce 5.
    std::vector<WithdrawData> all{make("a", 1, claimed, 1, 1), make("a", 5, ready, 2, 2),
                                  make("b", 3, ready, 2, 7),   make("a", 2, pending, 9, 0),
                                  make("a", 7, ready, 3, 3),   make("a", 1, ready, 1, 4),
                                  make("a", 4, ready, 8, 0),   make("a", 9, ready, 3, 5)};
    // A copy of the first ready entry in another currency. If it weren't filtered out, the sum
    // would be 31.
    all.push_back(all[1]);
    all.back().itemId = "mvkx_in";
    const auto rows = CurrencyDetailView::FilterWithdrawList(all, "zlt_in");
    ASSERT_EQ(rows.size(), 4);
    EXPECT_EQ(rows[0].quantity, 26);
    EXPECT_EQ(rows[0].nonce, 5) << "the latest signature counts, and the last one of the same day";
    EXPECT_EQ(rows[0].signatureValidFrom, Date::Of(2031, 5, 3));
    // Wallets are never merged with each other, since each claim belongs to one recipient. Ready
    // rows come first, then pending and claimed ones, whatever the order of the input.
    EXPECT_EQ(rows[1].recipientAddress, "b");
    EXPECT_EQ(rows[2].status, pending);
    EXPECT_EQ(rows[3].status, claimed);
}

TEST_F(WithdrawalsTest, TokensCanBeWithdrawnAndClaimed) {
    const int before = InGame("zlt_in");
    const double wallet = Balance("zlt");
    Show(ViewNames::CurrencyDetailView, {.initData = std::string("zlt")});
    EXPECT_TRUE(HasRow("40 Ready"));

    Tap("withdraw");
    ASSERT_TRUE(Sees(ViewNames::Withdraw));
    Tap("toggleMPC");
    Enter("30");
    EXPECT_EQ(TextOf("buttonWithdraw"), "Withdraw 30 ZLT");
    Tap("buttonWithdraw");
    EXPECT_TRUE(RunUntil([] { return TextOf("buttonWithdraw") == "Withdraw 0 ZLT"; }));
    EXPECT_TRUE(Toast().starts_with("30 ZLT: on the way."));
    EXPECT_EQ(InGame("zlt_in"), before - 30);
    Tap("close");
    EXPECT_TRUE(HasRow("30 Pending"));

    // Ready rows are above pending ones, so this taps the 40 and not the new 30.
    TapRow(0);
    TapRow(0);
    EXPECT_TRUE(HasSent(1));
    Pass(6);
    EXPECT_TRUE(RunUntil([] { return std::ranges::count(Rows(), "40 Ready") == 0; }));
    // Only the claimed 40 arrive. The 30 have left the game balance but are still pending.
    EXPECT_EQ(Balance("zlt"), wallet + 40);
    EXPECT_EQ(CountSent(), 1) << "a double tap claims once";
}

TEST_F(WithdrawalsTest, UpdatesPendingWithdrawalsWhileOpen) {
    const char* path = "/withdraw-tokens";
    const auto have = [&](const char* status) {
        const Json one{{"itemId", "zlt_in"}, {"quantity", 40}, {"status", status}};
        Change({{"players", {{mila, {{"withdrawals", Json::List({one})}}}}}});
    };
    have("pending");
    Show(ViewNames::CurrencyDetailView, {.initData = std::string("zlt")});
    ASSERT_TRUE(HasRow("40 Pending"));
    Break(path, "close");
    Pass(16);
    // The broken connection fails in real time, which Pass doesn't wait for. Without this pause, a
    // toast could appear after the check.
    RunUntil([end = Clock::RealTime() + 0.3] { return Clock::RealTime() > end; });
    EXPECT_EQ(Toast(), "") << "background requests fail silently";
    EXPECT_TRUE(HasRow("40 Pending"));
    have("ready");
    Pass(16);
    EXPECT_TRUE(HasRow("- Ready"));
}

TEST_F(WithdrawalsTest, RefreshingRetriesAFailedChainRequest) {
    Break("/gateway/rpc", "status", 9);
    Show(ViewNames::CurrencyDetailView, {.initData = std::string("zlt")});
    EXPECT_TRUE(HasRow("- Ready"));
    // Lets the failed loading end first, so that F5 starts a new attempt on the repaired server.
    RunUntil([] { return !Find("waiting"); });
    server.Command("reset", "{}");
    Press(Key::F5);
    EXPECT_TRUE(HasRow("40 Ready"));
}

TEST_F(WithdrawalsTest, OnlyValidWithdrawalsCanBeClaimed) {
    Show(ViewNames::CurrencyDetailView, {.initData = std::string("mvkx")});
    EXPECT_TRUE(HasRow("2.50 Ready"));
    TapRow(0);
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup)) << "the signature is valid from tomorrow on";
    EXPECT_EQ(TextOf("messageText"), "Please wait at least 3 days before you claim this.");
    UIManager::Instance()->HideAll(LayerType::Sytem);
    Tap("zlt");
    EXPECT_TRUE(HasRow("40 Ready"));
    // Rows 1 and 2 can no longer be claimed, so tapping them must not open a wallet request.
    for (const int isOver : {1, 2}) TapRow(isOver);
    EXPECT_FALSE(TransactionHelper::IsAwaitingAnswer());

    EXPECT_TRUE(Find("claim"));
    AppFlags::IsZemboIdEnabled = false;
    // Switching to the other currency and back builds the rows again, now with the changed flag.
    Tap("mvkx");
    Tap("zlt");
    EXPECT_TRUE(HasRow("40 Ready"));
    EXPECT_FALSE(Find("claim")) << "it can't be claimed without the hub";
    TapRow(0);
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup)) << "the player signed in without the hub";
    EXPECT_EQ(TextOf("messageText"), "Please log in with your Zembo account first.");
    UIManager::Instance()->HideAll(LayerType::Sytem);
    AppFlags::IsZemboIdEnabled = true;

    LetWallet("no");
    TapRow(0);
    EXPECT_TRUE(IsTold("Your wallet said no. Nothing was sent."));
    LetWallet("silent");
    TapRow(0);
    EXPECT_TRUE(RunUntil(&SeesSign)) << "a refused claim can be repeated";
    // The wallet is still silent, so this tap meets an open request. Nothing may be sent, and the
    // row must stay claimable.
    TapRow(0);
    EXPECT_EQ(CountSent(), 0);
    EXPECT_TRUE(HasRow("40 Ready"));
}

TEST_F(WithdrawalsTest, BothSidesOfAConversionCanBeTyped) {
    SetBalances({{"zlt_ex", 100}, {"zlt_in", 0}, {"mvkx_ex", 12'345}});
    Show(ViewNames::CurrencyConvert, {.initData = std::string("zlt")});
    const auto sides = [] { return std::pair(TextOf("textDeposit"), TextOf("textWithdraw")); };
    EXPECT_EQ(sides(), std::pair(std::string("100"), std::string("90"))) << "by default, the whole balance";
    EXPECT_EQ(TextOf("textFee"), "10% will be applied");
    Enter("10");
    EXPECT_EQ(sides(), std::pair(std::string("10"), std::string("9")));
    // After the 10% fee, 1 becomes 0.9, which is rounded down to 0 because ZLT has no decimals.
    // The conversion must not take the 1.
    Enter("1");
    Tap("buttonConvert");
    EXPECT_EQ(InGame("zlt_ex"), 100) << "the result would be 0";

    Tap("withdrawable");
    EXPECT_EQ(TextOf("textMessage"), "Enter Withdrawable amount you want to convert from Deposit");
    Enter("1000");
    // The entry is limited to what the balance can yield: 100 less 10% is 90.
    EXPECT_EQ(sides(), std::pair(std::string("100"), std::string("90")));
    Enter("20");
    // The deposit is rounded up: 22 would yield 19.8, so only 19, while 23 yields 20.7, so 20.
    // Exactly 23 are taken, which leaves 77.
    EXPECT_EQ(sides(), std::pair(std::string("23"), std::string("20")));
    Tap("buttonConvert");
    EXPECT_TRUE(RunUntil([] { return TextOf("balanceDeposit") == "Balance: 77"; }));
    EXPECT_EQ(TextOf("balanceWithdraw"), "Balance: 20");

    Tap("mvkx");
    Tap("deposit");
    Enter("1.5");
    // VKX has three decimals and a fee of 5%, so 1.5 becomes 1.425.
    EXPECT_EQ(sides(), std::pair(std::string("1.50"), std::string("1.425")));
    SetBalances({{"mvkx_ex", 1000}});
    EXPECT_EQ(sides(), std::pair(std::string("1"), std::string("0.95"))) << "the balance has fallen";
}

TEST_F(WithdrawalsTest, ALinkNamesOnlyRealCurrencies) {
    for (const auto& [argument, button] :
         {std::pair("mvkx", "Withdraw 0 VKX"), {"free gems", "Withdraw 0 ZLT"}}) {
        // Nothing closes the page between the rounds, so the second link must also replace VKX,
        // and with the default ZLT instead of its own text.
        LinkOpener::GotoPath(std::string("NewUI/Withdraw(") + argument + ")");
        ASSERT_TRUE(Sees(ViewNames::Withdraw));
        EXPECT_EQ(TextOf("buttonWithdraw"), button);
    }
}

TEST_F(WithdrawalsTest, ALostResponseCausesNoSecondWithdrawal) {
    const int before = InGame("mvkx_in");
    Show(ViewNames::Withdraw, {.initData = std::string("mvkx")});
    Enter("1.5");
    Break("/withdraw-tokens", "cut");
    Tap("buttonWithdraw");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    // The server has carried out the withdrawal although its response was cut off. This reads the
    // state without fetching, so the page itself must refresh the balance after the error.
    EXPECT_TRUE(RunUntil([&] { return State().GetCurrencies()->GetAmountInt("mvkx_in") == before - 1500; }));
    Tap("ok");
    EXPECT_EQ(TextOf("buttonWithdraw"), "Withdraw 0 VKX")
        << "the amount must be reset, or a second tap would withdraw it again";
    EXPECT_TRUE(RunUntil([] {
        const auto& items = State().GetWithdrawHistory()->items;
        return !items.empty() && items[0].itemId == "mvkx_in" && items[0].quantity == 1500;
    })) << "the withdrawal must be listed";
}

TEST_F(WithdrawalsTest, PagesCloseWhenThePlayerChanges) {
    Show(ViewNames::CurrencyDetailView);
    Tap("withdraw");
    ASSERT_TRUE(Sees(ViewNames::Withdraw));
    SignIn("careful@practice.test");
    // Both pages were opened for Mila, so neither may stay open for the next player.
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));
}

} // namespace
