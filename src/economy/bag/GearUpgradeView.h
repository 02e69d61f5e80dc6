#pragma once

#include "economy/bag/GearPanel.h"
#include "engine/core/Task.h"

#include <optional>

class Button;
class EntryList;
class GearView;
class Label;
class PriceView;
struct GearRecord;

/// Merges two equal gears into one of the next level. This may fail, so the page shows the chance.
class GearUpgradeView : public GearPanel {
public:
    /// Puts the gear into an empty slot, or removes it from its slot, like a tap in the list.
    void ToggleGear(const GearRecord& gear);

    void OnClickUpgrade();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnTypeSelected() override;

private:
    friend Reflection;

    /// Shows the gears loaded so far, and all of them once loading is done. Another page may have
    /// started the loading.
    Task<> Load();
    void OnGearsChanged();
    void FillData();
    void ResetSlots();
    void OnClickGear(GearView* card);
    void OnUpgraded(bool hasSucceeded);

    void UpdateUI();
    void UpdateCard(GearView& card) const;
    void UpdateOffer(const GearRecord& gear);
    /// The gear in the first filled slot, or nothing if both are empty.
    const std::optional<GearRecord>& GetChosenGear() const;

    Ref<EntryList> list;
    Ref<GearView> source1;
    Ref<GearView> source2;
    Ref<GearView> dest;

    Ref<SceneObject> hint;  ///< shown until a gear is chosen
    Ref<SceneObject> offer; ///< the chance and the price, shown once a gear is chosen
    Ref<Label> baseRateText;
    Ref<Label> totalRateText;
    Ref<PriceView> costView;
    Ref<Button> buttonUpgrade;
};
