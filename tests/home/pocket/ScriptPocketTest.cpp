/*
 * Runs the pocket, a page in the home screen that a downloaded Lua program builds, against a
 * practice server and a test wallet. SetCollapsed(false) loads and opens the page, and its
 * elements are then found and tapped by the ids that the program gave them. One group of tests
 * follows searches, purchases and transfers, counting what the wallet has really sent. Another
 * runs programs through ExecuteCode to check limits, pictures and the functions a program may
 * call. The last test converts typed amounts without opening a page.
 */
#include "home/pocket/ScriptPocket.h"
#include "../../economy/wallet/WalletTest.h"
#include "config/EnvironmentConfig.h"
#include "engine/core/Resources.h"
#include "engine/core/Type.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"
#include "home/pocket/PocketWallet.h"
#include "store/actions/AccountActions.h"

namespace {

class ScriptPocketTest : public WalletTest {
protected:
    ScriptPocketTest() {
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
    }

    static bool IsOpen() {
        // Looks at the top view of the layer only, so this is also false while another view of
        // that layer lies above the page.
        return UIManager::Instance()->GetTopView(LayerType::Sytem) == ViewNames::ScriptPocketBlockingView;
    }
    static bool Comes(const char* element) {
        return RunUntil([=] { return SignedIn::Find(element); });
    }
    /// Runs frames for this long in real time, so that the server can answer.
    static void Wait(double seconds) {
        // The end is worked out once, when the lambda is made. Real time counts here because the
        // server is a separate party that doesn't follow the test clock.
        RunUntil([end = Clock::RealTime() + seconds] { return Clock::RealTime() > end; });
    }
    static void Open() {
        ScriptPocket::Instance()->SetCollapsed(false);
        // The page is built after its program has been downloaded, so its body doesn't exist right
        // after the call.
        EXPECT_TRUE(Comes("body"));
        EXPECT_TRUE(IsOpen());
    }
    static void FillIn(const char* amount, const std::string& receiver) {
        Tap("btn-balance-usdc");
        // The form has to be there before its fields can be tapped. Each tap gives a field the
        // focus, and Type then writes into it.
        ASSERT_TRUE(Comes("withdraw-in"));
        Tap("input-amount-withdraw-token");
        Type(amount);
        Tap("input-address-withdraw-token");
        Type(receiver);
    }
};

TEST_F(ScriptPocketTest, FindsVexosForAComboAndAsksBeforeBuyingOne) {
    Open();
    EXPECT_EQ(TextOf("combo-0-percent").size(), 5);
    Tap("btn-card-find-similar-0-0");
    ASSERT_TRUE(Comes("offer-0"));
    // The offers take the place of the combos, which come back when the list is closed.
    EXPECT_FALSE(SignedIn::Find("id-body-bot-scroll-vt"));
    Tap("buy-vexo-0");
    EXPECT_TRUE(Question().starts_with("Buy Vexo #"));
    Tap("ok");
    // The market may not spend the player's WETH yet, so a second question follows the first.
    // Agreeing to buy has sent nothing by then, and cancelling here leaves it at that.
    EXPECT_TRUE(RunUntil([] { return Question().starts_with("Allow the market to spend your WETH?"); }));
    EXPECT_EQ(CountSent(), 0);
    Tap("cancel");

    Tap("id-close-listing-vexo");
    EXPECT_TRUE(SignedIn::Find("id-body-bot-scroll-vt"));
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return !IsOpen(); }));
    EXPECT_FALSE(SignedIn::Find("body"));
}

TEST_F(ScriptPocketTest, RemovesABoughtVexoFromTheOffers) {
    // Gives the permission in advance, as the first transaction. The purchase then needs no second
    // question and becomes transaction number two.
    Approve(ChainContracts::Market(), unlimited);
    EXPECT_TRUE(HasSent(1));
    Open();
    Tap("btn-card-find-similar-0-0");
    ASSERT_TRUE(Comes("offer-1"));
    // The offers are told apart by price, so the first two must differ. Once the first is sold,
    // the second moves up and its price appears in row 0.
    const std::string next = TextOf("offer-1-eth");
    EXPECT_NE(TextOf("offer-0-eth"), next);
    Tap("buy-vexo-0");
    EXPECT_TRUE(RunUntil([] { return Question().starts_with("Buy Vexo #"); }));
    Tap("ok");
    EXPECT_TRUE(HasSent(2));
    Pass(6);
    EXPECT_TRUE(RunUntil([&] { return TextOf("offer-0-eth") == next; }));

    // The list is refreshed after a transaction, and the player closes it while the response is
    // held back. The late response must not open it again.
    Break("/graphql", "hold", 9);
    TransactionHelper::onTransacted();
    Tap("id-close-listing-vexo");
    server.Command("release", "{}");
    Wait(0.3);
    EXPECT_FALSE(SignedIn::Find("listing-vexo")) << "the player has closed the list";
}

TEST_F(ScriptPocketTest, VexosForSaleShowTheirLevels) {
    EnvironmentConfig::VexoAvatarPrefix = server.Address() + "/content/vexos/{0}/vexo/vexo-half-baseline.png";
    Open();
    Tap("btn-card-find-similar-0-0");
    ASSERT_TRUE(Comes("offer-0"));
    EXPECT_TRUE(RunUntil([] { return TextOf("levelText") == "7"; })) << TextOf("levelText");
    // The prefix is global, so it is cleared for the tests that follow.
    EnvironmentConfig::VexoAvatarPrefix.clear();
}

TEST_F(ScriptPocketTest, IgnoresAStoppedSearchAndReportsAFailedOne) {
    Open();
    Break("/graphql", "hold");
    Tap("btn-card-find-similar-0-0");
    // Opening the form stops the search that is still waiting for its response. The response then
    // arrives anyway and has to be ignored.
    Tap("btn-balance-usdc");
    EXPECT_TRUE(Comes("withdraw-in"));
    server.Command("release", "{}");
    Wait(0.3);
    EXPECT_FALSE(SignedIn::Find("listing-vexo")) << "it would cover the form";
    Tap("btn-cancel-withdraw-token");

    // The connection is cut this time. The message must not sound like an empty result, the combos
    // stay in place, and the sign for loading has to go away.
    Break("/graphql", "close");
    Tap("btn-card-find-similar-0-0");
    EXPECT_TRUE(RunUntil([] { return !Toast().empty(); }));
    EXPECT_FALSE(Toast().starts_with("Nobody sells")) << "a failed search doesn't say that";
    EXPECT_TRUE(SignedIn::Find("id-body-bot-scroll-vt"));
    EXPECT_FALSE(SignedIn::Find("id-loading"));
}

/// A new search may replace the offers while the player is pressing one of them. Here, a program adds a
/// button that starts such a search.
TEST_F(ScriptPocketTest, ReleasingOnAReplacedOfferBuysNothing) {
    Open();
    Tap("btn-card-find-similar-0-0");
    ASSERT_TRUE(Comes("buy-vexo-0"));
    // The new button has the id of the one that started the first search, so a tap on it starts
    // the same search again while the offers are shown.
    constexpr const char* button =
        "orvoCreatePresetButton('btn-card-find-similar-0-0', 'body', '', 0, 1, 'Again')";
    ASSERT_TRUE(ScriptPocket::Instance()->ExecuteCode(button, Json::Object()));
    // The reference becomes empty when the object is destroyed, which shows that the offer was
    // replaced and not just changed.
    const Ref<SceneObject> pressed(SignedIn::Find("buy-vexo-0"));
    const Vec2 place = PlaceOf(*pressed);
    Break("/graphql", "hold", 9);
    // The search starts before the press, and its response is held until the finger is down. That
    // way the offer is replaced between press and release.
    Tap("btn-card-find-similar-0-0");
    Press(place);
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([&] { return !pressed && SignedIn::Find("buy-vexo-0"); }));
    // The finger comes up over the new button, but the press began on the old one. That is no
    // click, so no question may open; a complete tap on the new button does open one.
    Release(place);
    Wait(0.3);
    EXPECT_EQ(Seen(), ViewNames::ScriptPocketBlockingView);
    Tap("buy-vexo-0");
    EXPECT_TRUE(Question().starts_with("Buy Vexo #"));
}

TEST_F(ScriptPocketTest, TheConfigurationCanHideAndShowTheButton) {
    Show(ViewNames::HomeCentre, {.faderAlpha = 0});
    // The button is there, then hidden, then back again, and each change takes effect while the
    // home screen stays open.
    for (const bool isOff : {false, true, false}) {
        Change({{"configuration", {{"overrideFields", {{"disableDuviMorning", isOff}}}}}});
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
        // The button must be missing exactly when the setting is on: with isOff true, "not found"
        // has to be true as well.
        EXPECT_TRUE(RunUntil([=] { return !SignedIn::Find("combos") == isOff; })) << isOff;
    }
    Tap("combos");
    EXPECT_TRUE(Comes("body"));
}

TEST_F(ScriptPocketTest, SendsWhatThePlayerHasConfirmed) {
    Open();
    // The space and the extra zeros are dropped, so the question offers to send 1.5 and the player
    // sees the amount that counts.
    FillIn(" 01.50", otto);
    Tap("btn-ok-withdraw-token-usdc");
    // A second tap must not lead to a second transfer. The count is still 1 at the end of the
    // test.
    Tap("btn-ok-withdraw-token-usdc");
    EXPECT_THAT(Question(), testing::HasSubstr(otto));
    EXPECT_EQ(TextOf("ok"), "Send 1.5 USDC");
    EXPECT_EQ(CountSent(), 0);
    Tap("ok");
    EXPECT_TRUE(HasSent(1));
    // 12.5 - 1.5 leaves 11, which the page shows without decimals once it has read the new
    // balance.
    EXPECT_DOUBLE_EQ(Balance("usdc"), 12.5 - 1.5);
    EXPECT_TRUE(RunUntil([] { return TextOf("text-balance-usdc") == "11"; }));

    // The form still holds the amount and the receiver, so one tap asks again. A refusal by the
    // wallet must leave the number of transactions at 1.
    LetWallet("no");
    Tap("btn-ok-withdraw-token-usdc");
    EXPECT_FALSE(Question().empty());
    Tap("ok");
    EXPECT_TRUE(IsTold("Your wallet said no. Nothing was sent."));
    EXPECT_EQ(CountSent(), 1);
}

TEST_F(ScriptPocketTest, SendsNothingToAnUnusedWallet) {
    Open();
    FillIn("1.5", "0x0000000000000000000000000000000000000f01");
    Tap("btn-ok-withdraw-token-usdc");
    // The receiver is checked before the question, so the player is told at once and has nothing
    // to confirm.
    EXPECT_TRUE(IsTold("That wallet has never sent anything. Use it once, then try again."));
    EXPECT_EQ(CountSent(), 0);
}

TEST_F(ScriptPocketTest, SendsNothingAfterAnotherPlayerSignedIn) {
    Open();
    FillIn("1.5", otto);
    Tap("btn-ok-withdraw-token-usdc");
    EXPECT_FALSE(Question().empty());
    // The other player signs in while the question is still open. The page belongs to the previous
    // player and has to disappear.
    SignIn("curious@practice.test");
    EXPECT_FALSE(SignedIn::Find("body"));
    // The question may have been closed along with the page or not. If it is still there, even
    // agreeing to it must send nothing.
    if (Seen() == ViewNames::CommonConfirmPopup) Tap("ok");
    Pass(1);
    EXPECT_EQ(CountSent(), 0);
}

TEST_F(ScriptPocketTest, ReportsAPageThatCantBeShown) {
    for (const char* fault : {R"("do": "status", "status": 404, "body": {})", R"("do": "close", "times": 9)",
                              R"("do": "nonsense")"}) {
        // Removes the message of the previous round, which would otherwise pass for this one.
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        // Each fault is the rest of a JSON object: a missing page, a closed connection and an
        // unreadable response. They all have to end in the same message and leave no empty page
        // open.
        server.Command("faults", std::string(R"({"path": "/custom-layouts/", )") + fault + "}");
        ScriptPocket::Instance()->SetCollapsed(false);
        EXPECT_TRUE(IsTold("This page can't be shown now.")) << fault;
        EXPECT_FALSE(IsOpen());
        // Also ends the fault that is set for nine requests, which may not be used up yet.
        server.Command("reset", "{}");
    }
    Open(); // works again once the server is all right
    ScriptPocket::Instance()->CleanAll();
    UIManager::Instance()->HideAll(LayerType::Toast, true);
    // Calls a function that exists but creates no page. For the player this has to look the same
    // as a failed download.
    ScriptPocket::Instance()->SetUpPopup("showCollapse", Json::Object());
    EXPECT_TRUE(IsTold("This page can't be shown now.")) << "this function of the program builds no page";
    EXPECT_FALSE(IsOpen());
}

TEST_F(ScriptPocketTest, IgnoresAPageThatLoadsAfterClosing) {
    server.Command("faults", R"({"path": "/custom-layouts/", "do": "delay", "seconds": 0.3})");
    ScriptPocket::Instance()->SetCollapsed(false);
    ScriptPocket::Instance()->CleanAll(); // the player closes the page
    // The response takes 0.3 seconds, so after 0.5 it has arrived and been ignored. Opening the
    // page again must still work.
    Wait(0.5);
    EXPECT_FALSE(IsOpen());
    Open();

    Scenes::Start(SceneNames::Splash);
    Frame::Run(0.01);
    ScriptPocket::Instance()->SetCollapsed(true); // outside the home screen, the program builds nothing
    EXPECT_FALSE(SignedIn::Find("body"));
}

TEST_F(ScriptPocketTest, FaultyProgramsCantHarmTheClient) {
    Open();
    // Besides endless loops, the list has programs that grow too much. The text doubles 20 times
    // and reaches 2^20 = 1048576 characters. The three chains are harmless alone, with 81 elements
    // each, but each tab group moves the previous chain below the current one, so together they
    // are over 3 * 81 = 243 levels deep. The division by zero gives an infinite width.
    for (const char* program :
         {"this is no Lua", "while true do end", "for i = 1, 20000 do orvoCreateComponent('e' .. i) end",
          "while true do orvoGroupUpHzTab('t', '', {}) end",
          "local t = 'x' for i = 1, 20 do t = t .. t end orvoCreateText('t', '', '', t, 9, 9)",
          "for i = 1, 9000 do orvoCreateComponent('e' .. i, 'e' .. i - 1) end",
          "for b = 1, 3 do orvoCreateButton(b .. '-0') "
          "for i = 1, 80 do orvoCreateComponent(b .. '-' .. i, b .. '-' .. i - 1) end "
          "orvoGroupUpHzTab('t', b .. '-80', {b - 1 .. '-0'}) end",
          "orvoCreateComponent('wide', '', '', 1/0, 5)", "orvoCreateVerticalGroup('g', '', '', 2000000000)",
          "orvoNothing()"}) {
        // The return value tells that the program was stopped or refused. The frame after it shows
        // that whatever it had already built can still be drawn.
        EXPECT_FALSE(ScriptPocket::Instance()->ExecuteCode(program, Json::Object())) << program;
        Frame::Run(0.01);
    }
}

TEST_F(ScriptPocketTest, APageCanBeRebuiltRepeatedly) {
    Open();
    const char* rows =
        "orvoCreateComponent('rows') for i = 1, 2000 do orvoCreateComponent('e' .. i, 'rows') end";
    // The six runs create 6 * 2001 = 12006 elements in total. The earlier ones have to be replaced
    // and must not count towards the limits of a later run.
    for (int i = 0; i < 6; ++i) EXPECT_TRUE(ScriptPocket::Instance()->ExecuteCode(rows, Json::Object())) << i;
}

TEST_F(ScriptPocketTest, LoadsRemotePicturesOnce) {
    const std::string path = "/content/packs/vexo-vintrel/StandaloneLinux64/news/festival.png";
    // Twelve elements ask for the same picture at once, and the page is opened twice. Those 24
    // uses must share a single download.
    const std::string program = "for i = 1, 12 do orvoCreateRemoteImage('art', '', '', '" + server.Address() +
                                path + "', 40, 40) end";
    const auto isSeen = [] {
        // An image has the sprite "ui/empty" until its picture is loaded, so a different name
        // means that it is shown.
        return SignedIn::Find("art")->GetComponent<Image>()->GetSprite()->name != "ui/empty";
    };
    for (int i = 0; i < 2; ++i) {
        Open();
        ASSERT_TRUE(ScriptPocket::Instance()->ExecuteCode(program, Json::Object()));
        EXPECT_TRUE(RunUntil(isSeen));
        // Closing in between proves that the picture outlives the page that first asked for it.
        ScriptPocket::Instance()->SetCollapsed(true);
        EXPECT_TRUE(RunUntil([] { return !IsOpen(); }));
    }
    EXPECT_EQ(CountRequests(path), 1);
}

TEST_F(ScriptPocketTest, ShowsPackagedPictures) {
    Open();
    // This kind of path leads to a picture that is packaged with the client, so the server isn't
    // asked for it.
    ASSERT_TRUE(ScriptPocket::Instance()->ExecuteCode(
        "orvoCreateRemoteImage('art', '', '', 'resources://style/style.png', 40, 40)", Json::Object()));
    EXPECT_TRUE(RunUntil(
        [] { return SignedIn::Find("art")->GetComponent<Image>()->GetSprite()->name != "ui/empty"; }));
}

TEST_F(ScriptPocketTest, ScriptsCantShowThePlayersFiles) {
    Open();
    // Both elements name the same existing picture, one by its place on the disk and one as a
    // packaged resource. The first can therefore only stay empty because of how it is addressed.
    const std::string script = "orvoCreateRemoteImage('private', '', '', 'file://" +
                               Resources::Locate("style/style.png") +
                               "', 40, 40)\n"
                               "orvoCreateRemoteImage('art', '', '', 'resources://style/style.png', 40, 40)";
    ASSERT_TRUE(ScriptPocket::Instance()->ExecuteCode(script, Json::Object()));
    const auto isShown = [](const char* id) {
        return SignedIn::Find(id)->GetComponent<Image>()->GetSprite()->name != "ui/empty";
    };
    EXPECT_TRUE(RunUntil([&] { return isShown("art"); }));
    // Checked after the second picture has appeared. The private one was requested earlier, so it
    // has had its chance to load.
    EXPECT_FALSE(isShown("private"));
}

/// A program that calls every function it may call.
constexpr const char* everything = R"(
    orvoCreatePopup('page', 1, 1)
    orvoCreateComponent('box', '', '', 1400, 900)
    orvoCreateVericalScrollView('vt', 'box', 100, 100)
    orvoCreateHorizontalScrollView('hz', 'box', 100, 100)
    orvoCreateVerticalGroup('column', 'vt', '', 5)
    orvoCreateHorizontalGroup('row', 'box', '')
    orvoCreateText('words', 'vt', '', 'Hi', 100, 40, 'LARGE')
    orvoCreateTextInput('field', 'box', '', 100, 40, 'small')
    orvoCreateImage('picture', 'box', 'row', 'vkx', 40, 40)
    orvoCreateRemoteImage('remote', 'box', '', 'spritesheet://card-small/none.png', 40, 40)
    orvoCreateGraph('graph', 'box', '', 40, 40, '#ff0000', 8)
    orvoCreateButton('press', 'box', '', 40, 40)
    orvoCreateIconButton('icon', 'box', 'row', 'close-square-med', 40, 40)
    orvoCreatePresetButton('preset', 'box', 'row', 3, 1, 'First')
    orvoCreatePresetButton('preset', 'box', 'row', 3, 1, 'No')
    orvoCreateNewsTabButton('single', 'box', '', 'Tab', 'tab-brown-default', '', 441, 149)
    orvoGroupUpHzTab('own', 'box', {'single'}, 5)
    orvoCreateNewsTabGroup('news', '', '', {'One', 'Two', 'Three'}, 160, 10)
    orvoCreateNewsTabIconGroup('icons', '', '', 3, 4)
    orvoSetVisible('hz', false)
    orvoSetVisible('words', false)
    orvoGAlign('graph', 6)
    orvoSetText('words', 'Ho')
    assert(orvoGetText('words') == 'Ho' and orvoGetText('nobody') == '')
    assert(orvoGetIdentity():sub(1, 2) == '0x')
    assert(orvoGetCardName('nothing') == nil)
    assert(orvoGetDuviMetaCount() > 0 and orvoGetDuviMeta(-1) == nil)
    assert(#orvoGetDuviMeta(0).cards > 0)
    assert(orvoGetListingVexoCount() == 0 and orvoGetListingVexo(0) == nil)
)";

// Compares the functions open to programs with the text of the program above, then runs it. A
// newly opened method makes this test fail until the program calls it too.
TEST_F(ScriptPocketTest, ProgramsCanCallEachFunction) {
    for (const char* type : {"ScriptPocket", "PocketPage", "PocketMarket", "DuviCombos"}) {
        for (const Method& method : ClassType::Find(type)->methods) {
            if (!method.isOpen) continue;
            // In Lua, a method's first letter is replaced by a small "o", so OrvoSetText would be
            // orvoSetText. The bracket keeps orvoGetListingVexoCount from passing for
            // orvoGetListingVexo.
            EXPECT_THAT(everything, testing::HasSubstr("o" + method.name.substr(1) + "("));
        }
    }
    Open();
    // The program has assertions of its own, and one that fails ends it with an error, so this
    // result covers them too.
    ASSERT_TRUE(ScriptPocket::Instance()->ExecuteCode(everything, Json::Object()));
    Frame::Run(0.01);

    const auto size = [](const char* name) {
        const SceneObject* element = SignedIn::Find(name);
        EXPECT_TRUE(element) << name;
        // A missing element is reported above and gets an empty size, so the test goes on instead
        // of reading a null pointer.
        return element ? element->GetRectTransform()->GetSize() : Vec2();
    };
    // Three tabs of 441 and two gaps of 10 make 3 * 441 + 2 * 10 = 1343.
    EXPECT_EQ(size("news"), Vec2(1343, 160));
    // Three icons and two gaps of 4 make 155, which leaves (155 - 8) / 3 = 49 for an icon.
    EXPECT_EQ(size("icons"), Vec2(155, 55));
    EXPECT_EQ(size("preset"), Vec2(160, 60));
    EXPECT_EQ(TextOf("preset"), "No") << "the second button has replaced the first";
    EXPECT_EQ(TextOf("btn-news-3"), "Three");
    EXPECT_TRUE(SignedIn::Find("words")) << "only containers can be hidden";
    EXPECT_FALSE(SignedIn::Find("hz"));
}

// A token counts in whole units, so "1.5" with 6 decimals is 1500000. Text that isn't a plain
// positive number gives no value, and so do signs, commas and exponents.
TEST(PocketWalletTest, ConvertsTypedAmountsExactly) {
    struct Case {
        const char* typed;
        int decimals;
        const char* units; ///< empty if the text is invalid
    };
    // Digits beyond the token's decimals are refused, as in "1.0000001" with 6. A token without
    // decimals drops the fraction instead: "12.9" becomes 12, while "0.9" would become 0, and zero
    // is no valid amount.
    const Case cases[] = {{"1.5", 6, "1500000"},
                          {"0.1", 18, "100000000000000000"},
                          {".5", 6, "500000"},
                          {".", 6, ""},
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
        // A missing result is turned into empty text, to match the invalid cases in the table.
        EXPECT_EQ(units ? units->ToDecimal() : "", one.units) << one.typed;
    }
}

} // namespace
