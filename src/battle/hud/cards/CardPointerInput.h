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

    void Focus(const CardState& card);
    void LoseFocus();
    void ShowFocus() const;
    bool CanDrag() const;
    void BeginDrag(Vec2 pixel);
    void EndDrag();

    Ref<CardLayerController> cards;
    CardState focused;       ///< none while no finger is down
    Ref<CommonCard> dragged; ///< its view, while it follows the finger
    int finger = -1;
};
