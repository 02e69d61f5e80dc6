#include "CardPlay.h"

namespace {

struct Effect {
    std::string_view name; // as cards have it
    bool needsHit;
    bool (*apply)(CardPlay& play, int amount);
};

constexpr Effect effects[] = {
    {"attack-up", false,
     [](CardPlay& play, int turns) { return play.GiveBuff(play.owner, Buff::Attack, {.attack = 1}, turns); }},
    {"speed-up", false,
     [](CardPlay& play, int turns) { return play.GiveBuff(play.owner, Buff::Speed, {.speed = 1}, turns); }},
    {"morale-down", true,
     [](CardPlay& play, int turns) {
         return play.GiveBuff(*play.target, Buff::Morale, {.morale = -1}, turns);
     }},
    {"poison", true,
     [](CardPlay& play, int) { return play.GiveBuff(*play.target, Buff::Poison, {}, Buff::endless); }},
    {"heal", false, [](CardPlay& play, int hp) { return play.HealOwner(hp); }},
    {"draw", false, [](CardPlay& play, int count) { return play.DrawCards(count); }},
    {"energy", false, [](CardPlay& play, int energy) { return play.GainEnergy(energy); }},
    {"double-hit", true, [](CardPlay&, int) { return true; }}, // a part of the attack itself
};

} // namespace

bool ApplyEffect(CardPlay& play, const CardTable::Ability& ability) {
    for (const Effect& effect : effects) {
        if (effect.name != ability.effect) continue;
        return (play.hasHit || !effect.needsHit) && effect.apply(play, ability.amount);
    }
    return false;
}
