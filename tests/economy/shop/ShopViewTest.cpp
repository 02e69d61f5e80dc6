/*
 * Plays purchases in the shop with simulated taps and compares the screen, the client's state and
 * the server's data. The fixture loads balances and configuration, opens the shop, and taps a card
 * to reach the question that asks for payment. Several tests change the server's goods or break
 * requests while that question is open, because the client must notice this before it pays. `Gold`
 * reads the client's state, while `GemsOf` asks the server; the client can lag behind, so tests
 * wait with `RunUntil`.
 */
#include "economy/shop/StoreItemView.h"
#include "economy/wallet/WalletTest.h"
#include "engine/ui/Toggle.h"
#include "models/economy/ShopStickerListData.h"
#include "store/GameProfileStateCache.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/StickerView.h"
#include "ui/goods/StoreViewData.h"

namespace {

constexpr const char* buyStickerPath = "/v1/shop/stickers/players/me/buy-sticker";
constexpr const char* orderPath = "/v1/user-store/orders";
constexpr const char* priceChanged = "The price has changed. Nothing was paid.";

/// Mila visits the shop. Her wallet contains 12.50 dollars.
class ShopViewTest : public WalletTest {
protected:
    // Waits for both kinds of cards, since the tests call `front()` on these lists, which is
    // undefined for an empty vector. A failed assertion ends only this helper, not the test that
    // called it.
    void OpenShop() {
        Finish(StoreActions::GetCurrencies());
        Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-dev.json"));
        Show(ViewNames::Shop);
        ASSERT_TRUE(
            RunUntil([] { return !Cards<StickerView>().empty() && !Cards<StoreItemView>().empty(); }));
    }
    /// The visible cards, in their order.
    template <class Card>
    static std::vector<Card*> Cards() {
        std::vector<Card*> cards = UIManager::Instance()->GetObject()->GetComponentsInChildren<Card>();
        // Drops objects by name, so `front()` and `size()` skip anything called storeItemView,
        // even though it has the right component.
        std::erase_if(cards, [](const Card* card) { return card->GetObject()->name == "storeItemView"; });
        return cards;
    }
    /// Opens a tab, and taps its first card.
    template <class Card>
    void TapFirst(const char* tab) {
        Tap(std::string("tabs/") + tab);
        Pass(1);
        Hands::Tap(PlaceOf(*Cards<Card>().front()->GetObject()));
        ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
        // The question can be visible while input is still paused. Without this wait, the caller's
        // next tap could get lost.
        RunUntil([] { return !EventSystem::IsPaused(); });
    }
    /// The price in the question.
    static CurrencyAmount Price() { return Find("costView")->GetComponent<PriceView>()->GetPrice(); }

    static int Gold() { return State().GetCurrencies()->GetAmountInt("gold"); }
    int GemsOf(const std::string& player) const {
        const Json answer = Json::Parse(server.Ask("/v1/players/" + player + "/currencies").body);
        for (const Json& one : answer["items"].Items()) {
            if (one["id"].Text() == "gem") return static_cast<int>(one["amount"].Integer());
        }
        return 0;
    }
    /// Allows the store to take any amount from Mila's wallet.
    void AllowStore() const {
        const std::string token = ChainContracts::GetTokenAddress(ChainToken::USDC);
        // Counted in the token's smallest units. USDC has six decimals, so this is far more than
        // the 12.50 in the wallet.
        const Json amount{{ChainContracts::ZemboStore(), "1000000000000"}};
        Change({{"wallets", {{"allowances", {{mila, {{token, amount}}}}}}}});
    }
    /// Changes all items of one kind that the server sells.
    void Reprice(const char* goods, const ActionPtr& question,
                 const std::function<Json(Json)>& change) const {
        // Fetches the current goods, passes each one through `change`, then replaces the server's
        // whole list at once. `goods` must name the same list that `question` asks for.
        Json changed = Json::List();
        const Json answer = Finish(question)->answer;
        for (const Json& one : answer["items"].Items()) changed.Add(change(one));
        Change({{"economy", {{goods, changed}}}});
    }
    void RaiseStickerPrices() const {
        const auto raise = [](Json sticker) {
            sticker.Set("price", sticker["price"].Integer() + 10);
            return sticker;
        };
        Reprice("stickers", StoreActions::GetShopStickers(), raise);
    }
};

// The price rises by 10 while the question is open, so the first tap on pay may only update the
// question. With a price of 50, for example, the question shows 50, then 60, and the wallet
// finally loses 60.
TEST_F(ShopViewTest, StickersAreBoughtOnceForTheDisplayedPrice) {
    OpenShop();
    const int gold = Gold();
    const std::size_t count = Cards<StickerView>().size();
    const ShopStickerData wanted = Cards<StickerView>().front()->GetData();
    TapFirst<StickerView>("Stickers");
    EXPECT_EQ(TextOf("title"), wanted.GetConditionText());
    EXPECT_EQ(Price().amount, wanted.price);

    RaiseStickerPrices();
    Tap("buttonPay");
    EXPECT_TRUE(IsTold(priceChanged));
    ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
    EXPECT_EQ(Price().amount, wanted.price + 10);
    EXPECT_EQ(CountRequests(buyStickerPath), 0);

    // The place is remembered because the button may be gone after the first tap. Tapping it twice
    // must still send only one request.
    const Vec2 pay = PlaceOf(*Find("buttonPay"));
    Tap("buttonPay");
    Hands::Tap(pay);
    EXPECT_TRUE(RunUntil([&] { return Cards<StickerView>().size() == count - 1; }));
    EXPECT_TRUE(RunUntil([&] { return Gold() == gold - wanted.price - 10; }));
    EXPECT_EQ(CountRequests(buyStickerPath), 1);
    EXPECT_TRUE(State().GetShopStickers()->ownedEntries.Contains(wanted.GetUuid()));
}

TEST_F(ShopViewTest, AFrozenShopShowsNoQuestion) {
    OpenShop();
    TapFirst<StickerView>("Stickers");
    RaiseStickerPrices();
    // The server holds back its answer about the stickers, so the payment is still being checked
    // when the settings freeze the shop. After the release the player hears about the price, but
    // the settings must stay visible.
    Break("/shop/stickers", "hold");
    Tap("buttonPay");
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    server.Command("release", "{}");
    EXPECT_TRUE(IsTold(priceChanged));
    EXPECT_TRUE(Sees(ViewNames::Settings));
}

TEST_F(ShopViewTest, FrozenStoresReloadTheirOffersAfterAPurchase) {
    constexpr const char* offersPath = "/v1/user-store/items";
    for (const char* page : {ViewNames::Shop, ViewNames::Store}) {
        SCOPED_TRACE(page);
        Show(page);
        ASSERT_TRUE(RunUntil([] { return !Cards<StoreItemView>().empty(); }));
        UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
        // Counted once the page has its cards, because opening it may already have requested the
        // offers. Only a higher number proves a reload.
        const long asked = CountRequests(offersPath);
        TransactionHelper::onTransacted();
        EXPECT_TRUE(RunUntil([&] { return CountRequests(offersPath) > asked; }));
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(ShopViewTest, RemovedStickersCantBeBought) {
    OpenShop();
    TapFirst<StickerView>("Stickers");
    Change({{"economy", {{"stickers", Json::List()}}}});
    Tap("buttonPay");
    EXPECT_TRUE(IsTold("Something is wrong with this offer. Nothing was paid."));
    EXPECT_EQ(CountRequests(buyStickerPath), 0);
}

TEST_F(ShopViewTest, ReloadsStickersAfterALostResponse) {
    OpenShop();
    // Both faults lose the response, but with "close" the purchase didn't happen and with "cut" it
    // did. The player reads the same message in both cases, so only the reloaded data tells them
    // apart.
    const struct {
        const char* fault;
        bool isBought;
    } cases[] = {{"close", false}, {"cut", true}};
    for (const auto& [fault, isBought] : cases) {
        const int gold = Gold();
        const ShopStickerData wanted = Cards<StickerView>().front()->GetData();
        TapFirst<StickerView>("Stickers");
        Break(buyStickerPath, fault);
        Tap("buttonPay");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup)) << fault;
        EXPECT_EQ(TextOf("messageText"), "The server's answer got lost. What you see now is what it knows.");
        const int left = gold - (isBought ? wanted.price : 0);
        Tap("ok");
        // Comparing with `isBought` checks both directions: after "cut" a different sticker must
        // come first, after "close" the same one must still be there.
        EXPECT_TRUE(RunUntil([&] {
            return Gold() == left &&
                   (Cards<StickerView>().front()->GetData().name != wanted.name) == isBought;
        })) << fault;
    }
}

TEST_F(ShopViewTest, GemsCanBeBoughtOnceAllowed) {
    OpenShop();
    const int gems = GemsOf(mila);
    TapFirst<StoreItemView>("Resources");
    EXPECT_TRUE(RunUntil([] { return Find("balanceView") && TextOf("balanceView") == "12.50"; }));
    EXPECT_EQ(TextOf("priceView"), "0.99");
    // The store has no allowance yet, so paying first leads to a question about spending.
    // Confirming that sends a transaction but buys nothing, which is why the article is chosen
    // again below.
    Tap("buttonPay");
    EXPECT_TRUE(Question().starts_with("Allow the Zembo store to spend your USDC?"));
    Tap("ok");
    EXPECT_TRUE(HasSent(1));
    Pass(10);

    TapFirst<StoreItemView>("Resources");
    Tap("buttonPay");
    EXPECT_TRUE(HasSent(2));
    EXPECT_EQ(GemsOf(mila), gems + 120);
    // Reads only the client's state and requests nothing, so it can't become true unless the shop
    // reloads the balance and the offers.
    const auto isShown = [&] {
        Frame::Run(0.1);
        return State().GetCurrencies()->GetAmountInt("gem") == gems + 120 &&
               State().GetStoreData()->items.front().offer->quantityLeft == 2;
    };
    EXPECT_TRUE(RunUntil(isShown)) << "the shop must refresh by itself";
}

TEST_F(ShopViewTest, LateBalancesDontReplaceTheNextPrice) {
    OpenShop();
    // The article's balance is still under way when its question is closed and the sticker's
    // question opens. Arriving late, it must leave the price in gold alone.
    server.Command("faults", R"({"path": "/accounts/", "do": "delay", "seconds": 2, "times": 2})");
    TapFirst<StoreItemView>("Resources");
    Tap("close");
    ASSERT_TRUE(Sees(ViewNames::Shop));
    TapFirst<StickerView>("Stickers");
    // Once this later response has arrived, so has the balance for the article.
    Finish(GatewayConfig::GetAccountContracts(mila));
    Pass(0.5);
    ASSERT_EQ(Seen(), ViewNames::ShopConfirm);
    EXPECT_EQ(Price().id, CurrencyId::gold);
}

TEST_F(ShopViewTest, HigherPricesMustBeConfirmedAgain) {
    AllowStore();
    OpenShop();
    TapFirst<StoreItemView>("Resources");
    // The price sits inside the article's item, so the changed item is put back into the article.
    // 20.5 exceeds the 12.50 in the wallet, which makes the pay button unusable below.
    const auto raise = [](Json article) {
        Json item = article["item"];
        item.Set("price", 20.5);
        article.Set("item", item);
        return article;
    };
    Reprice("store", StoreActions::Store_GetItems(), raise);
    Tap("buttonPay");
    EXPECT_TRUE(IsTold(priceChanged));
    ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
    EXPECT_EQ(Price().amount, 20.5);
    // Mila can't afford it.
    EXPECT_TRUE(RunUntil([] { return !Find("buttonPay")->GetComponent<Button>()->IsUsable(); }));
    EXPECT_EQ(CountSent(), 0);
    Tap("close");
    EXPECT_TRUE(RunUntil([] { return Cards<StoreItemView>().front()->GetData().item.price == 20.5; }));
}

TEST_F(ShopViewTest, GiftsReachTheFriend) {
    AllowStore();
    Finish(StoreActions::Store_GetItems()); // these are Mila's offers, which mustn't be shown for Otto
    const int gems = GemsOf(mila), ottosGems = GemsOf(otto);
    // The first request for Otto's offers fails. The empty page then shows that Mila's offers,
    // already loaded, don't take their place, and the retry button fetches the right ones.
    Break("/v1/user-store/items", "status");
    Show(ViewNames::Store, {.initData = StoreViewData{"Buy Gem For Other", otto}});
    EXPECT_TRUE(Cards<StoreItemView>().empty());
    ASSERT_TRUE(RunUntil([] { return Find("retry"); }));
    Tap("retry");
    ASSERT_TRUE(RunUntil([] { return !Cards<StoreItemView>().empty(); }));
    EXPECT_EQ(TextOf("title"), "Buy Gem For Other");
    EXPECT_EQ(TextOf("textUserId"), "Player ID: " + otto);
    // Until the name has loaded, the cache returns the ID itself. The question below can only show
    // "Otto Quill" after that.
    ASSERT_TRUE(RunUntil([] { return GameProfileStateCache::GetProfileNameSync(otto) != otto; }));

    Hands::Tap(PlaceOf(*Cards<StoreItemView>().front()->GetObject()));
    ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
    EXPECT_NE(TextOf("textDesc").find("For: Otto Quill"), std::string::npos) << TextOf("textDesc");
    Tap("buttonPay");
    EXPECT_TRUE(HasSent(1));
    EXPECT_EQ(GemsOf(otto), ottosGems + 120);
    EXPECT_EQ(GemsOf(mila), gems);
}

TEST_F(ShopViewTest, PlayersWithoutAWalletAreSentToTheWebStore) {
    AppFlags::IsZemboIdEnabled = false;
    OpenShop();
    TapFirst<StoreItemView>("Resources");
    EXPECT_FALSE(Find("buttonPay"));
    EXPECT_TRUE(Find("buttonGotoStore"));
    EXPECT_EQ(TextOf("priceView"), "0.99");
    EXPECT_FALSE(Find("balanceView"));
}

TEST_F(ShopViewTest, TheQuestionClosesWhenThePlayerChanges) {
    OpenShop();
    TapFirst<StoreItemView>("Resources");
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));
    EXPECT_EQ(CountRequests(orderPath), 0);
}

TEST_F(ShopViewTest, TabsAndStripStayInSync) {
    // Joins the names of the tabs that are switched on. With two on at once it would return
    // something like "OffersStickers", which equals none of the expected names.
    const auto getTab = [] {
        std::string on;
        for (const auto* tab : Scenes::Find("tabs")->GetComponentsInChildren<Toggle>()) {
            if (tab->GetValue()) on += tab->GetObject()->name;
        }
        return on;
    };
    OpenShop();
    EXPECT_EQ(getTab(), "Offers");
    const Vec2 middle = PlaceOf(*Find("shelves"));
    // The drag moves the strip without touching a tab, so it tests that the tabs follow the strip.
    // The tap on Offers tests the other direction.
    Hands::Drag(middle, {middle.x - 700, middle.y});
    Pass(2);
    EXPECT_NE(getTab(), "Offers");
    Tap("tabs/Offers");
    Pass(1);
    EXPECT_EQ(getTab(), "Offers");
    EXPECT_TRUE(Find("battlePass"));

    // Without the battle pass, Stickers must become the selected tab, both in the open shop and
    // after opening it again.
    Change({{"configuration", {{"config", {{"battlePass", {{"premiumEnable", false}}}}}}}});
    Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-dev.json"));
    Finish(StoreActions::GetPlayerStats());
    EXPECT_TRUE(RunUntil([&] { return getTab() == "Stickers"; })) << "even while the shop is open";
    Tap("close");
    OpenShop();
    EXPECT_EQ(getTab(), "Stickers");
    EXPECT_FALSE(Find("battlePass"));
}

TEST_F(ShopViewTest, TheLotteryShowsTheTickets) {
    // The total isn't the player's share: an answer with `totalTickets` 7 must still show 0 when
    // `numbers` is empty, null or absent.
    const auto isTold = [] { return TextOf("textMessage").find("Your Tickets: 0") != std::string::npos; };
    // Servers describe a player without tickets in different ways.
    for (const char* answer :
         {R"({"totalTickets": 7, "numbers": []})", R"({"totalTickets": 7, "numbers": null})",
          R"({"totalTickets": "7"})", R"({"numbers": []})", "null"}) {
        server.Command(
            "faults",
            Json{{"path", "/v1/lottery"}, {"do", "status"}, {"status", 200}, {"body", Json::Parse(answer)}}
                .ToText());
        Show(ViewNames::LotteryPopup);
        EXPECT_TRUE(RunUntil(isTold)) << answer;
        Tap("close");
    }
    Show(ViewNames::LotteryPopup);
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); })) << "Mila's tickets must disappear";

    // Opened again before the first request has failed
    server.Command("faults", R"({"path": "/v1/lottery", "do": "status", "status": 500, "seconds": 1})");
    // The balances take 1.5 seconds, the failure only 1. Once the balances have arrived, the
    // failure has too, so the check that the second popup survived it doesn't come too early.
    server.Command("faults", R"({"path": "/currencies", "do": "delay", "seconds": 1.5})");
    Show(ViewNames::LotteryPopup);
    Tap("close");
    Show(ViewNames::LotteryPopup);
    Finish(StoreActions::GetCurrencies()); // this response arrives after the failed one
    EXPECT_EQ(Seen(), ViewNames::LotteryPopup);
    UIManager::Instance()->HideAll(LayerType::Panel);

    // A response that contains no tickets
    server.Command("faults",
                   R"({"path": "/v1/lottery", "do": "status", "status": 200, "body": {"code": 7}})");
    Show(ViewNames::LotteryPopup);
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));
}

} // namespace
