#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/goods/InventoryViewData.h"

class ArtifactsInventory;
class GearsInventory;
class ToggleGroup;

/// The player's inventory, with tabs for artifacts, gears and stickers. Other screens can open it to let the
/// player pick an item for a team.
class InventoryView : public ViewOf<InventoryViewData> {
public:
    using ViewData = InventoryViewData;

protected:
    void OnBeforeShow(const ViewData& data) override;
    void OnRefresh() override;

private:
    friend Reflection;

    Ref<ToggleGroup> tabs;
    Ref<ArtifactsInventory> artifactsInventory;
    Ref<GearsInventory> gearsInventory;
};
