#pragma once

#include "economy/bag/InventoryPage.h"
#include "ui/goods/GearView.h"

class Button;
class GearUpgradeView;

/// The player's gears, with the pages that craft and upgrade them.
class GearsInventory : public InventoryPage<GearView, GearRecord> {
public:
    void Show() override;
    void SetOnSelect(const Callback<const GearRecord&>& callback);

    /// Opens the upgrade page with the selected gear.
    void OnClickUpgrade();

protected:
    void OnFirstFrame() override;
    bool IsOutdated() const override;
    void Read() override;
    void FillData() override;
    std::string GetKey(const GearRecord& item) const override { return item.id; }
    void OnItemChosen(const GearRecord& gear) override;

private:
    friend Reflection;

    void OnGearsChanged();

    Ref<SceneObject> growing; ///< the preview of the next level
    Ref<GearView> nextView;
    Ref<SceneObject> maxLevelObject;
    Ref<Button> buttonUpgrade;
    Ref<GearUpgradeView> upgradeView;
};
