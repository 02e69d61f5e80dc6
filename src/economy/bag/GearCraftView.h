#pragma once

#include "economy/bag/GearPanel.h"

#include <vector>

class Button;
class EnumSelector;
class GearView;
class PriceView;

/// Crafts a new gear of the selected type and level from dust and gems.
class GearCraftView : public GearPanel {
public:
    void OnClickCraft();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnTypeSelected() override { UpdateUI(); }

private:
    friend Reflection;

    int GetLevel() const;
    void UpdateUI();
    static void ShowCraftResult(const std::string& type, int level);

    Ref<EnumSelector> levelSelector;
    /// The price in dust, then in gems.
    std::vector<Ref<PriceView>> materialViews;
    Ref<GearView> dest;
    Ref<Button> buttonCraft;
};
