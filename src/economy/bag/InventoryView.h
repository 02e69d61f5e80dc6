#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/goods/InventoryViewData.h"

class ArtifactsInventory;
class GearsInventory;
class ToggleGroup;

/// The player's bag: artifacts, gears and stickers, a tab each. Whoever opens it for a team can choose one
/// there.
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
