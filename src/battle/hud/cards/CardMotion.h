#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <variant>

struct ICardInfo;

// What the large card over the hand is to do, sent as BattleEventId::FocusingCard.

/// Shows a card: it grows from where it lies in the hand to where it can be read.
struct CardMotionParams {
    std::shared_ptr<const ICardInfo> cardInfo;
    Vec2 initPosition; ///< of the world, as the next
    Vec2 targetPosition;
    float initScale = 1;
    float targetScale = 1.3f;
    float duration = 0.25f;
};
/// It fades away.
struct CardDismissMotion {};
/// It is gone at once, since the card itself is dragged.
struct CardHideMotion {};

using CardMotion = std::variant<CardMotionParams, CardDismissMotion, CardHideMotion>;
