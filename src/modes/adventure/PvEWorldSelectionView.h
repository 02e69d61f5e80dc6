#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/framework/ViewOf.h"

class Label;
class PvEWorldCellView;
struct CampaignWorldData;

/// The worlds of the adventure, one at a time. Arrows or a swipe lead to the next one; after the last,
/// there's an undiscovered one. Opened with the number of stages that the player has cleared.
class PvEWorldSelectionView : public ViewOf<int>, public IDrag {
public:
    // Called by the layout
    void OnNextButtonClicked();
    void OnPreviousButtonClicked();

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnBeforeShow(const int& cleared) override;

private:
    friend Reflection;

    /// Null after the last world.
    static const CampaignWorldData* GetWorld(int index);
    void Turn(int step);
    void TurnBack();
    void ShowWorld();

    Ref<PvEWorldCellView> worldCellLeft;
    Ref<PvEWorldCellView> worldCellRight;
    Ref<SceneObject> btnNext;
    Ref<SceneObject> btnPrevious;
    Ref<Label> worldNameText;
    Ref<Label> processText;

    Ref<PvEWorldCellView> worldCellView; ///< the visible one
    int currentIdx = 0;
    int stagesCleared = 0;
    // For a swipe: where the finger and the picture started, and how far the finger has moved
    float dragStartX = 0;
    Vec2 dragStartPosition;
    float deltaChange = 0;
};
