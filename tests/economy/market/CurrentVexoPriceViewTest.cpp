/*
 * Checks the market panel of the selected Vexo: which actions it offers, and how offering,
 * withdrawing, buying and moving go through a question, the wallet and the chain. Offered()
 * condenses the panel into one line of text and IsOffered() waits for it, so a test reads as a
 * sequence of panel states. The result of a transaction shows up after PassChain() has let time go
 * by. Market faults are set before the selection or tap that asks for the data, because answers
 * are cached for a minute.
 */
#include "economy/market/CurrentVexoPriceView.h"

#include "../wallet/WalletTest.h"
#include "app/HomeEvents.h"
#include "engine/ui/InputField.h"
#include "mixer/AutoBlendAnimController.h"
#include "models/creatures/MyVexosData.h"
#include "roster/HomeMyVexoScroller.h"
#include "ui/creatures/MyVexosArgs.h"
#include "ui/widgets/choices/CustomDropdown.h"

namespace {

constexpr const char* genes = "/graphql-server/graphql"; ///< the path for market data

class CurrentVexoPriceViewTest : public WalletTest {
protected:
    /// Names the visible elements of the market panel, and the price, such as "buttonBuy, For sale $13.60".
    static std::string Offered() {
        // Parts are joined in the order of the list below, whatever their order on screen. Two
        // visible parts would give "buttonBuy and buttonSell", and a panel without actions and
        // price gives an empty text.
        std::string seen;
        for (const char* part :
             {"looking", "onItsWay", "silent", "buttonBuy", "buttonSell", "buttonDelist"}) {
            if (Find(part)) seen += (seen.empty() ? "" : " and ") + std::string(part);
        }
        if (Find("pricePanel")) seen += ", " + TextOf("textOffer") + " " + TextOf("textPrice");
        return seen;
    }
    // Compares the whole text, so an extra button or another price fails as well. It records the
    // failure itself, which is why Open() can ignore the result.
    static bool IsOffered(const std::string& wanted) {
        const bool isOffered = RunUntil([&] { return Offered() == wanted; });
        if (!isOffered) ADD_FAILURE() << "There is " << Offered() << " instead of " << wanted;
        return isOffered;
    }
    static void Open() {
        Show(ViewNames::MyVexos);
        IsOffered("buttonSell");
    }
    static void Search(const char* id) {
        Find("inputSearch")->GetComponent<InputField>()->SetText(id);
        Tap("buttonSearch");
    }
    /// Taps a button that opens a question, and confirms it.
    static void Agree(const char* button, const std::string& question) {
        // Compares only the beginning of the question, so callers may leave out its end.
        Tap(button);
        EXPECT_TRUE(RunUntil([&] { return Question().starts_with(question); })) << Question();
        Tap("ok");
    }
    /// Waits until the game refreshes after a transaction.
    static void PassChain() { Pass(6); }
    static void NamePrice(const char* price) {
        Tap("buttonSell");
        // A failed ASSERT_TRUE returns from this helper only, and the test goes on.
        ASSERT_TRUE(Sees(ViewNames::InputPrice));
        Find("inputAmount")->GetComponent<InputField>()->SetText(price);
    }
};

TEST_F(CurrentVexoPriceViewTest, VexosCanBeOfferedAndWithdrawn) {
    Open();
    // The market needs an allowance first, so this round asks for that and sends a transaction.
    // The price has to be entered again for the sale itself.
    NamePrice("0.1");
    Agree("confirm", "Allow the market");
    EXPECT_TRUE(HasSent(1));
    NamePrice("0.1");
    // At 3400 dollars per WETH, 0.1 WETH makes $340.00.
    Agree("confirm", "Sell Vexo #101 for 0.1 WETH ($340.00)?");
    EXPECT_TRUE(IsTold("Vexo #101 is for sale now."));
    EXPECT_TRUE(IsOffered("buttonDelist, Your offer $340"));

    // Refers to the animation as it is before the list reloads, so that a replaced avatar is
    // noticed at the end.
    const Ref movement = Find("avatar")->GetComponentInChildren<AutoBlendAnimController>();
    const long lists = CountRequests("/v1/vexos");
    Tap("buttonDelist");
    EXPECT_TRUE(IsOffered("onItsWay"));
    EXPECT_TRUE(HasSent(2));
    PassChain();
    EXPECT_TRUE(IsOffered("buttonSell"));
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/v1/vexos") > lists; }));
    Pass(1);
    EXPECT_TRUE(movement) << "reloading the list mustn't restart the Vexo's animation";
}

TEST_F(CurrentVexoPriceViewTest, VexosOfOthersCanBeBought) {
    // An allowance of 10^18 units, which is 1 WETH, spares this test the question about allowing
    // the market.
    Change({{"wallets",
             {{"allowances",
               {{mila,
                 {std::pair<std::string, Json>(ChainContracts::GetTokenAddress(ChainToken::WETH),
                                               {{ChainContracts::Market(), "1000000000000000000"}})}}}}}}});
    Open();
    Search("411");
    EXPECT_TRUE(IsOffered("buttonBuy, For sale $13.60"));
    // The price rises from 0.004 to 0.005 WETH after the panel has loaded it. The first question
    // still names the old price, and confirming it must lead to a second question instead of a
    // transaction.
    Change({{"market", {{"orders", {{"411", {{"basePrice", "5000000000000000"}}}}}}}});
    Agree("buttonBuy", "Buy Vexo #411 for 0.004 WETH");
    EXPECT_TRUE(RunUntil([] { return Question().starts_with("Buy Vexo #411 for 0.005 WETH"); }));
    EXPECT_EQ(CountSent(), 0);
    Tap("ok");
    EXPECT_TRUE(IsOffered("onItsWay"));
    EXPECT_TRUE(HasSent(1));
    PassChain();
    EXPECT_TRUE(IsOffered("buttonSell"));
    EXPECT_TRUE(RunUntil([] { return State().GetMyVexos()->FindById(411); }))
        << "the new Vexo must be usable in teams";
}

TEST_F(CurrentVexoPriceViewTest, VexosCanMoveToTheMainWallet) {
    Show(ViewNames::MyVexos, {.initData = MyVexosArgs{.onSelect = [](const std::string&) {}}});
    EXPECT_TRUE(IsOffered("buttonSell"));
    EXPECT_FALSE(Find("buttonMove")) << "hidden while she picks a Vexo";
    UIManager::Instance()->HideAll(LayerType::Panel);
    Open();
    // The Vexos in the hub's wallet.
    Find("sourceDropdown")->GetComponent<CustomDropdown>()->OnClassItemSelected(2);
    // An empty list gives 0, so the waits below go on while there is nothing listed instead of
    // reading a first element that isn't there.
    const auto getFirst = [] {
        const auto& listed = Find("list")->GetComponent<HomeMyVexoScroller>()->GetVexos();
        return listed.empty() ? 0 : listed.front().id;
    };
    EXPECT_TRUE(RunUntil([&] { return getFirst() == 101; }));
    EXPECT_TRUE(IsOffered("buttonSell"));
    Agree("buttonMove", "Move this Vexo");
    EXPECT_TRUE(IsOffered("onItsWay"));
    EXPECT_FALSE(Find("buttonMove"));
    EXPECT_TRUE(HasSent(1));
    PassChain();
    EXPECT_TRUE(RunUntil([&] { return getFirst() == 102; }));
    EXPECT_EQ(TextOf("idText"), "#102");
    // Vexo 101 has left the listed wallet but can still be selected by its id. In the main wallet
    // it has no market actions.
    HomeEvents::Emit(HomeEventId::OnMyVexosSelectVexo, 101);
    EXPECT_TRUE(IsOffered(""));
    const auto getOwner = [] { return State().GetMyVexos()->FindById(101)->ownerAddress; };
    EXPECT_TRUE(RunUntil([&] { return getOwner() == State().GetLoginData()->secondaryAddress; }));
}

TEST_F(CurrentVexoPriceViewTest, AVexoThatMovedWhileTheListWasFrozenLeavesItsWallet) {
    Open();
    Find("sourceDropdown")->GetComponent<CustomDropdown>()->OnClassItemSelected(2); // the hub's wallet
    EXPECT_TRUE(RunUntil([] { return TextOf("idText") == "#101"; }));
    EXPECT_TRUE(IsOffered("buttonSell"));
    // The page is covered right after the confirmation, so the move completes while the list is
    // frozen. Once Settings closes, the list must catch up and go on to #102.
    Agree("buttonMove", "Move this Vexo");
    // As if the player had followed a link.
    Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    EXPECT_TRUE(HasSent(1));
    PassChain();
    UIManager::Instance()->Hide(ViewNames::Settings);
    EXPECT_TRUE(RunUntil([] { return TextOf("idText") == "#102"; })) << TextOf("idText");
}

TEST_F(CurrentVexoPriceViewTest, OffersOnlyWhatIsPossible) {
    Open();
    Search("201"); // Otto's Vexo, which isn't for sale
    // Waits for the new id first, so that the empty offer is known to belong to #201.
    EXPECT_TRUE(RunUntil([] { return TextOf("idText") == "#201"; }));
    EXPECT_TRUE(IsOffered(""));
    AppFlags::IsZemboIdEnabled = false;
    Search("101");
    EXPECT_TRUE(IsOffered("buttonSell"));
    EXPECT_FALSE(Find("buttonSell")->GetComponent<Button>()->IsInteractable()) << "without the hub's wallet";
}

TEST_F(CurrentVexoPriceViewTest, OwnVexosCanBeSoldBeforeTheMarketKnowsThem) {
    Open();
    // The market answers properly but has no record of this Vexo. A null without errors means
    // unknown, not failed, so the owner may still sell.
    server.Command(
        "faults",
        Json{{"path", genes}, {"do", "status"}, {"status", 200}, {"body", {{"data", {{"vexo", nullptr}}}}}}
            .ToText());
    HomeEvents::Emit(HomeEventId::OnMyVexosSelectVexo, 102);
    EXPECT_TRUE(IsOffered("buttonSell"));
}

TEST_F(CurrentVexoPriceViewTest, CachesMarketDataForAMinute) {
    Open();
    const auto choose = [](const char* id) {
        HomeEvents::Emit(HomeEventId::OnMyVexosSelectVexo, std::atoi(id));
        EXPECT_TRUE(IsOffered("buttonSell"));
    };
    choose("102");
    // Both Vexos are known by now, 101 from Open() and 102 from the first choice, so the next two
    // choices must add no request.
    const long known = CountRequests(genes);
    choose("101");
    choose("102");
    EXPECT_EQ(CountRequests(genes), known);
    // Just over a minute makes the stored answers stale. Choosing one Vexo renews that one alone,
    // hence known + 1.
    Pass(61);
    choose("101");
    EXPECT_EQ(CountRequests(genes), known + 1);
}

TEST_F(CurrentVexoPriceViewTest, FailedMarketRequestsCanBeRetried) {
    Open();
    Break(genes, "close");
    HomeEvents::Emit(HomeEventId::OnMyVexosSelectVexo, 102);
    EXPECT_TRUE(IsOffered("silent"));
    EXPECT_TRUE(Find("buttonMove")) << "moving needs no market";
    // Has the same null as the answer for an unknown Vexo, but with errors beside it, which must
    // count as a failure.
    const Json refusal{{"data", {{"vexo", nullptr}}}, {"errors", Json::List({{{"message", "busy"}}})}};
    server.Command("faults",
                   Json{{"path", genes}, {"do", "status"}, {"status", 200}, {"body", refusal}}.ToText());
    Tap("buttonLook");
    EXPECT_TRUE(IsOffered("silent")) << "the error is inside a successful response";
    // Leaves the request for 102 open while 103 gets selected. Whatever becomes of it during
    // Pass(16), the panel must keep what it shows for 103.
    Break(genes, "hang");
    Tap("buttonLook");
    EXPECT_TRUE(IsOffered("looking"));
    HomeEvents::Emit(HomeEventId::OnMyVexosSelectVexo, 103);
    EXPECT_TRUE(IsOffered("buttonSell"));
    Pass(16);
    EXPECT_TRUE(IsOffered("buttonSell")) << "the late response is about another Vexo";
}

TEST_F(CurrentVexoPriceViewTest, ARefusedTransactionChangesNothing) {
    Open();
    // "silent" must come last: its request stays unanswered, and the attempt after the loop relies
    // on that to be turned away.
    for (const char* mood : {"no", "silent"}) {
        LetWallet(mood);
        Agree("buttonMove", "Move this Vexo");
        if (std::string_view(mood) == "no") {
            EXPECT_TRUE(IsTold("Your wallet said no. Nothing was sent."));
        } else {
            EXPECT_TRUE(RunUntil(&SeesSign));
        }
        EXPECT_TRUE(IsOffered("buttonSell"));
    }
    Agree("buttonMove", "Move this Vexo");
    EXPECT_TRUE(IsTold("Your wallet is waiting for an answer. Look there first."));
    EXPECT_EQ(CountSent(), 0);
}

TEST_F(CurrentVexoPriceViewTest, PagesCloseWhenThePlayerChanges) {
    Open();
    // Leaves the price popup open on top of the page, so the change of player has to close both.
    NamePrice("0.1");
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::InputPrice && Seen() != ViewNames::MyVexos; }))
        << Seen();
}

} // namespace
