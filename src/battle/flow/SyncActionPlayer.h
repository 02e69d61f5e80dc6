#pragma once

#include "app/analytics/AnalyticsEvents.h"
#include "battle/flow/BattleContext.h"

class BattleCardInfo;

/// Shows the changes of hands, energy and armor, in the order in which they came.
class SyncActionPlayer : public Object {
public:
    explicit SyncActionPlayer(BattleContext& context);

    /// Once a frame: as many as can be seen at the same time.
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
    void ShowPicks(const std::string& fighterId) const;

    /// Whether a player shows this card to its opponent only when it's played.
    bool IsSecret(const BattleCardInfo& card) const;
    /// `createEvent` is DealCard or DropCard of AnalyticsEvents. Only battles between players are reported.
    void Report(const BattleCardInfo& card, decltype(AnalyticsEvents::DealCard)& createEvent) const;

    BattleContext& context;
};
