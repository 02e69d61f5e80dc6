#pragma once

#include "battle/hud/cards/CardMotion.h"
#include "engine/animation/TweenSequence.h"
#include "engine/core/Component.h"

class CanvasGroup;
class CardBattleCardDescription;
class CommonCard;

/// The enlarged card above the hand, for reading the one under the player's finger.
class CardTransitionController : public Component {
protected:
    void OnFirstFrame() override;

private:
    void Play(const CardMotionParams& motion);
    void Play(const CardDismissMotion&);
    void Play(const CardHideMotion&);
    /// Returns the position closest to the motion's target at which the whole card is on screen.
    Vec2 GetTargetOnScreen(const CardMotionParams& motion) const;
    void ShowDescription();
    bool IsShown() const;

    Ref<CommonCard> card;
    Ref<CanvasGroup> canvasGroup;
    Ref<CardBattleCardDescription> cardDescription;
    Tween animation;
};
