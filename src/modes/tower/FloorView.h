#pragma once

#include "modes/tower/FloorEntry.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class DebuffView;
class Label;
class StatMultiplierView;
class Vexo2dSkeletonGraphic;

/// A storey of the tower, with whoever looks out of its windows. Stars tell which difficulties are won.
class FloorView : public DynamicScrollerCellView {
public:
    virtual void Setup(const FloorEntry& entry);

    /// 0 while it shows none.
    int GetIndex() const { return data.floor ? data.floor->index : 0; }
    void SetSelected(bool value);
    /// Tells the floor's index.
    Event<int> onClick;

protected:
    const FloorEntry& GetData() const { return data; }

private:
    friend Reflection;

    void OnClick() { onClick(GetIndex()); }
    void ShowEnemies();

    Ref<Label> textName;
    std::vector<Ref<Vexo2dSkeletonGraphic>> enemyViews;
    std::vector<Ref<SceneObject>> stars; ///< The places for them, each with the star that is earned.
    Ref<SceneObject> objSelected;
    Ref<SceneObject> objLocked;
    Ref<SceneObject> objHasDebuff;
    // Only beside the list
    Ref<StatMultiplierView> statMultiplierView;
    std::vector<Ref<DebuffView>> debuffViews;
    // Only in the list: what stands on the last floor and lies below the first.
    Ref<SceneObject> top;
    Ref<SceneObject> ground;

    FloorEntry data;
};
