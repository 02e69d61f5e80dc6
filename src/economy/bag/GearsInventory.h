#pragma once

#include "economy/bag/InventoryPage.h"
#include "ui/goods/GearView.h"

class Button;
class GearUpgradeView;

/// The player's gears, and the benches at which they are made.
class GearsInventory : public InventoryPage<GearView, GearRecord> {
public:
    void Show() override;
    void SetOnSelect(const Callback<const GearRecord&>& callback);

    /// Goes to the bench with the chosen gear.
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

    Ref<SceneObject> growing; ///< What the chosen one can become.
    Ref<GearView> nextView;
    Ref<SceneObject> maxLevelObject;
    Ref<Button> buttonUpgrade;
    Ref<GearUpgradeView> upgradeView;
};
