#pragma once

#include "economy/bag/InventoryPage.h"
#include "ui/goods/ArtifactView.h"

/// The player's artifacts. When picking one for a team, the player can also pick none.
class ArtifactsInventory : public InventoryPage<ArtifactView, ArtifactItem> {
public:
    void SetOnSelect(const Callback<const ArtifactItem*>& callback);

    /// Called by the layout.
    void OnClickSelectNone() { onSelect(nullptr); }

protected:
    void OnFirstFrame() override;
    bool IsOutdated() const override;
    void Read() override;
    void FillData() override;
    std::string GetKey(const ArtifactItem& item) const override { return item.id; }

private:
    friend Reflection;

    Ref<SceneObject> buttonSelectNone;
    Callback<const ArtifactItem*> onSelect;
};
