#pragma once

#include "engine/core/Math.h"

class BattleCardInfo;
class CommonCard;

/// A place on screen for cards, such as a hand or the row of picked cards. Holders don't own the cards;
/// CardLayerController moves them from one holder to the next.
class ICardHolder {
public:
    virtual ~ICardHolder() = default;

    /// The card moves to its place from `from`, its last position in the world. If that is null, the holder
    /// decides where it starts.
    virtual void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) = 0;
};
