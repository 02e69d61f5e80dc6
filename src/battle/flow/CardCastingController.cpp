/*
 * Plays a round as a chain of castings driven by Step. Setup stores the turns; while nothing is
 * playing, Step takes the next combo, announces it and a second later sends it as a command.
 * OnAnimationTrigger then applies the changes due in each reported phase, and OnTurnCommandEnd
 * leads to FinishCasting, which applies the rest and frees Step for the next combo. Both paths
 * share the `triggered` flag of each change, so none is applied twice. When no turns are left, the
 * round's callback runs.
 */
#include "battle/flow/CardCastingController.h"

#include "app/Main.h"
#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/net/RustBattleState.h"
#include "config/SoundNames.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Later.h"
#include "engine/core/OrderedMap.h"
#include "models/battle/BattleWords.h"

#include <algorithm>

using Stats = TurnResult::StatsChangeTrigger;

namespace {

void PopSticker(const std::string& fighter, const char* sticker) {
    BattleEventBus::Dispatch(BattleEventId::OnPopSticker,
                             StickerInfo{.vexoId = fighter, .stickerId = sticker});
}

bool PlaysCard(const TurnResult& turn) {
    return turn.isAbilityUsing && turn.cardTrackingInfo;
}

/// Whether a trigger has to be shown in this phase. Triggers of the phase PostDamaging are already due in the
/// first phase that can show damage.
bool IsDue(const TurnResult::Trigger& trigger, std::string_view phase) {
    // A PostDamaging trigger is due in Attacking as well as in its own phase, but not in
    // Preparation or Countering. Any other trigger is due in its own phase alone.
    if (trigger.triggered) return false;
    const bool canShowDamage = phase != TurnPhase::Preparation && phase != TurnPhase::Countering;
    return trigger.phase == phase || (trigger.phase == TurnPhase::PostDamaging && canShowDamage);
}

/// The damage of a counter-attack is shown when the defender strikes, not when the counter-attack begins: a
/// dead attacker couldn't be struck.
bool IsDue(const Stats& change, const AnimationTriggerInfo& moment, const TurnResult& turn) {
    // With attacker A and defender B, a Countering change waits until B reports Attacking; A's own
    // Attacking leaves it alone. Texts and player states use the other overload, so theirs are due
    // in Countering itself.
    if (change.phase != TurnPhase::Countering) return IsDue(change, moment.phase);
    return !change.triggered && moment.phase == TurnPhase::Attacking && moment.vexoId == turn.defenderId;
}

void Apply(TurnResult::StatsDecorateTrigger& text) {
    // Set before the dispatch, so that a listener that causes another pass over the turn's
    // triggers doesn't apply this one again.
    text.triggered = true;
    BattleEventBus::Dispatch(BattleEventId::OnApplyCharacterBuffDecorate, text);
}
void Apply(TurnResult::PlayerStateChangeTrigger& change) {
    change.triggered = true;
    BattleEventBus::Dispatch(BattleEventId::OnApplyLateSyncPlayerState, change.syncActionInfo);
}

/// Whether `earlier` needn't be shown because `later` follows. If a fighter's animations have missed several
/// changes, only the last one is shown, or for buffs the last one of each kind. Hp and armor aren't told
/// apart: the next round shows both again.
bool Supersedes(const Stats& later, const Stats& earlier) {
    if (later.vexoId != earlier.vexoId) return false;
    const bool isBuff = later.statsId == Stats::Buff;
    const bool wasBuff = earlier.statsId == Stats::Buff;
    if (isBuff != wasBuff) return false;
    if (!isBuff) return true;
    // newValue packs a buff's id and its stack, and only the ids are compared: stack 3 of a buff
    // replaces stack 1 of the same buff, while the change of another buff stays.
    const auto getBuffId = [](const Stats& change) {
        const auto [id, stack] = RustBattleState::UnpackBuff(change.newValue);
        return id;
    };
    return getBuffId(earlier) == getBuffId(later);
}

} // namespace

CardCastingController::CardCastingController() {
    BattleEventBus::AddListener(BattleEventId::OnAnimationTrigger, this,
                                &CardCastingController::OnAnimationTrigger);
    BattleEventBus::AddListener(BattleEventId::OnTurnCommandEnd, this, &CardCastingController::FinishCasting);
}

// `turns` must not be null, because the stickers are counted from it at once.
void CardCastingController::Setup(std::shared_ptr<TurnList> turns, Callback<> onComplete) {
    turnsInRound = std::move(turns);
    onRoundComplete = std::move(onComplete);
    activatingTurns.clear();
    nextTurn = 0;
    isPlayingAnimation = false;
    PopShieldwallStickers();
}

void CardCastingController::Step() {
    if (turnsInRound && !isPlayingAnimation) ActivateNextTurns();
}

// Adds up the defense of all cards a fighter plays in the round, not just in one combo: cards with
// 80 and 70 reach 150 and pop the sticker, 80 and 69 don't.
void CardCastingController::PopShieldwallStickers() const {
    constexpr int manyShields = 150;
    OrderedMap<std::string, int> defenses;
    for (const auto& turn : *turnsInRound) {
        if (PlaysCard(*turn)) defenses[turn->attackerId] += turn->cardTrackingInfo->defenseStats;
    }
    for (const auto& [fighter, defense] : defenses) {
        if (defense >= manyShields) PopSticker(fighter, "shieldwall");
    }
}

// Given a basic turn of A, two attacks of B on a defender and a card of C, A's turn is applied at
// once, both of B's are taken and nextTurn stops at C's. A basic turn that follows a card of the
// same attacker joins the combo instead, though BeginTurnCommand sends nothing for it.
void CardCastingController::TakeNextTurns() {
    activatingTurns.clear();
    while (nextTurn < turnsInRound->size()) {
        const std::shared_ptr<TurnResult> turn = (*turnsInRound)[nextTurn];
        ++nextTurn;
        if (activatingTurns.empty() && turn->IsBasicTurn()) { // there's nothing to play
            ApplyMissedTriggers(*turn);
            BattleEventBus::Dispatch(BattleEventId::OnEndCastingCards, TurnList{turn});
            continue;
        }
        activatingTurns.push_back(turn);
        if (!IsNextTurnInCombo()) return;
    }
}

// Needs at least one turn in activatingTurns. A first turn without a defender is played alone, but
// such a turn can follow another: one attacker's turns with the defenders "B", "" and "C" make one
// combo, while "" and "C" make two.
bool CardCastingController::IsNextTurnInCombo() const {
    if (nextTurn == turnsInRound->size()) return false;
    const TurnResult& last = *activatingTurns.back();
    const bool isPlayedAlone = activatingTurns.size() == 1 && last.defenderId.empty();
    return !isPlayedAlone && (*turnsInRound)[nextTurn]->attackerId == last.attackerId;
}

void CardCastingController::ActivateNextTurns() {
    TakeNextTurns();
    if (activatingTurns.empty()) {
        // Cleared before the callback, so that a Setup called from there keeps its new turns.
        turnsInRound = nullptr;
        return onRoundComplete();
    }

    isPlayingAnimation = true;
    PopCannonSticker();
    BattleEventBus::Dispatch(BattleEventId::OnStartCastingCards, activatingTurns);
    // Replaces with zero the attack that SyncActionPlayer::ShowPicks displayed for this fighter's
    // picks.
    const FighterValueInfo noDamage{
        .fighterId = activatingTurns.front()->attackerId, .val = 0, .isSync = true};
    BattleEventBus::Dispatch(BattleEventId::OnSetCharacterTemporaryDamage,
                             FighterTemporaryDamageInfo{noDamage});
    Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::CardFlip);
    constexpr double timeToRead = 1;
    Later::Call(timeToRead, {this, &CardCastingController::BeginTurnCommand});
}

void CardCastingController::PopCannonSticker() const {
    constexpr int muchDamage = 400;
    const std::string& attacker = activatingTurns.front()->attackerId;
    const TurnResult* first = nullptr;
    int attack = 0;
    // Counts the attacker's cards in the whole round, already played ones included. With 250 and
    // 150 in two castings the sum is 400 both times, but only in the first casting is the front
    // turn also `first`.
    for (const auto& turn : *turnsInRound) {
        if (!PlaysCard(*turn) || turn->attackerId != attacker) continue;
        if (!first) first = turn.get();
        attack += turn->cardTrackingInfo->attackStats;
    }
    const bool isFirstTurn = first == activatingTurns.front().get(); // later ones don't show it again
    if (attack >= muchDamage && isFirstTurn) PopSticker(attacker, "cannon");
}

void CardCastingController::BeginTurnCommand() {
    const auto combo = std::make_shared<TurnComboAttackCommand>();
    for (const auto& turn : activatingTurns) {
        if (turn->IsBasicTurn() || !turn->resultTurn) continue;
        turn->resultTurn->hitIndex = 0;
        turn->resultTurn->processId = turn->uniqueId;
        combo->attacks.push_back(turn->resultTurn);
    }
    // Without a command no OnTurnCommandEnd would follow, and Step would stay blocked.
    if (combo->attacks.empty()) return FinishCasting();
    combo->processId = combo->attacks.front()->processId;
    std::shared_ptr<ITurnCommand> command = combo;
    if (combo->attacks.size() == 1) command = combo->attacks.front();
    BattleEventBus::Dispatch(BattleEventId::OnTurnCommandBegin, command);
}

void CardCastingController::FinishCasting() {
    if (!isPlayingAnimation) return;
    // Emptied first, so that animation triggers arriving from now on find no turn.
    const TurnList played = std::exchange(activatingTurns, {});
    for (const auto& turn : played) ApplyMissedTriggers(*turn);
    BattleEventBus::Dispatch(BattleEventId::OnEndCastingCards, played);
    isPlayingAnimation = false;
}

void CardCastingController::OnAnimationTrigger(const AnimationTriggerInfo& info) {
    const auto found = std::ranges::find(activatingTurns, info.uniqueTurnId, &TurnResult::uniqueId);
    if (found == activatingTurns.end()) return;
    // This copy of the pointer keeps the turn alive if a listener ends the casting and so empties
    // activatingTurns during the loops.
    const std::shared_ptr<TurnResult> turn = *found;
    for (Stats& change : turn->statsChangeTriggers) {
        if (IsDue(change, info, *turn)) ApplyStatsChange(change, *turn);
    }
    for (auto& text : turn->statsDecorateTriggers) {
        if (IsDue(text, info.phase)) Apply(text);
    }
    for (auto& change : turn->playerStateChangeTriggers) {
        if (IsDue(change, info.phase)) Apply(change);
    }
}

void CardCastingController::ApplyMissedTriggers(TurnResult& turn) {
    auto& changes = turn.statsChangeTriggers;
    // Backwards, because a later change makes earlier ones of its kind superfluous.
    for (auto last = changes.rbegin(); last != changes.rend(); ++last) {
        if (!last->triggered) {
            Main::LogWarning("No animation showed this change of fighter {}: stat {} is now {}", last->vexoId,
                             static_cast<int>(last->statsId), last->newValue);
            ApplyStatsChange(*last, turn);
        }
        // Runs for changes already shown too, so that an older missed value can't overwrite a
        // newer one. If Hp 300 was missed and Hp 250 shown, 300 is only marked; if both were
        // missed, 250 alone is dispatched.
        for (auto earlier = std::next(last); earlier != changes.rend(); ++earlier) {
            if (Supersedes(*last, *earlier)) earlier->triggered = true;
        }
    }
    for (auto& text : turn.statsDecorateTriggers) {
        if (!text.triggered) Apply(text);
    }
    for (auto& change : turn.playerStateChangeTriggers) {
        if (!change.triggered) Apply(change);
    }
}

void CardCastingController::ApplyStatsChange(Stats& change, const TurnResult& turn) {
    change.triggered = true;
    const FighterValueInfo info{.fighterId = change.vexoId, .val = change.newValue, .isSync = false};
    switch (change.statsId) {
    case Stats::Hp:
        BattleEventBus::Dispatch(
            BattleEventId::OnSetVexoHP,
            FighterHpInfo{.vexoId = change.vexoId, .hp = change.newValue, .lastStandTurns = 0});
        break;
    case Stats::LastStandTurns:
        BattleEventBus::Dispatch(
            BattleEventId::OnSetVexoHP,
            FighterHpInfo{.vexoId = change.vexoId, .hp = 0, .lastStandTurns = change.newValue});
        break;
    case Stats::Armor:
        BattleEventBus::Dispatch(BattleEventId::OnSetCharacterArmor, FighterArmorInfo{info});
        break;
    case Stats::Buff:
        BattleEventBus::Dispatch(BattleEventId::OnSetCharacterBuff, FighterBuffInfo{info});
        break;
    }
    if (turn.resultTurn) PopHitStickers(change, turn);
}

// The crit stickers come with any kind of change, the kill stickers only when life reaches zero.
// If the defender's Hp becomes 0, the attacker gets "kill" and the defender "be-killed"; if the
// attacker falls to a counter-attack, only its own "be-killed" pops.
void CardCastingController::PopHitStickers(const Stats& change, const TurnResult& turn) {
    if (turn.resultTurn->GetCurrentHit().shouldCrit) {
        PopSticker(turn.attackerId, "crit");
        PopSticker(turn.defenderId, "be-crited");
    }
    const bool isLife = change.statsId == Stats::Hp || change.statsId == Stats::LastStandTurns;
    if (!isLife || change.newValue != 0) return;
    if (turn.defenderId == change.vexoId) PopSticker(turn.attackerId, "kill");
    PopSticker(change.vexoId, "be-killed");
}
