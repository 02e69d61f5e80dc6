#pragma once

#include "battle/hud/cards/ICardHolder.h"
#include "engine/core/Component.h"

/// A row of cards that are about to be played, or are being played.
class PendingCardHolder : public Component, public ICardHolder {
public:
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;

protected:
    void OnChildrenChanged() override { wayLeft = 1; }
    void OnFrame() override;

private:
    friend Reflection;

    float itemWidth = 135; ///< the maximum distance between cards
    float wayLeft = 0;     ///< the fraction of their way that the cards still have to move
};

/// The cards that are being played, each on its team's side.
class CastingCardHolder : public Component, public ICardHolder {
public:
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;

    int leftTeam = 0;

private:
    friend Reflection;

    Ref<PendingCardHolder> left;
    Ref<PendingCardHolder> right;
};
