#include "home/pocket/ScriptPocket.h"
#include "../../screens/SignedIn.h"
#include "home/pocket/PocketWallet.h"
#include "store/actions/AccountActions.h"

namespace {

class ScriptPocketTest : public SignedIn {
protected:
    ScriptPocketTest() {
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
        AppFlags::IsZemboIdEnabled = true;
    }
    ~ScriptPocketTest() override { AppFlags::IsZemboIdEnabled = false; }

    static bool IsOpen() {
        return UIManager::Instance()->GetTopView(LayerType::Sytem) == ViewNames::ScriptPocketBlockingView;
    }
    void Open() {
        ScriptPocket::Instance()->SetCollapsed(false);
        EXPECT_TRUE(RunUntil([] { return IsOpen() && SignedIn::Find("body"); }));
    }
};

TEST_F(ScriptPocketTest, FindsVexosForACombo) {
    Open();
    EXPECT_EQ(TextOf("combo-0-percent").size(), 5);
    Tap("btn-card-find-similar-0-0");
    ASSERT_TRUE(RunUntil([] { return SignedIn::Find("offer-0"); }));
    EXPECT_FALSE(SignedIn::Find("id-body-bot-scroll-vt"));
    Tap("id-close-listing-vexo");
    EXPECT_TRUE(SignedIn::Find("id-body-bot-scroll-vt"));

    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return !IsOpen(); }));
    EXPECT_FALSE(SignedIn::Find("body"));
}

TEST_F(ScriptPocketTest, NeverMovesMoneyWithoutAQuestion) {
    Open();
    Tap("btn-balance-usdc");
    ASSERT_TRUE(RunUntil([] { return SignedIn::Find("withdraw-in"); }));
    Tap("input-amount-withdraw-token");
    Type("1.5");
    Tap("input-address-withdraw-token");
    Type("0x0000000000000000000000000000000000000b22");
    Tap("btn-ok-withdraw-token-usdc");
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    EXPECT_EQ(TextOf("ok"), "Send 1.5 USDC");
    EXPECT_THAT(TextOf("messageText"), testing::HasSubstr("0x0000000000000000000000000000000000000b22"));
}

/// The player reads a line, and the home goes on.
TEST_F(ScriptPocketTest, APageThatIsntThereIsTold) {
    server.Command("faults", R"({"path": "/custom-layouts/", "do": "status", "status": 404, "body": {}})");
    ScriptPocket::Instance()->SetCollapsed(false);
    EXPECT_TRUE(RunUntil([] { return Toast() == "This page can't be shown now."; }));
    EXPECT_FALSE(IsOpen());
    Open(); // the next time it is there
}

TEST_F(ScriptPocketTest, ProgramsCantTakeTheClientWithThem) {
    Open();
    for (const char* program :
         {"this is no Lua", "while true do end", "for i = 1, 20000 do orvoCreateComponent('e' .. i) end",
          "orvoCreateComponent('wide', '', '', 1/0, 5)", "orvoNothing()"}) {
        EXPECT_FALSE(ScriptPocket::Instance()->ExecuteCode(program, Json::Object())) << program;
    }
}

TEST(PocketWalletTest, ReadsWhatIsTypedToTheLastDigit) {
    struct Case {
        const char* typed;
        int decimals;
        const char* units; ///< Nothing when it's refused.
    };
    const Case cases[] = {{"1.5", 6, "1500000"},
                          {"0.1", 18, "100000000000000000"},
                          {"12.9", 0, "12"},
                          {"0.9", 0, ""},
                          {"0", 18, ""},
                          {"-1", 18, ""},
                          {"1.0000001", 6, ""},
                          {"1e3", 18, ""},
                          {"", 18, ""},
                          {" 7 ", 0, "7"},
                          {"1,5", 6, ""},
                          {"1.2.3", 6, ""},
                          {"99999999999999999999999999999999", 18, ""}};
    for (const Case& one : cases) {
        const auto units = PocketWallet::ToUnits(one.typed, one.decimals);
        EXPECT_EQ(units ? units->ToDecimal() : "", one.units) << one.typed;
    }
}

} // namespace
