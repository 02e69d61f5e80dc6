#include "battle/flow/SyncActionPlayer.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/net/RustBattleState.h"
#include "content/cards/BattleCardInfo.h"

#include <cstdlib>

namespace {

template <class... F>
struct Overloaded : F... {
    using F::operator()...;
};

/// These are seen only when the cards before them lie still.
bool NeedsCalm(const SyncActionInfo& action) {
    return std::holds_alternative<SyncAction::DisableCard>(action) ||
           std::holds_alternative<SyncAction::UpdateArmor>(action) ||
           std::holds_alternative<SyncAction::SyncEnergy>(action);
}

} // namespace

SyncActionPlayer::SyncActionPlayer(BattleContext& context)
    : context(context) {
    // What belongs to a turn comes with it, whatever else waits.
    BattleEventBus::AddListener(BattleEventId::OnApplyLateSyncPlayerState, this, &SyncActionPlayer::Play);
}

void SyncActionPlayer::Step() {
    std::deque<SyncActionInfo>& actions = context.syncActions;
    if (context.cards.IsBusy() || actions.empty()) return;
    do {
        const SyncActionInfo action = std::move(actions.front());
        actions.pop_front();
        Play(action);
    } while (!actions.empty() && !NeedsCalm(actions.front()));
    context.SyncPlayableCards();
}

/// What a fighter's picked cards are going to give it.
void SyncActionPlayer::ShowPicks(const std::string& fighterId) const {
    const BattleCards& cards = context.battle.GetCards();
    BattleEventBus::Dispatch(BattleEventId::OnSetCharacterArmor,
                             FighterArmorInfo{{fighterId, cards.GetPendingDefense(fighterId), true}});
    BattleEventBus::Dispatch(
        BattleEventId::OnSetCharacterTemporaryDamage,
        FighterTemporaryDamageInfo{{fighterId, cards.GetPendingAttack(fighterId), true}});
}

void SyncActionPlayer::Play(const SyncActionInfo& action) {
    const BattleConfig& config = context.config;
    const bool isReported = !config.IsWatching() && !config.isPvE;
    const auto report = [&](auto event, const BattleCardInfo& card) {
        AnalyticManager::AddTrackEvent(event(config.GetBattleHeader().uuid, std::atoi(card.uniqueId.c_str()),
                                             card.vexoId, context.battle.LastRoundIndex(), card.cardSprite));
    };
    const auto isForeign = [&](const BattleCardInfo& card) {
        return !config.IsWatching() && card.team != config.mainViewTeam;
    };
    std::visit(
        Overloaded{[&](const SyncAction::DrawCard& draw) {
                       const auto card = BattleCards::Find(draw.card);
                       // It may have been picked, also on an earlier line. What others pick is a secret.
                       if (card && !isForeign(*card) && context.phase <= PlayerPhase::Inputing)
                           ShowPicks(card->vexoId);
                       if (card && isReported) report(&AnalyticsEvents::DealCard, *card);
                       context.cards.OnDrawCard(draw.card);
                       if (!card) return;
                       const int left = context.battle.GetCards().GetDeckCount(card->team);
                       BattleEventBus::Dispatch(BattleEventId::OnUpdateSecretCardCount,
                                                TeamValueInfo{card->team, left});
                       // Players are told before how many they get, unless they have just come back.
                       if (config.isObserver || context.phase <= PlayerPhase::Inputing)
                           BattleEventBus::Dispatch(
                               BattleEventId::OnUpdateActiveCardCount,
                               TeamValueInfo{card->team, context.battle.GetActiveCardCount(card->team)});
                   },
                   [&](const SyncAction::PickCard& pick) {
                       const auto card = BattleCards::Find(pick.card);
                       if (!card || isForeign(*card)) return;
                       ShowPicks(card->vexoId);
                       context.cards.OnPickCard(pick.card);
                   },
                   [&](const SyncAction::DropCard& drop) {
                       const auto card = BattleCards::Find(drop.card);
                       if (!config.IsWatching() && (!card || isForeign(*card))) return;
                       if (isReported) report(&AnalyticsEvents::DropCard, *card);
                       context.cards.OnDropCard(drop.card);
                       if (!card) return;
                       const int discarded = context.battle.GetCards().GetDiscardCount(card->team);
                       BattleEventBus::Dispatch(BattleEventId::OnUpdateDiscardCardCount,
                                                TeamValueInfo{card->team, discarded});
                   },
                   [&](const SyncAction::DisableCard& disable) {
                       context.cards.OnDisableCard(disable.card, disable.isDisabled);
                   },
                   [](const SyncAction::UpdateArmor& update) {
                       BattleEventBus::Dispatch(BattleEventId::OnSetCharacterArmor,
                                                FighterArmorInfo{{update.fighter, update.armor, true}});
                   },
                   [](const SyncAction::SyncEnergy& sync) {
                       BattleEventBus::Dispatch(BattleEventId::OnUpdateEnergy,
                                                TeamValueInfo{sync.team, sync.energy});
                   },
                   [](const SyncAction::CursedStatus& curse) {
                       BattleEventBus::Dispatch(
                           BattleEventId::OnUpdateCursed,
                           RustCursedState{.fid = curse.fighter,
                                           .overrideSpriteName =
                                               RustBattleState::GetArtifactSpriteName(curse.cursedType, 1),
                                           .overrideTurnLeft = curse.turnsLeft});
                   }},
        action);
}
