#include "battle/flow/SyncActionPlayer.h"

#include "app/analytics/AnalyticManager.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/net/RustBattleState.h"
#include "content/cards/BattleCardInfo.h"

#include <cstdlib>

namespace {

/// These wait until the cards have stopped moving.
bool NeedsCalm(const SyncActionInfo& action) {
    return std::holds_alternative<SyncAction::DisableCard>(action) ||
           std::holds_alternative<SyncAction::UpdateArmor>(action) ||
           std::holds_alternative<SyncAction::SyncEnergy>(action);
}

} // namespace

SyncActionPlayer::SyncActionPlayer(BattleContext& context)
    : context(context) {
    // Changes that belong to a turn are shown with it, ahead of the queue.
    BattleEventBus::AddListener(BattleEventId::OnApplyLateSyncPlayerState, this, &SyncActionPlayer::Play);
}

void SyncActionPlayer::Step() {
    std::deque<SyncActionInfo>& actions = context.syncActions;
    if (context.cards.IsBusy() || actions.empty()) return;
    // Plays all actions up to the next one that has to wait for the cards to stop.
    do {
        const SyncActionInfo action = std::move(actions.front());
        actions.pop_front();
        Play(action);
    } while (!actions.empty() && !NeedsCalm(actions.front()));
    context.SyncPlayableCards();
}

void SyncActionPlayer::Play(const SyncActionInfo& action) {
    std::visit([this](const auto& one) { Show(one); }, action);
}

bool SyncActionPlayer::IsSecret(const BattleCardInfo& card) const {
    return !context.config.IsWatching() && card.team != context.config.mainViewTeam;
}

void SyncActionPlayer::Show(const SyncAction::DrawCard& draw) const {
    const auto card = BattleCards::Find(draw.card);
    // If the card returns to the hand, its fighter has one pick fewer, so the values of the picks are shown
    // again. Opponents' picks are secret.
    if (card && !IsSecret(*card) && context.phase <= PlayerPhase::Inputing) ShowPicks(card->vexoId);
    if (card) Report(*card, AnalyticsEvents::DealCard);
    context.cards.OnDrawCard(draw.card);
    if (card) ShowCardCounts(card->team);
}

/// Shows how many cards a team has in its deck and in its hand.
void SyncActionPlayer::ShowCardCounts(int team) const {
    const int deckCount = context.battle.GetCards().GetDeckCount(team);
    BattleEventBus::Dispatch(BattleEventId::OnUpdateSecretCardCount,
                             TeamValueInfo{.teamNo = team, .value = deckCount});
    // In the player's own battles, the server announces how many cards the hands will have in the next round.
    // This may arrive while the turns are still being played, so it isn't shown before that round starts.
    // Observers get no such announcement: their cards are counted.
    if (!context.config.isObserver && context.phase > PlayerPhase::Inputing) return;
    const int handCount = context.battle.GetActiveCardCount(team);
    BattleEventBus::Dispatch(BattleEventId::OnUpdateActiveCardCount,
                             TeamValueInfo{.teamNo = team, .value = handCount});
}

void SyncActionPlayer::Show(const SyncAction::PickCard& pick) const {
    const auto card = BattleCards::Find(pick.card);
    if (!card || IsSecret(*card)) return;
    ShowPicks(card->vexoId);
    context.cards.OnPickCard(pick.card);
}

void SyncActionPlayer::Show(const SyncAction::DropCard& drop) const {
    const auto card = BattleCards::Find(drop.card);
    const bool isSecret = !card || IsSecret(*card);
    if (isSecret && !context.config.IsWatching()) return;
    if (card) Report(*card, AnalyticsEvents::DropCard);
    context.cards.OnDropCard(drop.card);
    if (!card) return;
    const int discardCount = context.battle.GetCards().GetDiscardCount(card->team);
    BattleEventBus::Dispatch(BattleEventId::OnUpdateDiscardCardCount,
                             TeamValueInfo{.teamNo = card->team, .value = discardCount});
}

void SyncActionPlayer::Show(const SyncAction::DisableCard& disable) const {
    context.cards.OnDisableCard(disable.card, disable.isDisabled);
}

void SyncActionPlayer::Show(const SyncAction::UpdateArmor& update) const {
    BattleEventBus::Dispatch(
        BattleEventId::OnSetCharacterArmor,
        FighterArmorInfo{{.fighterId = update.fighter, .val = update.armor, .isSync = true}});
}

void SyncActionPlayer::Show(const SyncAction::SyncEnergy& sync) const {
    BattleEventBus::Dispatch(BattleEventId::OnUpdateEnergy,
                             TeamValueInfo{.teamNo = sync.team, .value = sync.energy});
}

void SyncActionPlayer::Show(const SyncAction::CursedStatus& curse) const {
    BattleEventBus::Dispatch(
        BattleEventId::OnUpdateCursed,
        RustCursedState{.fid = curse.fighter,
                        .overrideSpriteName = RustBattleState::GetArtifactSpriteName(curse.cursedType, 1),
                        .overrideTurnLeft = curse.turnsLeft});
}

/// Shows the defense and attack that a fighter's picked cards will give it.
void SyncActionPlayer::ShowPicks(const std::string& fighterId) const {
    const BattleCards& cards = context.battle.GetCards();
    const int defense = cards.GetPendingDefense(fighterId);
    const int attack = cards.GetPendingAttack(fighterId);
    BattleEventBus::Dispatch(BattleEventId::OnSetCharacterArmor,
                             FighterArmorInfo{{.fighterId = fighterId, .val = defense, .isSync = true}});
    BattleEventBus::Dispatch(
        BattleEventId::OnSetCharacterTemporaryDamage,
        FighterTemporaryDamageInfo{{.fighterId = fighterId, .val = attack, .isSync = true}});
}

void SyncActionPlayer::Report(const BattleCardInfo& card,
                              decltype(AnalyticsEvents::DealCard)& createEvent) const {
    const BattleConfig& config = context.config;
    if (config.IsWatching() || config.isPvE) return;
    AnalyticManager::AddTrackEvent(createEvent(config.GetBattleHeader().uuid,
                                               std::atoi(card.uniqueId.c_str()), card.vexoId,
                                               context.battle.LastRoundIndex(), card.cardSprite));
}
