#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <variant>

struct ICardInfo;

// Commands for the enlarged card above the hand, sent as BattleEventId::FocusingCard.

/// Shows a card, which moves and grows from its place in the hand to where it can be read.
struct CardMotionParams {
    std::shared_ptr<const ICardInfo> cardInfo;
    Vec2 initPosition; ///< in world coordinates, like `targetPosition`
    Vec2 targetPosition;
    float initScale = 1;
    float targetScale = 1.3f;
    float duration = 0.25f;
};
/// Fades the card out.
struct CardDismissMotion {};
/// Hides the card at once, because the card in the hand is being dragged.
struct CardHideMotion {};

using CardMotion = std::variant<CardMotionParams, CardDismissMotion, CardHideMotion>;
