#pragma once

#include "models/economy/ShopData.h"
#include "ui/framework/ViewOf.h"
#include "ui/goods/StoreViewData.h"

#include <vector>

class Label;
class Shelf;
class StoreItemView;

/// The publisher's store, whose articles are paid from the player's wallet. It is a section of the shop, and
/// also a screen of its own for gifts to other players.
class StoreView : public ViewOf<StoreViewData> {
public:
    void Open(const StoreViewData& data);
    /// Reloads the articles.
    void OnRefresh() override;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const StoreViewData& data) override { Open(data); }

private:
    friend Reflection;

    void FillData();
    /// Asks the player to confirm the purchase at the price in `article`.
    void AskToBuy(const ShopItemOffer& article, const std::string& recipient);
    void Buy(const ShopItemOffer& article, const std::string& recipient);

    // Only set if the store is a screen of its own
    Ref<Label> textTitle;
    Ref<Label> textUserId;
    Ref<Shelf> shelf;
    Ref<StoreItemView> articleTemplate;
    std::vector<Ref<StoreItemView>> views;
    std::string recipientId; ///< the player who gets the articles
    std::shared_ptr<const StoreData> shownData;
};
