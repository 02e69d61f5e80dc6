/*
 * Looks up the effect named by a card's ability in a table and applies it through the building
 * blocks of CardPlay. Depending on the entry, the ability's amount means turns, hit points, cards
 * or energy; poison and double-hit ignore it. The result is false if the name isn't listed, if the
 * effect needs a hit and there was none, or if the building block changed nothing.
 */
#include "CardPlay.h"

namespace {

struct Effect {
    std::string_view name; // as in the card tables
    // Must be true for functions that use `play.target`, which is null if the card doesn't attack.
    bool needsHit = false;
    bool (*apply)(CardPlay& play, int amount);
};

bool RaiseAttack(CardPlay& play, int turns) {
    return play.GiveBuff(play.owner, Buff::Attack, {.attack = 1}, turns);
}
bool RaiseSpeed(CardPlay& play, int turns) {
    return play.GiveBuff(play.owner, Buff::Speed, {.speed = 1}, turns);
}
bool LowerMorale(CardPlay& play, int turns) {
    return play.GiveBuff(*play.target, Buff::Morale, {.morale = -1}, turns);
}
bool Poison(CardPlay& play, int) {
    return play.GiveBuff(*play.target, Buff::Poison, {}, Buff::endless);
}

constexpr Effect effects[] = {
    {.name = "attack-up", .apply = &RaiseAttack},
    {.name = "speed-up", .apply = &RaiseSpeed},
    {.name = "morale-down", .needsHit = true, .apply = &LowerMorale},
    {.name = "poison", .needsHit = true, .apply = &Poison},
    {.name = "heal", .apply = [](CardPlay& play, int hp) { return play.HealOwner(hp); }},
    {.name = "draw", .apply = [](CardPlay& play, int count) { return play.DrawCards(count); }},
    {.name = "energy", .apply = [](CardPlay& play, int energy) { return play.GainEnergy(energy); }},
    // CardPlay::Attack does the hits.
    {.name = "double-hit", .needsHit = true, .apply = [](CardPlay&, int) { return true; }},
};

} // namespace

bool ApplyEffect(CardPlay& play, const CardTable::Ability& ability) {
    for (const Effect& effect : effects) {
        if (effect.name != ability.effect) continue;
        if (effect.needsHit && !play.hasHit) return false;
        return effect.apply(play, ability.amount);
    }
    return false;
}
