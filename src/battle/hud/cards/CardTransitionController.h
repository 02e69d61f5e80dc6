#pragma once

#include "battle/hud/cards/CardMotion.h"
#include "engine/animation/TweenSequence.h"
#include "engine/core/Component.h"

class CanvasGroup;
class CardBattleCardDescription;
class CommonCard;

/// The large card over the hand, on which the player reads what the one under his finger does.
class CardTransitionController : public Component {
protected:
    void OnFirstFrame() override;

private:
    void Play(const CardMotionParams& motion);
    void Play(const CardDismissMotion&);
    void Play(const CardHideMotion&);
    /// Where the whole card can be seen, as near to its target as may be.
    Vec2 GetTargetOnScreen(const CardMotionParams& motion) const;
    void ShowDescription();
    bool IsShown() const;

    Ref<CommonCard> card;
    Ref<CanvasGroup> canvasGroup;
    Ref<CardBattleCardDescription> cardDescription;
    Tween animation;
};
