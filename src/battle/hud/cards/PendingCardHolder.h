#pragma once

#include "battle/hud/cards/ICardHolder.h"
#include "engine/core/Component.h"

/// A row of cards that wait, or are played.
class PendingCardHolder : public Component, public ICardHolder {
public:
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;

protected:
    void OnChildrenChanged() override { wayLeft = 1; }
    void OnFrame() override;

private:
    friend Reflection;

    float itemWidth = 135; ///< how far apart they lie at most
    float wayLeft = 0;     ///< the part of the way to their places that is left
};

/// The cards that are played, each on its team's side.
class CastingCardHolder : public Component, public ICardHolder {
public:
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;

    int leftTeam = 0;

private:
    friend Reflection;

    Ref<PendingCardHolder> left;
    Ref<PendingCardHolder> right;
};
