#pragma once

#include "battle/hud/cards/CardLayerController.h"

/// How the player plays his cards: a card under the finger is shown large, and one that is dragged out of the
/// hand and let go is played. While there are too many cards, it goes to those that are thrown away instead.
class CardPointerInput : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override { LoseFocus(); }

private:
    using CardState = CardLayerController::CardState;

    void OnPointerDown(Vec2 pixel);
    void OnPointerDrag(Vec2 pixel);
    void OnPointerUp(Vec2 pixel);

    void Focus(const CardState& card, Vec2 pixel);
    void LoseFocus();
    void ShowFocusedCard() const;
    bool CanKeepFocus() const;
    bool CanDrag() const;
    /// Rather than along the hand, to look at the next card.
    bool IsPulledOut(Vec2 pixel) const;
    /// Whether the focused card is played when it is let go here.
    bool IsOverField(Vec2 pixel) const;
    void BeginDrag(Vec2 pixel);
    void Follow(Vec2 pixel);
    void EndDrag();
    /// Takes back a card that was to be thrown away.
    void DragBackToHand(Vec2 pixel);

    Ref<CardLayerController> cardLayer;
    CardState focused;           ///< none while no finger is down
    Vec2 focusStart;             ///< where the finger came upon it
    CardState cardToReturn;      ///< one to be thrown away, under the finger since that is down
    Ref<CommonCard> draggedView; ///< the focused card's view, while it follows the finger
    Vec2 dragOffset;             ///< how many pixels it still lies off the finger
    int fingerId = -1;
};
