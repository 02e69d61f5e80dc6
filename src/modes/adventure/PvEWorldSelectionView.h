#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/framework/ViewOf.h"

class Label;
class PvEWorldCellView;
struct CampaignWorldData;

/// The worlds of the adventure, one at a time, to be turned by the arrows or a swipe. Behind the last one
/// lies what nobody has discovered. It is opened with the number of stages that the player has cleared.
class PvEWorldSelectionView : public ViewOf<int>, public IDrag {
public:
    // For the layout
    void OnNextButtonClicked();
    void OnPreviousButtonClicked();

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnBeforeShow(const int& cleared) override;

private:
    friend Reflection;

    /// None behind the last.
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

    Ref<PvEWorldCellView> worldCellView; ///< the one that is seen
    int currentIdx = 0;
    int stagesCleared = 0;
    // Of a swipe: where finger and picture began, and how far the finger has gone
    float dragStartX = 0;
    Vec2 dragStartPosition;
    float deltaChange = 0;
};
