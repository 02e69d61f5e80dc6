#pragma once

#include "economy/bag/GearPanel.h"

#include <vector>

class Button;
class EnumSelector;
class GearView;
class PriceView;

/// Makes a new gear of the chosen type and level out of dust and gems.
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
    /// The dust, and the gems.
    std::vector<Ref<PriceView>> materialViews;
    Ref<GearView> dest;
    Ref<Button> buttonCraft;
};
