/*
 * Holds the attack that is being acted out and answers who strikes whom, while the state machine
 * in `state` decides when things happen and calls the private methods here. A single attack is set
 * directly; for a combo, TakeNextAttack puts one attack after the other into attackCommand. The
 * acting figure and the target swap roles during a counter-attack, but the attacker figure stays
 * the same. TriggerHit shows a hit and then informs the owner through onHit.
 */
#include "battle/presentation/BattleCommandPlayback.h"

#include "app/audio/AudioManager.h"
#include "app/kit/Locator.h"
#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/IBattleTextManager.h"
#include "config/SoundNames.h"
#include "localization/LocText.h"

#include <fmt/format.h>

void BattleCommandPlayback::SetAttackCommand(Fighters all, std::shared_ptr<TurnData> attack) {
    if (GetStateType() != AttackStateType::Idle) return;
    fighters = std::move(all);
    attackCommand = std::move(attack);
}

void BattleCommandPlayback::SetComboCommand(Fighters all, std::shared_ptr<TurnComboAttackCommand> combo) {
    if (GetStateType() != AttackStateType::Idle) return;
    fighters = std::move(all);
    comboAttackCommand = std::move(combo);
    // TakeNextAttack increments this before it reads an attack, so -1 makes it begin with index 0.
    attackSequenceNo = -1;
}

void BattleCommandPlayback::ResetIfFinished() {
    if (GetStateType() == AttackStateType::Finished) state.Enter(AttackStateType::Idle);
}

void BattleCommandPlayback::Clear() {
    fighters.clear();
    comboAttackCommand.reset();
    attackCommand.reset();
    attackSequenceNo = -1;
}

// Needs a combo. If that has two attacks, the first two calls select the indexes 0 and 1. The
// third leaves the index at 2 and attackCommand null.
void BattleCommandPlayback::TakeNextAttack() {
    const auto& attacks = comboAttackCommand->attacks;
    ++attackSequenceNo;
    const auto next = static_cast<std::size_t>(attackSequenceNo);
    attackCommand = next < attacks.size() ? attacks[next] : nullptr;
}

CommonFighterFigure* BattleCommandPlayback::FindFigure(const std::string& id) const {
    const auto found = fighters.find(id);
    return found == fighters.end() ? nullptr : found->second.Get();
}

CommonFighterFigure* BattleCommandPlayback::GetAttackerFigure() const {
    if (comboAttackCommand) {
        // The combo is asked first because it knows its attacker even while attackCommand is null.
        CommonFighterFigure* comboAttacker = FindFigure(comboAttackCommand->GetAttackerId());
        if (comboAttacker) return comboAttacker;
    }
    return attackCommand ? FindFigure(attackCommand->attackerId) : nullptr;
}

CommonFighterFigure* BattleCommandPlayback::GetActingFigure() const {
    if (!attackCommand) return nullptr;
    return FindFigure(attackCommand->isCounteringAttack ? attackCommand->defenderId
                                                        : attackCommand->attackerId);
}

CommonFighterFigure* BattleCommandPlayback::GetTargetFigure() const {
    if (!attackCommand) return nullptr;
    return FindFigure(attackCommand->isCounteringAttack ? attackCommand->attackerId
                                                        : attackCommand->defenderId);
}

TurnAttackType BattleCommandPlayback::GetActingAttackType() const {
    if (!attackCommand) return TurnAttackType::Melee;
    const TurnAttackType type = attackCommand->attackAbilityType;
    // A counter to a support action is acted out as a ranged attack, because the defender strikes
    // back instead of helping anyone.
    const bool isSupportCountered = attackCommand->isCounteringAttack && type == TurnAttackType::Support;
    return isSupportCountered ? TurnAttackType::Range : type;
}

void BattleCommandPlayback::SendAllToIdle() const {
    // Dead figures are left out, so that idling doesn't replace their death animation.
    for (const auto& [id, figure] : fighters)
        if (figure && figure->IsAlive()) figure->EnterIdle();
}

// Needs a current attack. Support shows no damage and calls onHit without looking at the hit or
// the target. Otherwise, a miss or a missing target ends this without onHit, while a missing text
// manager only leaves out the number.
void BattleCommandPlayback::TriggerHit() const {
    if (attackCommand->attackAbilityType == TurnAttackType::Support) return onHit();
    const HitData hit = attackCommand->GetCurrentHit();
    const CommonFighterFigure* target = GetTargetFigure();
    if (!hit.shouldHit || !target) return;
    if (hit.shouldCrit) AudioManager::Instance()->PlayBattleSfx(SoundNames::BattleCritical);
    if (auto* texts = Locator<IBattleTextManager>::Instance()) {
        const std::string word = hit.shouldCrit ? LocText::Get("locid.battle.critical", "CRITICAL") : "";
        const std::string text = fmt::format("{} {}", word, hit.hitDamage);
        const Color red = {1, 0, 0, 1};
        texts->SpawnText(text, red, target->GetHeadPosition(), BattleTextMode::Jump);
    }
    onHit();
}
