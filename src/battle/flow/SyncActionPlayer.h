#pragma once

#include "app/analytics/AnalyticsEvents.h"
#include "battle/flow/BattleContext.h"

class BattleCardInfo;

/// Shows changes of hands, energy and armor in the order in which they happened.
class SyncActionPlayer : public Object {
public:
    explicit SyncActionPlayer(BattleContext& context);

    /// Called once per frame. Shows as many changes as can be seen at the same time.
    void Step();

private:
    void Play(const SyncActionInfo& action);
    void Show(const SyncAction::DrawCard& draw) const;
    void Show(const SyncAction::PickCard& pick) const;
    void Show(const SyncAction::DropCard& drop) const;
    void Show(const SyncAction::DisableCard& disable) const;
    void Show(const SyncAction::UpdateArmor& update) const;
    void Show(const SyncAction::SyncEnergy& sync) const;
    void Show(const SyncAction::CursedStatus& curse) const;
    void ShowCardCounts(int team) const;
    void ShowPicks(const std::string& fighterId) const;

    /// Whether this card belongs to the opponent, whose picks are hidden. Watchers see all cards.
    bool IsSecret(const BattleCardInfo& card) const;
    /// Reports a card to analytics, but only in battles between players. `createEvent` is DealCard or
    /// DropCard of AnalyticsEvents.
    void Report(const BattleCardInfo& card, decltype(AnalyticsEvents::DealCard)& createEvent) const;

    BattleContext& context;
};
