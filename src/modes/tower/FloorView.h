#pragma once

#include "modes/tower/FloorEntry.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class DebuffView;
class Label;
class StatMultiplierView;
class Vexo2dSkeletonGraphic;

/// A floor of the tower with its enemies. Stars show how many difficulties the player has won.
class FloorView : public DynamicScrollerCellView {
public:
    virtual void Setup(const FloorEntry& entry);

    /// Returns the floor's index, or 0 if no floor is shown.
    int GetIndex() const { return data.floor ? data.floor->index : 0; }
    void SetSelected(bool value);
    /// Called with the floor's index.
    Event<int> onClick;

protected:
    const FloorEntry& GetData() const { return data; }

private:
    friend Reflection;

    void OnClick() { onClick(GetIndex()); }
    void ShowEnemies();

    Ref<Label> textName;
    std::vector<Ref<Vexo2dSkeletonGraphic>> enemyViews;
    std::vector<Ref<SceneObject>> stars; ///< placeholders, one per difficulty; each contains its star
    Ref<SceneObject> objSelected;
    Ref<SceneObject> objLocked;
    Ref<SceneObject> objHasDebuff;
    // Only in FloorDetailView
    Ref<StatMultiplierView> statMultiplierView;
    std::vector<Ref<DebuffView>> debuffViews;
    // Only in the list: the parts above the highest floor and below the lowest
    Ref<SceneObject> top;
    Ref<SceneObject> ground;

    FloorEntry data;
};
