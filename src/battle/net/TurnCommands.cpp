/*
 * Keeps an attack's hits and picks the one that figures show; SetHitTimes sizes the list that the
 * other TurnData methods read.
 */
#include "battle/net/TurnCommands.h"

#include <algorithm>

void TurnData::SetHitTimes(int times) {
    // A negative count leaves no hits, and 40 becomes 32; earlier results are lost.
    hits.assign(static_cast<std::size_t>(std::clamp(times, 0, MaxHits)), {});
}

HitData* TurnData::GetHitDataAt(int index) {
    return index >= 0 && index < GetHitTimes() ? &hits[static_cast<std::size_t>(index)] : nullptr;
}

HitData TurnData::GetCurrentHit() const {
    // Counter-attacks have no entry in `hits`.
    if (isCounteringAttack) return {.shouldHit = true, .hitDamage = counterDamage, .critMultiplier = 1};
    const HitData* found = GetHitDataAt(hitIndex);
    if (!found) return {.critMultiplier = 1}; // a miss
    HitData hit = *found;
    if (attackAbilityType == TurnAttackType::Support) hit.shouldHit = true;
    return hit;
}

bool TurnComboAttackCommand::ShouldCounter() const {
    return std::ranges::any_of(attacks, [](const auto& attack) { return attack->shouldCounter; });
}
