#pragma once

#include "models/economy/ShopData.h"
#include "ui/framework/ViewOf.h"
#include "ui/goods/StoreViewData.h"

#include <vector>

class Label;
class Shelf;
class StoreItemView;

/// The maker's store, whose articles are paid from the player's wallet: a part of the shop, and a screen of
/// its own for gifts to somebody else.
class StoreView : public ViewOf<StoreViewData> {
public:
    void Open(const StoreViewData& data);
    /// Reads the articles anew.
    void OnRefresh() override;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const StoreViewData& data) override { Open(data); }

private:
    friend Reflection;

    void FillData();
    /// The player agrees to the price that he sees now.
    void AskToBuy(const ShopItemOffer& article, const std::string& recipient);
    void Buy(const ShopItemOffer& article, const std::string& recipient);

    // Only on the screen of its own
    Ref<Label> textTitle;
    Ref<Label> textUserId;
    Ref<Shelf> shelf;
    Ref<StoreItemView> articleTemplate;
    std::vector<Ref<StoreItemView>> views;
    std::string recipientId; ///< Who gets what is bought.
    std::shared_ptr<const StoreData> shownData;
};
