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

/// Makes one gear of the next level out of two that are alike. It may fail, and says how likely it is.
class GearUpgradeView : public GearPanel {
public:
    /// As if the player had touched it in the list.
    void ToggleGear(const GearRecord& gear);

    void OnClickUpgrade();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnTypeSelected() override;

private:
    friend Reflection;

    /// Shows what is known, and what comes: somebody else may have begun to read it.
    Task<> Load();
    void OnGearsChanged();
    void FillData();
    void ResetSlots();
    void OnClickGear(GearView* card);
    void OnUpgraded(bool hasSucceeded);

    void UpdateUI();
    void UpdateCard(GearView& card) const;
    void UpdateOffer(const GearRecord& gear);
    /// What the slots have in common.
    const std::optional<GearRecord>& GetChosenGear() const;

    Ref<EntryList> list;
    Ref<GearView> source1;
    Ref<GearView> source2;
    Ref<GearView> dest;

    Ref<SceneObject> hint;  ///< What to do, until a gear is chosen.
    Ref<SceneObject> offer; ///< Chance and price, from then on.
    Ref<Label> baseRateText;
    Ref<Label> totalRateText;
    Ref<PriceView> costView;
    Ref<Button> buttonUpgrade;
};
