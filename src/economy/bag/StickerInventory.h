#pragma once

#include "economy/bag/InventoryPage.h"
#include "ui/goods/StickerView.h"

/// The player's stickers, with buttons that choose which ones appear in battles.
class StickerInventory : public InventoryPage<StickerView, ShopStickerData> {
protected:
    void OnFirstFrame() override;
    bool IsOutdated() const override;
    void Read() override;
    void FillData() override;
    std::string GetKey(const ShopStickerData& item) const override { return item.GetUuid(); }

private:
    friend Reflection;
};
