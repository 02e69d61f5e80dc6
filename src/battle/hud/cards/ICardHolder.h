#pragma once

#include "engine/core/Math.h"

class BattleCardInfo;
class CommonCard;

/// A place on screen that takes cards: a hand, the row of picked ones, the slot of the card that is played.
/// It owns none; the CardLayerController moves them from one to the next.
class ICardHolder {
public:
    virtual ~ICardHolder() = default;

    /// The card glides to its place from where it was seen last, a point of the world; without one from the
    /// deck.
    virtual void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) = 0;
};
