#pragma once

#include "ui/goods/BaseGearView.h"

#include <vector>

/// A gear as a card with all that is known of it: in lists, as the chosen one, and as what a craft takes or
/// gives. Without a gear it is an empty place.
class GearView : public BaseGearView {
public:
    void Setup(const std::optional<GearRecord>& gear) override;

    bool IsSelected() const;
    void SetSelected(bool value);
    /// One that can't be used now is pale and takes no touches. Needs a CanvasGroup beside it.
    void SetUsable(bool isUsable);

    Event<GearView*> onClick;
    /// With the gear that it held.
    Event<GearView*, const GearRecord&> onClear;
    /// Where the player chooses one; without it there is no such button.
    Callback<const GearRecord&> onSelect;

    // For the layout
    void OnClick() { onClick(this); }
    void OnClickClear();
    void OnSelect();

private:
    friend Reflection;

    void FillStats();

    Ref<SceneObject> selectedObject;
    // A card has what its layout gives it.
    Ref<SceneObject> emptyObject;
    Ref<SceneObject> buttonClear;
    Ref<SceneObject> buttonSelect;
    Ref<Label> fullLevelText;
    Ref<Label> nameText;
    Ref<Label> descriptionText;
    Ref<Label> bonusText;
    Ref<Label> successRateText;
    Ref<Label> finalSuccessRateText;
    /// A row for each stat that it changes: a picture and a number.
    std::vector<Ref<SceneObject>> statViews;
};
