/*
 * Tests buying articles and Vexos, selling, withdrawing and moving Vexos, and entering a price,
 * all against a server whose data the tests can change. A purchase checks the current offer first,
 * then asks for an allowance if one is missing, and pays only in a later attempt. `AllowAll` skips
 * that detour, so that tests can look at the payment itself. Messages, questions and the number of
 * sent transactions show where a purchase stopped, and `Look` and `OwnerOf` ask the server what
 * really changed.
 */
#include "WalletTest.h"
#include "economy/wallet/InputPriceData.h"
#include "economy/wallet/TokenPurchase.h"
#include "economy/wallet/VexoTrade.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "models/economy/MarketOrder.h"
#include "models/economy/ShopData.h"
#include "store/actions/CreatureActions.h"

namespace {

class TradeTest : public WalletTest {
protected:
    /// The first article of the publisher's store, as it is sold now.
    static ShopItemOffer Article() {
        Finish(StoreActions::Store_GetItems());
        return State().GetStoreData()->items.at(0);
    }
    /// Buys the article at the price it contains.
    void Buy(const ShopItemOffer& article) {
        // The callback only stores the changed article. Nothing is bought at the new price unless
        // the test passes `*asked` to `Buy` again.
        TokenPurchase::BuyArticle(article, mila,
                                  {&owner, [this](const ShopItemOffer& other) { asked = other; }});
    }
    static int Gems() {
        Finish(StoreActions::GetCurrencies());
        return State().GetCurrencies()->GetAmountInt("gem");
    }
    static void Confirm(const char* button = "ok") { Tap(button); }

    // The `order` of the result is empty while the Vexo isn't for sale, so tests may dereference
    // it only for Vexos on offer.
    static VexoBrief Look(const std::string& vexoId) {
        return VexoBrief::FromJson(Finish(StoreActions::GetGraphQLVexo(vexoId))->answer["data"]["vexo"]);
    }
    static std::string OwnerOf(const std::string& vexoId) {
        return Finish(StoreActions::GetGraphQLVexo(vexoId))->answer["data"]["vexo"]["owner"].Text();
    }
    /// Allows the contracts to take anything from Mila's wallet.
    void AllowAll() const {
        // Builds one entry of the form token, then spender, then amount, as the server expects it
        // below the owner's address.
        const auto allow = [](const std::string& token, const std::string& spender, const char* amount) {
            return std::pair<std::string, Json>(token, {{spender, amount}});
        };
        const std::string market = ChainContracts::Market(), plenty = "1000000000000000000000";
        Change({{"wallets",
                 {{"allowances",
                   {{mila,
                     {allow(ChainContracts::GetTokenAddress(ChainToken::WETH), market, plenty.c_str()),
                      allow(ChainContracts::GetTokenAddress(ChainToken::USDC), ChainContracts::ZemboStore(),
                            plenty.c_str()),
                      allow(ChainContracts::GetVexoAddress(), market, "1")}}}}}}});
    }

    Object owner;
    std::optional<ShopItemOffer> asked; ///< the changed article that `askAgain` got
};

// Takes three attempts: the first only grants the allowance, the second pays, and the third is
// refused because the payment is still pending. The gems therefore grow by 120 just once, and the
// wallet falls from 12.50 to 11.51.
TEST_F(TradeTest, ArticlesCanBeBoughtOnceAllowed) {
    const int gems = Gems();
    const ShopItemOffer article = Article();
    Buy(article);
    Buy(article);
    EXPECT_EQ(Question(), "Allow the Zembo store to spend your USDC?\nThe amount has no limit.\n"
                          "Once that's done, buy again.");
    EXPECT_EQ(CountRequests("/v1/user-store/orders"), 1) << "a double tap orders once";
    Confirm();
    EXPECT_TRUE(HasSent(1));
    EXPECT_EQ(Gems(), gems);

    Buy(article);
    EXPECT_TRUE(HasSent(2));
    // The third attempt must come while the payment is pending, or it would be a normal second
    // purchase.
    EXPECT_TRUE(RunUntil([&] { return TransactionHelper::HasPendingTransaction(article.item.sku); }));
    Buy(article);
    EXPECT_TRUE(IsTold("Your last payment is still on its way. Try again in a moment."));
    EXPECT_EQ(Gems(), gems + 120) << "including the bonus";
    EXPECT_DOUBLE_EQ(Balance("usdc"), 12.5 - 0.99);
    EXPECT_EQ(Article().offer->quantityLeft, article.offer->quantityLeft - 1);
    EXPECT_FALSE(asked);
}

TEST_F(TradeTest, ChangedArticlesAreNotPaid) {
    AllowAll();
    const ShopItemOffer now = Article();
    // The server keeps selling `now`, while these copies are what the player believes to have
    // seen: a lower price and a larger bonus. Both must be refused, and the callback must hand
    // over the real article.
    ShopItemOffer cheaper = now, larger = now;
    cheaper.item.price = 0.5;
    larger.offer->bonus = 0.5;
    const std::pair<ShopItemOffer, const char*> cases[] = {
        {cheaper, "The price has changed. Nothing was paid."},
        {larger, "The offer has changed. Nothing was paid."}};
    for (const auto& [seen, toast] : cases) {
        // Without the reset, the article from the previous round would end the wait below at once.
        asked.reset();
        Buy(seen);
        ASSERT_TRUE(RunUntil([&] { return asked.has_value(); }));
        EXPECT_EQ(Toast(), toast);
        EXPECT_DOUBLE_EQ(asked->item.price, now.item.price);
        EXPECT_EQ(asked->TotalQuantity(), now.TotalQuantity());
        Frame::Run(0.1);
    }
    EXPECT_EQ(CountSent(), 0);
    Buy(*asked);
    EXPECT_TRUE(HasSent(1));
}

TEST_F(TradeTest, RefusesPurchasesWhileTheWalletIsAsking) {
    AllowAll();
    // The wallet shows its request but never answers, so the first purchase stays open. The second
    // must be refused before it creates another order.
    LetWallet("silent");
    const ShopItemOffer article = Article();
    Buy(article);
    ASSERT_TRUE(RunUntil(&SeesSign));
    Buy(article);
    EXPECT_TRUE(IsTold("Your wallet is waiting for an answer. Look there first."));
    EXPECT_EQ(CountRequests("/v1/user-store/orders"), 1);
}

TEST_F(TradeTest, ReportsWhyAPurchaseFailed) {
    AllowAll();
    const ShopItemOffer article = Article();
    // The faults hit three steps of a purchase: looking up the article, ordering it and reaching
    // the chain. The player gets the same message each time, since nothing was paid.
    const std::pair<const char*, const char*> cases[] = {
        {"/user-store/items", "status"}, {"/user-store/orders", "close"}, {"/gateway/rpc", "close"}};
    for (const auto& [path, fault] : cases) {
        // The messages are equal, so one left over from the previous round would make this round
        // pass without a new one.
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        Break(path, fault);
        Buy(article);
        EXPECT_TRUE(IsTold("No answer. Nothing was paid. Please try again.")) << path;
    }
    // When the server gives its own reason, that text is shown instead of the general message.
    server.Command("faults", R"({"path": "/user-store/orders", "do": "status", "status": 404,
                                 "body": {"_error": 404261, "_errorMessage": "That's sold out."}})");
    Buy(article);
    EXPECT_TRUE(IsTold("That's sold out."));
    ShopItemOffer gone = article;
    gone.item.sku = "nothing";
    Buy(gone);
    EXPECT_TRUE(IsTold("The offer has changed. Nothing was paid."));
    AppFlags::IsZemboIdEnabled = false;
    Frame::Run(0.1);
    Buy(article);
    EXPECT_TRUE(IsTold("Please log in with your Zembo account first."));
}

TEST_F(TradeTest, VexosAreBoughtForTheAgreedPrice) {
    const std::string id = "411";
    const VexoBrief cheap = Look(id);
    // The order passed in is what the player has seen. One WETH counts as $3400 here, so 0.004
    // WETH are shown as $13.60.
    TokenPurchase::BuyVexo(id, *cheap.order);
    EXPECT_EQ(Question(), "Buy Vexo #411 for 0.004 WETH ($13.60)?\nYou have 0.031 WETH.");
    EXPECT_EQ(TextOf("ok"), "Buy for 0.004 WETH");
    // The seller raises the price from 0.004 to 0.005 WETH behind the open question. Confirming
    // must then ask again with the new price, and only a further confirmation leads to the
    // allowance.
    Change({{"market", {{"orders", {{id, {{"basePrice", "5000000000000000"}}}}}}}});
    Confirm();
    EXPECT_TRUE(IsTold("The price has changed. Nothing was paid."));
    EXPECT_TRUE(RunUntil([] { return Question().starts_with("Buy Vexo #411 for 0.005 WETH"); }));
    Confirm();
    EXPECT_TRUE(RunUntil([] { return Question().starts_with("Allow the market to spend your WETH?"); }));
    Confirm();
    EXPECT_TRUE(HasSent(1));

    TokenPurchase::BuyVexo(id, *Look(id).order);
    EXPECT_TRUE(RunUntil([] { return Question().starts_with("Buy"); }));
    Confirm();
    EXPECT_TRUE(HasSent(2));
    EXPECT_EQ(OwnerOf(id), mila);
    EXPECT_FALSE(Look(id).order);
    // 0.031 minus the 0.005 paid; the transaction for the allowance took no WETH.
    EXPECT_DOUBLE_EQ(Balance("weth"), 0.026);

    // A price of 0.09 WETH is more than the 0.026 left, so the purchase ends with a message
    // instead of a question.
    TokenPurchase::BuyVexo("423", *Look("423").order);
    EXPECT_TRUE(IsTold("That takes 0.09 WETH. You have 0.026."));
    Change(
        {{"wallets", {{"balances", {{mila, {{ChainContracts::GetTokenAddress(ChainToken::WETH), "0"}}}}}}}});
    TokenPurchase::BuyVexo("423", *Look("423").order);
    EXPECT_TRUE(IsTold("That takes 0.09 WETH. You have 0."));
}

TEST_F(TradeTest, NewPlayersCanBuyATeam) {
    SignIn("newcomer@practice.test");
    const std::string newcomer = State().GetLoginData()->userId;
    // Counts the transactions of the new player's own address. The number must grow after the
    // allowance, before the purchases in the loop begin.
    const auto countSent = [&] { return ReadNumber(GatewayConfig::GetTransactionCount(newcomer)); };
    const std::int64_t before = countSent();
    TokenPurchase::BuyVexo("411", *Look("411").order);
    Confirm();
    EXPECT_TRUE(RunUntil([] { return Question().starts_with("Allow the market to spend your WETH?"); }));
    Confirm();
    EXPECT_TRUE(RunUntil([&] { return countSent() > before; }));

    SaveTeamPayload team{.name = "Bargains"};
    for (const int id : {411, 605, 624}) { // the cheapest Vexos
        const std::string vexo = std::to_string(id);
        TokenPurchase::BuyVexo(vexo, *Look(vexo).order);
        EXPECT_TRUE(RunUntil([&] { return Question().starts_with("Buy Vexo #" + vexo); }));
        Confirm();
        EXPECT_TRUE(RunUntil([&] { return OwnerOf(vexo) == newcomer; }));
        // The position is the size before the new member is added, so the three get 0, 1 and 2.
        team.members.push_back({.position = static_cast<int>(team.members.size()), .fighterID = id});
    }
    EXPECT_FALSE(Finish(StoreActions::CreateTeam(team))->error);
}

/// The seller can change the price while the question is open.
TEST_F(TradeTest, RapidTapsDontConfirmANewPrice) {
    // With the allowances in place, an accidental confirmation would really send a payment, which
    // `CountSent` would reveal.
    AllowAll();
    const std::string id = "411";
    TokenPurchase::BuyVexo(id, *Look(id).order);
    ASSERT_TRUE(RunUntil([] { return Question().starts_with("Buy Vexo"); }));
    Change({{"market", {{"orders", {{id, {{"basePrice", "5000000000000000"}}}}}}}});
    const Vec2 ok = PlaceOf(*Find("ok"));
    RunUntil([] { return !EventSystem::IsPaused(); });
    // The slow answer keeps the check of the price running after the tap, and the button changes
    // its text only when the answer arrives.
    Break("/graphql", "delay");
    Hands::Tap(ok);
    ASSERT_TRUE(RunUntil([] { return TextOf("ok") == "Buy for 0.005 WETH"; }));
    // These taps hit the button 0.1, 0.5 and 1 second after the new price has appeared. None of
    // them may count as agreement.
    for (const double pause : {0.1, 0.4, 0.5}) {
        Frame::Run(pause);
        Hands::Tap(ok);
    }
    Pass(2);
    EXPECT_TRUE(Question().starts_with("Buy Vexo #411 for 0.005 WETH"));
    EXPECT_EQ(CountSent(), 0);
}

/// Sellers can put anything into their offers.
TEST_F(TradeTest, RejectsManipulatedOffers) {
    const MarketOrder honest = *Look("411").order;
    // Applies one change to a copy of the honest order, so each case differs from a valid offer in
    // a single respect.
    const auto change = [&](auto&& how) {
        MarketOrder order = honest;
        how(order);
        return order;
    };
    const auto cost = [&](const char* price) { return change([&](auto& one) { one.currentPrice = price; }); };
    const auto sell = [&](std::vector<MarketOrder::Asset> assets) {
        return change([&](auto& one) { one.assets = assets; });
    };
    // This asset has the right number but belongs to a different contract, so it isn't the Vexo
    // that the player wants.
    const MarketOrder::Asset vexo = honest.assets.at(0), other{"411", "0", ChainContracts::Market()};
    // The first two offers are acceptable: a smaller price, and an address in capital letters. The
    // dollar amount comes from its own field, so it stays $13.60 even for 0.0004 WETH. The others
    // must fail, because the price isn't a plain positive number without leading zeros or is far
    // too large, the dollar amount isn't a number, or the assets aren't exactly the requested
    // Vexo.
    const struct {
        MarketOrder order;
        const char* price; ///< the price in the question; null if the offer must be rejected
    } cases[] = {
        {cost("400000000000000"), "0.0004 WETH ($13.60)"},
        {sell({{vexo.id, vexo.quantity, "0x" + Letters::Upper(vexo.address.substr(2))}}),
         "0.004 WETH ($13.60)"},
        {cost("0000000000004000000000000000"), nullptr},
        {cost("+4000000000000000"), nullptr},
        {cost(" 4000000000000000"), nullptr},
        {cost("-4000000000000000"), nullptr},
        {cost("0x4000000000000000"), nullptr},
        {cost("4e15"), nullptr},
        {cost("0"), nullptr},
        {cost(""), nullptr},
        {cost(("4000000000000000" + std::string(200, '0')).c_str()), nullptr},
        {sell({}), nullptr},
        {sell({other}), nullptr},
        {sell({other, vexo}), nullptr},
        {sell({vexo, other}), nullptr},
        {sell({{vexo.id, vexo.quantity, ""}}), nullptr},
        {sell({{"0411", vexo.quantity, vexo.address}}), nullptr},
        {sell({{"412", vexo.quantity, vexo.address}}), nullptr},
        {change([](auto& one) { one.currentPriceUsd = "nothing"; }), nullptr},
    };
    for (const auto& [order, price] : cases) {
        SCOPED_TRACE(order.currentPrice);
        UIManager::Instance()->HideAll(true);
        TokenPurchase::BuyVexo("411", order);
        if (!price) {
            EXPECT_TRUE(IsTold("Something is wrong with this offer. Nothing was paid."));
            continue;
        }
        ASSERT_TRUE(RunUntil([] { return !Question().empty(); }));
        EXPECT_EQ(Question(), fmt::format("Buy Vexo #411 for {}?\nYou have 0.031 WETH.", price));
    }
}

TEST_F(TradeTest, VexosCanBeOfferedAndWithdrawn) {
    const std::string id = "108";
    VexoTrade::Sell(id, 0.1);
    EXPECT_TRUE(Question().starts_with("Allow the market to use your Vexo?"));
    Confirm();
    EXPECT_TRUE(HasSent(1));
    // Very small prices must be written out instead of as 1e-05. At $3400 per WETH this is $0.034,
    // shown as $0.03.
    VexoTrade::Sell(id, 0.00001);
    EXPECT_TRUE(RunUntil([] { return Question() == "Sell Vexo #108 for 0.00001 WETH ($0.03)?"; }));
    Tap("cancel");
    VexoTrade::Sell(id, 0.1);
    EXPECT_TRUE(RunUntil([] { return Question() == "Sell Vexo #108 for 0.1 WETH ($340.00)?"; }));
    Confirm();
    EXPECT_TRUE(IsTold("Vexo #108 is for sale now."));
    const VexoBrief sold = Look(id);
    ASSERT_TRUE(sold.order);
    // The market counts in units of 10^-18 WETH, so 0.1 becomes a 1 followed by 17 zeros.
    EXPECT_EQ(sold.order->currentPrice, "100000000000000000");

    VexoTrade::TakeBack(*sold.order);
    // Offering the Vexo sent no transaction: the first was the allowance, and the second is this
    // withdrawal.
    EXPECT_TRUE(HasSent(2));
    EXPECT_FALSE(Look(id).order);
}

TEST_F(TradeTest, LooksUpAnOfferAfterALostResponse) {
    AllowAll();
    // After a lost response, the game looks up whether the offer exists. With "close" the market
    // never took it, with "cut" it did. If the lookup fails as well, the result stays unknown, and
    // the message must say so.
    const struct {
        const char* fault;
        int times;
        const char* toast;
    } cases[] = {{"close", 1, "The market didn't take the offer. Please try again."},
                 {"cut", 1, "Vexo #108 is for sale now."},
                 {"close", 2, "The market doesn't answer. Look in a moment whether Vexo #108 is for sale."}};
    for (const auto& [fault, times, toast] : cases) {
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        VexoTrade::Sell("108", 0.1);
        EXPECT_TRUE(RunUntil([] { return Question().starts_with("Sell Vexo #108"); }));
        // Set only once the question is open, so that the faults hit the sending of the offer and
        // the lookup, not the preparations.
        Break("/graphql", fault, times);
        Confirm();
        EXPECT_TRUE(IsTold(toast));
        EXPECT_FALSE(TransactionHelper::HasPendingTransaction("108"));
    }
}

TEST_F(TradeTest, VexosMoveOnlyToWalletsInUse) {
    const std::string id = "108", mainWallet = State().GetLoginData()->secondaryAddress;
    // A wallet with no transactions may not be in use, and a Vexo sent there could be lost. The
    // move is therefore refused until the count is above zero.
    Change({{"chain", {{"transactions", 0}}}});
    VexoTrade::Move(id);
    EXPECT_EQ(Question(), "Move this Vexo to your main account?\n" + mainWallet);
    Confirm();
    EXPECT_TRUE(IsTold("That wallet has never sent anything. Use it once, then try again."));
    Change({{"chain", {{"transactions", 17}}}});
    VexoTrade::Move(id);
    Confirm();
    EXPECT_TRUE(HasSent(1));
    EXPECT_EQ(OwnerOf(id), mainWallet);
}

TEST_F(TradeTest, OnlyValidPricesAreAccepted) {
    double price = 0;
    const auto enter = [&](const char* text) {
        // Reset before each input, so a result of 0 means that no other price was passed on.
        price = 0;
        Show(ViewNames::InputPrice, {.initData = InputPriceData{[&](double wanted) { price = wanted; }}});
        // The amount belongs to a price of 0.5 WETH: 4.25% of it is 0.02125, which leaves 0.47875.
        EXPECT_EQ(TextOf("noteText"), "You get 0.47875 WETH\nafter the market's fee of 4.25%.");
        Find("inputAmount")->GetComponent<InputField>()->SetText("");
        Tap("inputAmount");
        Type(text);
        Tap("confirm");
        return price;
    };
    EXPECT_EQ(enter("0.1"), 0.1);
    // Besides empty, zero and negative input, this covers a decimal comma and the words "inf" and
    // "nan", which common number parsers accept.
    for (const char* nothing : {"", "0", "0,05", "-1", "x", "inf", "nan"}) {
        EXPECT_EQ(enter(nothing), 0) << nothing;
        UIManager::Instance()->HideAll(LayerType::Panel);
    }
}

} // namespace
