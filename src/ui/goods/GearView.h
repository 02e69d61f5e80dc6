#pragma once

#include "ui/goods/BaseGearView.h"

#include <vector>

/// A gear as a card with all its details: in lists, as the selected one, and as the input or output of
/// crafting. Without a gear, it is an empty slot.
class GearView : public BaseGearView {
public:
    void Setup(const std::optional<GearRecord>& gear) override;

    bool IsSelected() const;
    void SetSelected(bool value);
    /// A gear that can't be used now is faded, and ignores touches. The layout needs a CanvasGroup for this.
    void SetUsable(bool isUsable);

    Event<GearView*> onClick;
    /// The player has removed the gear. Passes that gear.
    Event<GearView*, const GearRecord&> onClear;
    /// Called if the player picks the gear. If it isn't set, there's no button for that.
    Callback<const GearRecord&> onSelect;

    // Called by the layout
    void OnClick() { onClick(this); }
    void OnClickClear();
    void OnSelect();

private:
    friend Reflection;

    void FillStats();

    Ref<SceneObject> selectedObject;
    // Optional in layouts
    Ref<SceneObject> emptyObject;
    Ref<SceneObject> buttonClear;
    Ref<SceneObject> buttonSelect;
    Ref<Label> fullLevelText;
    Ref<Label> nameText;
    Ref<Label> descriptionText;
    Ref<Label> bonusText;
    Ref<Label> successRateText;
    Ref<Label> finalSuccessRateText;
    /// One row for each stat that the gear changes, with an icon and a number.
    std::vector<Ref<SceneObject>> statViews;
};
