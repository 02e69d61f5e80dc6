/*
 * Lists the stickers that can still be bought and leads a purchase through several steps. A click
 * opens the question, agreeing reads the shop's list again, and only an unchanged price leads to
 * the purchase. The sticker that the player agreed to is passed along by copy, so that its price
 * can be compared with the new one. The shelf handles loading and errors, while the stickers
 * themselves are read from the shared store.
 */
#include "economy/shop/StickerShopView.h"

#include "app/util/CommonUtil.h"
#include "config/ViewNames.h"
#include "economy/shop/Shelf.h"
#include "engine/core/Reflect.h"
#include "localization/texts/WalletTexts.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/ShopConfirmData.h"
#include "ui/goods/StickerView.h"

REFLECT(StickerShopView, Component) {
    FIELDS(shelf, stickerTemplate);
}

void StickerShopView::OnFirstFrame() {
    // FillData also runs after the shelf's own read. Following the data covers changes that other
    // requests bring.
    Follow<ShopStickerListData>(this, &StickerShopView::FillData);
}

void StickerShopView::OnEnabled() {
    OnRefresh(); // the stored prices may be outdated
}

void StickerShopView::OnRefresh() {
    const auto createRequests = [] {
        // Both lists are needed, because FillData leaves out the stickers that the player owns.
        return std::vector{StoreActions::GetShopStickers(), StoreActions::GetOwnedStickers()};
    };
    shelf->Read(createRequests, {this, &StickerShopView::FillData});
}

void StickerShopView::FillData() {
    const auto stickers = GameServerAPI::Store()->GetShopStickers()->GetNotOwnedItems();
    const auto showSticker = [this](StickerView& view, const ShopStickerData& sticker) {
        view.Setup(sticker);
        // Views are reused, so the handler is set rather than added. It asks the clicked view for
        // its sticker, which may have changed since.
        view.onClick.Set(this, [this](StickerView* clicked) { AskToBuy(clicked->GetData()); });
    };
    CommonUtil::ShowCachedViews(stickerTemplate, stickers, views, showSticker);
    shelf->SetFilled(!stickers.empty());
}

void StickerShopView::AskToBuy(const ShopStickerData& sticker) {
    static constexpr LocText::Text desc{"locid.shop.sticker.desc",
                                        "Use Sticker to express your emotion in battles"};
    // The callback holds its own copy of the sticker, because the list may be filled anew while
    // the question is open.
    const ShopConfirmData question{.title = sticker.GetConditionText(),
                                   .desc = desc(),
                                   .rarity = sticker.rarity,
                                   .sprite = UIHelper::Assets().GetSticker(sticker),
                                   .price = {CurrencyId::gold, static_cast<double>(sticker.price)},
                                   .callback = {this, [this, sticker] { Buy(sticker); }}};
    UIManager::Instance()->Show(ViewNames::ShopConfirm, {.initData = question});
}

void StickerShopView::Buy(const ShopStickerData& sticker) {
    change.Send({StoreActions::GetShopStickers()}, {this, [this, sticker] { OnPriceRead(sticker); }});
}

void StickerShopView::OnPriceRead(const ShopStickerData& agreed) {
    const auto stickers = GameServerAPI::Store()->GetShopStickers();
    const ShopStickerData* current = stickers->shopEntries.Find(agreed.GetUuid());
    // The sticker is no longer in the shop's list.
    if (!current) return ToastHelper::Show(LocText::Wallet::FaultyOffer());
    // If the player agreed to 50 and the price is now 60, a new question shows 60, and agreeing to
    // it starts the same check again. A lower price is also asked about.
    if (current->price != agreed.price) {
        ToastHelper::Show(LocText::Wallet::PriceChanged());
        // Ask only while this page is visible. Otherwise, the question would appear on top of another one.
        if (GetObject()->IsActiveInTree()) AskToBuy(*current);
        return;
    }
    // A purchase changes these two: the owned stickers and the balance.
    const auto reread = [] {
        return StoreActions::ListActions({StoreActions::GetOwnedStickers(), StoreActions::GetCurrencies()});
    };
    // The request contains the sticker's condition and name but no price, which is why the price
    // is compared first.
    change.Send({StoreActions::BuySticker(agreed.condition, agreed.name)}, {this, &StickerShopView::OnBought},
                {.reread = reread, .rereadsAfterRefusal = true});
}

void StickerShopView::OnBought() {
    ToastHelper::Show(LocText::Success());
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
}
