/*
 * Turns the state of toggles and sliders into attack data for Rehearsal. Choose writes the
 * ability's id into a label, and MakeAttack reads it back from there, so the label's text is what
 * ends up in the attack. The other controls are read anew whenever an attack is made.
 */
#include "battle/presentation/demo/AttackChoice.h"

#include "app/constants/CharacterClass.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

#include <fmt/format.h>

REFLECT(AttackChoice, Component) {
    FIELDS(ability, ranged, critical, miss, counter, fromRight, death, lastStand, hits, combo, attacker,
           target);
    METHODS(NextClass, NextPart);
}

static constexpr std::string_view Parts[] = {"horn", "back", "tail", "mouth"};
static constexpr int ClassCount = static_cast<int>(CharacterClass::none);

static int Read(const Ref<Slider>& slider) {
    return static_cast<int>(slider->GetValue());
}

std::string AttackChoice::GetFighterId(int team, int position) {
    // Ids run from 1 to 6: team 0 at position 0 gets "1", and team 1 at position 2 gets 1 + 3 + 2
    // = "6".
    return std::to_string(1 + team * TeamSize + position);
}

std::string AttackChoice::GetAttackerId() const {
    // The toggle counts as team 0 or 1. The slider counts from 1, while positions start at 0.
    return GetFighterId(fromRight->GetValue(), Read(attacker) - 1);
}

std::string AttackChoice::GetTargetId() const {
    return GetFighterId(!fromRight->GetValue(), Read(target) - 1);
}

bool AttackChoice::IsDeadly() const {
    return death->GetValue();
}

bool AttackChoice::LeavesLastStand() const {
    return lastStand->GetValue();
}

void AttackChoice::Choose(int newClass, int newPart) {
    characterClass = newClass % ClassCount;
    // Wraps around: after "mouth", 4 % 4 leads back to "horn".
    part = newPart % static_cast<int>(std::size(Parts));
    ability->SetText(
        fmt::format("{}-{}-02", NameOf(static_cast<CharacterClass>(characterClass)), Parts[part]));
}

std::shared_ptr<TurnComboAttackCommand> AttackChoice::MakeCombo() const {
    const auto all = std::make_shared<TurnComboAttackCommand>();
    for (int i = 0; i < Read(combo); ++i) all->attacks.push_back(MakeAttack());
    return all;
}

std::shared_ptr<TurnData> AttackChoice::MakeAttack() const {
    const auto turn = std::make_shared<TurnData>();
    turn->attackerId = GetAttackerId();
    turn->defenderId = GetTargetId();
    turn->attackAbilityId = ability->GetText();
    turn->attackAbilityType = ranged->GetValue() ? TurnAttackType::Range : TurnAttackType::Melee;
    turn->shouldCounter = counter->GetValue();
    turn->counterDamage = 30;
    // Comes before the loop, which fills in one entry per hit. Four critical ones add up to 360,
    // more than the 300 HP a fighter has in Rehearsal.
    turn->SetHitTimes(Read(hits));
    for (int i = 0; i < Read(hits); ++i) {
        *turn->GetHitDataAt(i) = {.shouldHit = !miss->GetValue(),
                                  .shouldCrit = critical->GetValue(),
                                  .hitDamage = critical->GetValue() ? 90 : 45};
    }
    return turn;
}
