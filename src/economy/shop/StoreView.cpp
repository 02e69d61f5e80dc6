#include "economy/shop/StoreView.h"

#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "economy/shop/Shelf.h"
#include "economy/shop/StoreItemView.h"
#include "economy/wallet/TokenPurchase.h"
#include "economy/wallet/TransactionHelper.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/ShopConfirmData.h"

REFLECT(StoreView, BaseUIView) {
    FIELDS(shelf, articleTemplate);
    OPTIONAL(textTitle, textUserId);
}

void StoreView::OnFirstFrame() {
    Follow<StoreData>(this, &StoreView::FillData);
    // Some offers are limited, and each purchase leaves one less.
    TransactionHelper::onTransacted.Add(this, [this] {
        if (GetObject()->IsActiveInTree() || IsFreezing()) OnRefresh();
    });
}

static bool IsMe(const std::string& player) {
    return GameServerAPI::Store()->GetLoginData()->IsMe(player);
}

void StoreView::Open(const StoreViewData& data) {
    recipientId = data.userId.empty() ? GameServerAPI::Store()->GetLoginData()->userId : data.userId;
    CommonExtensions::SetText(textTitle, data.title.empty() ? LocText::Get("locid.shop.title") : data.title);
    static constexpr LocText::Text userId{"locid.shop.userid", "Player ID: {N}"};
    CommonExtensions::SetText(textUserId, IsMe(recipientId) ? "" : userId({recipientId}));
    // Load the recipient's name, which the question will contain.
    if (!IsMe(recipientId)) GameProfileStateCache::Instance()->GetProfileNameAsync(recipientId);
    shownData = nullptr; // so that FillData replaces the goods for an earlier recipient
    FillData();
    const auto known = GameServerAPI::Store()->GetStoreData();
    if (known->recipientId != recipientId || known->IsOutdated()) OnRefresh();
}

void StoreView::OnRefresh() {
    const auto createRequests = [this] { return std::vector{StoreActions::Store_GetItems(recipientId)}; };
    shelf->Read(createRequests, {this, &StoreView::FillData});
}

void StoreView::FillData() {
    const auto latestData = GameServerAPI::Store()->GetStoreData();
    const bool isForRecipient = latestData->recipientId == recipientId;
    // Open resets `shownData`. Then the old goods must go, even if there are no new ones yet.
    const bool isJustOpened = !shownData;
    // Setting up a card tells analytics that the player has seen it, so do that only for new data. Ignore
    // data that another screen has loaded for another recipient.
    const bool hasNewGoods = isForRecipient && latestData != shownData;
    if (!isJustOpened && !hasNewGoods) return;
    shownData = latestData;
    std::vector<ShopItemOffer> articles;
    if (isForRecipient) articles = latestData->items;
    const auto showArticle = [this](StoreItemView& view, const ShopItemOffer& article) {
        view.Setup(article);
        view.onClick.Set(this, [this](StoreItemView* clicked) { AskToBuy(clicked->GetData(), recipientId); });
    };
    CommonUtil::ShowCachedViews(articleTemplate, articles, views, showArticle);
    shelf->SetFilled(!articles.empty());
}

void StoreView::AskToBuy(const ShopItemOffer& article, const std::string& recipient) {
    std::string desc = LocText::Get(article.item.description);
    if (!IsMe(recipient)) {
        static constexpr LocText::Text receiver{"locid.shop.receiver", "For: {N}"};
        const std::string name = GameProfileStateCache::GetProfileNameSync(recipient);
        const bool isNameKnown = name != recipient;
        desc += "\n" + receiver({isNameKnown ? name : FormatUtil::ShortenAddress(recipient)});
    }
    const ShopConfirmData question{.title = LocText::Get(article.item.name),
                                   .desc = desc,
                                   .price = {CurrencyId::usdc, article.item.price},
                                   .storeItem = article,
                                   .callback = {this, [=, this] { Buy(article, recipient); }}};
    UIManager::Instance()->Show(ViewNames::ShopConfirm, {.initData = question});
}

void StoreView::Buy(const ShopItemOffer& article, const std::string& recipient) {
    const auto askAgain = [=, this](const ShopItemOffer& current) {
        OnRefresh(); // the shelf still shows the old price
        // Ask only while this page is visible. Otherwise, the question would appear on top of another one.
        if (GetObject()->IsActiveInTree()) AskToBuy(current, recipient);
    };
    TokenPurchase::BuyArticle(article, recipient, {this, askAgain});
}
