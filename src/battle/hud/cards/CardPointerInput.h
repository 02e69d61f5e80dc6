#pragma once

#include "battle/hud/cards/CardLayerController.h"

/// Lets the player play cards. The card under the finger is shown enlarged, and one that is dragged
/// out of the hand and released is played. If the hand has too many cards, the released card is chosen
/// for dismissal instead.
class CardPointerInput : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override { LoseFocus(); }

private:
    using CardPtr = CardLayerController::CardPtr;

    void OnPointerDown(Vec2 pixel);
    void OnPointerDrag(Vec2 pixel);
    void OnPointerUp(Vec2 pixel);

    void Focus(const CardPtr& card, Vec2 pixel);
    void LoseFocus();
    void ShowFocusedCard() const;
    bool CanKeepFocus() const;
    bool CanDrag() const;
    /// Whether the finger moves out of the hand, rather than along it to look at other cards.
    bool IsPulledOut(Vec2 pixel) const;
    /// Whether releasing the finger here plays the focused card.
    bool IsOverField(Vec2 pixel) const;
    void BeginDrag(Vec2 pixel);
    void Follow(Vec2 pixel);
    void EndDrag();
    /// Returns a card that was chosen for dismissal to the hand, and continues dragging it.
    void DragBackToHand(Vec2 pixel);

    Ref<CardLayerController> cardLayer;
    CardPtr focused;             ///< null while no finger touches the hand
    Vec2 focusStart;             ///< where the finger first touched the focused card
    CardPtr cardToReturn;        ///< a card chosen for dismissal that the finger has pressed
    Ref<CommonCard> draggedView; ///< the focused card's view while it is being dragged
    Vec2 dragOffset;             ///< the distance from the finger to the dragged card, in pixels
    int fingerId = -1;
};
