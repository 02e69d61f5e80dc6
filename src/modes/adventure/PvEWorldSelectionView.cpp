/*
 * Pages through the worlds with two picture cells that take turns: one slides out while the other
 * brings in the next world. Arrows and long swipes lead to Turn, which moves `currentIdx`, swaps
 * the cells and updates the texts. Short swipes, and turns beyond either end, lead to TurnBack.
 */
#include "modes/adventure/PvEWorldSelectionView.h"

#include "app/kit/Locator.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/battle/MorvaleCampaignData.h"
#include "modes/adventure/PvEWorldCellView.h"

#include <cmath>
#include <utility>

REFLECT(PvEWorldSelectionView, BaseUIView) {
    FIELDS(worldCellLeft, worldCellRight, btnNext, btnPrevious, worldNameText, processText);
    METHODS(OnNextButtonClicked, OnPreviousButtonClicked);
}

const CampaignWorldData* PvEWorldSelectionView::GetWorld(int index) {
    const auto* campaign = Locator<MorvaleCampaignData>::Instance();
    return campaign ? campaign->GetWorld(index) : nullptr;
}

void PvEWorldSelectionView::OnBeforeShow(const int& cleared) {
    stagesCleared = cleared;
    currentIdx = 0;
    // The right cell may still be visible from the last time the view was open.
    worldCellRight->Hide();
    worldCellView = worldCellLeft;
    ShowWorld();
}

void PvEWorldSelectionView::Turn(int step) {
    // Behind the last world, there is one more page, for the undiscovered ones.
    const bool canTurn = step < 0 ? currentIdx > 0 : GetWorld(currentIdx) != nullptr;
    if (!canTurn) return TurnBack();
    currentIdx += step;
    // Must come before the swap, while `worldCellView` is still the old picture.
    worldCellView->Hide();
    worldCellView = worldCellView == worldCellLeft ? worldCellRight : worldCellLeft;
    ShowWorld();
}

void PvEWorldSelectionView::TurnBack() {
    worldCellView->Show(GetWorld(currentIdx)); // it slides back from where it was dragged
}

void PvEWorldSelectionView::ShowWorld() {
    const CampaignWorldData* world = GetWorld(currentIdx);
    worldCellView->Show(world);
    btnPrevious->SetActive(currentIdx > 0);
    // The same condition as in Turn: the undiscovered page has no next one.
    btnNext->SetActive(world != nullptr);
    worldNameText->SetText(world ? world->name : "???");
    // Only the first world can be played so far.
    const int cleared = currentIdx == 0 ? stagesCleared : 0;
    processText->SetText(
        world ? LocText::Format("locid.pve.clearstatus", {cleared, static_cast<int>(world->stages.size())})
              : LocText::Get("locid.pve.undiscovered"));
}

void PvEWorldSelectionView::OnNextButtonClicked() {
    Turn(1);
}
void PvEWorldSelectionView::OnPreviousButtonClicked() {
    Turn(-1);
}

void PvEWorldSelectionView::OnBeginDrag(const PointerEvent& event) {
    dragStartX = event.GetPositionIn(*this).x;
    // OnDrag adds the whole distance to this fixed start, so the moves don't add up twice.
    dragStartPosition = worldCellView->GetRectTransform()->GetAnchoredPosition();
}

void PvEWorldSelectionView::OnDrag(const PointerEvent& event) {
    deltaChange = event.GetPositionIn(*this).x - dragStartX;
    worldCellView->GetRectTransform()->SetAnchoredPosition(dragStartPosition + Vec2{deltaChange, 0});
}

void PvEWorldSelectionView::OnEndDrag(const PointerEvent&) {
    constexpr float minDistance = 60;
    // Resetting the distance keeps it from counting in a later drag that ends without moving.
    const float distance = std::exchange(deltaChange, 0.0f);
    if (std::abs(distance) < minDistance) return TurnBack();
    // A swipe of 80 to the left gives -80 and leads to the next world; one of 40 is too short.
    Turn(distance < 0 ? 1 : -1);
}
