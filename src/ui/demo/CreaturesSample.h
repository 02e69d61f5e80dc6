#pragma once

#include "ui/widgets/lists/DynamicScroller.h"

class CommonVexoAvatar;
class FullVexoAvatar;
class Label;
class Vexo2dSkeletonGraphic;

/// Fills the Widgets scene's page with avatars in all their states, and with a long list of avatars.
class CreaturesSample : public Component, public IDynamicScrollerDelegate {
public:
    int GetCellCount(DynamicScroller&) override { return 1000; }
    float GetCellSize(DynamicScroller&, int) override { return 236; }
    DynamicScrollerCellView* GetCellView(DynamicScroller& scroller, int index) override;

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void Fill();
    void ShowStates();
    void Choose(int index);

    Ref<SceneObject> states;
    Ref<FullVexoAvatar> known;
    Ref<FullVexoAvatar> unknown;
    Ref<Vexo2dSkeletonGraphic> lively;
    Ref<DynamicScroller> creatures;
    Ref<CommonVexoAvatar> entryTemplate;
    Ref<Label> choice;

    int chosenIndex = -1;
};
