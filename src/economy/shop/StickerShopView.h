#pragma once

#include "engine/core/Component.h"
#include "models/economy/ShopStickerListData.h"
#include "ui/framework/ServerChange.h"

#include <vector>

class Shelf;
class StickerView;

/// The shop's section for stickers that the player doesn't own yet. They cost gold.
class StickerShopView : public Component {
public:
    /// Reloads the stickers. Called by the surrounding screen.
    void OnRefresh();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void FillData();
    void AskToBuy(const ShopStickerData& sticker);
    void Buy(const ShopStickerData& sticker);
    /// The server charges its current price, so buy only if that's still the price that the player agreed to.
    void OnPriceRead(const ShopStickerData& agreed);
    void OnBought();

    Ref<Shelf> shelf;
    Ref<StickerView> stickerTemplate;
    std::vector<Ref<StickerView>> views;
    ServerChange change;
};
