#pragma once

#include "engine/core/Component.h"
#include "models/economy/ShopStickerListData.h"
#include "ui/framework/ServerChange.h"

#include <vector>

class Shelf;
class StickerView;

/// The stickers that the player doesn't have yet, for gold. A part of the shop.
class StickerShopView : public Component {
public:
    /// Reads them anew; for the screen around it.
    void OnRefresh();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void FillData();
    void AskToBuy(const ShopStickerData& sticker);
    void Buy(const ShopStickerData& sticker);
    /// The server takes its own price, so it must still be the one that the player has agreed to.
    void OnPriceRead(const ShopStickerData& agreed);
    void OnBought();

    Ref<Shelf> shelf;
    Ref<StickerView> stickerTemplate;
    std::vector<Ref<StickerView>> views;
    ServerChange change;
};
