/*
 * Plays one card of a standing creature: the attack, then the card's effect, then what comes back
 * at the owner. Run sets the order of these steps, and Attack leaves the target and whether it was
 * hit for StrikeBack. Attacks and strikes back go through Hurt, which handles shields and last
 * stands, while poison takes HP directly. Whichever way a creature falls here, OnDefeated disables
 * its hand and removes its buffs. All of this works on the battle's own state and is logged change
 * by change.
 */
#include "CardPlay.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int lastStandLength = 2; // in turns
constexpr int noCause = -1;
// The values at which the critical chance and damage are just the basic ones: at a morale of 40
// the record's chance applies unchanged, and at a skill of 35 a critical hit deals 1.5 times the
// damage.
constexpr int usualMorale = 40, usualSkill = 35;
constexpr int poisonDamage = 10; // per stack; the cards' texts have this number, too

} // namespace

// Empty if the creature's kind isn't one of the six classes and no curse gives it one. If several
// curses are active on it, the last in the list wins.
std::optional<int> GetCurrentClass(const BattleRecord& record, const Fighter& fighter) {
    const Creature& creature = record.sides[fighter.team].creatures[static_cast<size_t>(fighter.position)];
    const auto found = std::ranges::find(Battle::classes, creature.kind);
    std::optional<int> classIndex;
    if (found != Battle::classes.end()) classIndex = static_cast<int>(found - Battle::classes.begin());
    for (const auto& curse : record.log.state.curses) {
        // An active curse replaces the class by its own.
        if (curse->fighter == fighter.number && curse->roundsLeft > 0) classIndex = curse->kind;
    }
    return classIndex;
}

// The classes form a circle. Class 0 deals 1.2 times the damage to class 1, which deals 0.8 times
// to class 0. The remainder closes the circle: (5 + 1) % 6 is 0, so the last is strong against the
// first. Without a class on either side, the factor is 1.
double GetClassFactor(std::optional<int> attacker, std::optional<int> defender) {
    constexpr int count = static_cast<int>(Battle::classes.size());
    if (!attacker || !defender) return 1;
    if ((*attacker + 1) % count == *defender) return 1.2;
    return (*defender + 1) % count == *attacker ? 0.8 : 1;
}

CardPlay::CardPlay(Battle& battle, const Card& card)
    : owner(battle.GetFighter(CardTable::GetOwner(card)))
    , battle(battle)
    , state(battle.state)
    , log(battle.record.log)
    , card(card)
    , ability(battle.cards.FindAbility(card)) {}

/// Clients show effects in the order in which they receive the changes, so the order here matters.
void CardPlay::Run() {
    // Must be read first. A card during which its owner loses its last HP shouldn't already use up
    // a turn of the last stand that begins with it.
    const bool inLastStand = owner.hp <= 0; // it still plays some cards without HP
    log.Set(state.turn, Turn());
    log.Set(state.turn.card, card.uniqueId);
    log.Set(state.turn.attacker, owner.number);
    if (card.type != Card::Support) Attack();
    // Comes after the attack, so a buff in its last turn still counts for this card's damage.
    TickBuffs();
    const bool hadEffect = ApplyEffect(*this, ability);
    if (hadEffect) ShowEffect(card);
    if (hasHit && card.type == Card::Melee) StrikeBack();
    if (owner.hp > 0) ApplyPoison();
    // The owner may have fallen to a strike back in the meantime, and then there is no last stand
    // left to shorten.
    if (inLastStand && owner.Stands()) ShortenLastStand(owner, 1);
}

/// Melee cards hit the first enemy that stands, ranged cards the last.
Fighter* CardPlay::FindTarget(std::vector<Fighter>& enemies, const Card& card) {
    // Stays null for support cards and if no enemy stands.
    Fighter* found = nullptr;
    if (card.type == Card::Support) return found;
    for (Fighter& enemy : enemies) {
        if (enemy.Stands() && (!found || card.type == Card::Ranged)) found = &enemy;
    }
    return found;
}

void CardPlay::Attack() {
    target = FindTarget(state.teams[1 - owner.team].fighters, card); // not null while the battle continues
    Turn& turn = state.turn;
    ForcedAttack& next = battle.record.nextAttack;
    Dice& dice = battle.record.dice;
    // Several hits share the damage of one: a base of 100 with two hits deals 50 each, or 75 for a
    // critical one at the usual skill. Each hit rolls for itself whether it misses or is critical.
    const int hits = ability.effect == "double-hit" ? ability.amount : 1;
    // Whole numbers, rounded down: a chance of 10 at a morale of 57 gives 570 / 40 = 14 percent.
    // Each morale level adds 5.
    const int critChance = battle.record.critChance * owner.stats.morale / usualMorale +
                           5 * battle.GetBuffLevel(owner, &Levels::morale);
    const double critFactor = 1 + 0.5 * owner.stats.skill / usualSkill;
    const double baseDamage = GetDamage(battle, card, *target);
    int landed = 0;
    int total = 0;
    log.Set(turn.defender, target->number);
    log.Set(turn.hits, hits);
    for (int i = 0; i < hits; i++) {
        // A forced miss applies to all hits of the attack and uses no roll of the dice.
        const bool hit = !next.miss && !dice.Chance(battle.record.missChance);
        const bool crit = hit && (next.crit || dice.Chance(critChance));
        int damage = 0;
        if (hit) damage = static_cast<int>(std::lround(baseDamage * (crit ? critFactor : 1) / hits));
        log.Set(turn.hit, hit);
        log.Set(turn.crit, crit);
        log.Set(turn.damage, damage);
        landed += hit;
        total += damage;
    }
    next.miss = false;
    if (!landed) return; // a forced critical hit or buff waits for the next attack
    hasHit = true;
    // The hits are dealt as one sum, but their number is passed along, because a last stand is
    // shortened by hits and not by damage.
    Hurt(*target, total, landed);
    if (next.buff >= 0) {
        // Clients show the first three kinds only with a level.
        const Levels levels{.attack = next.buff == Buff::Attack,
                            .speed = next.buff == Buff::Speed,
                            .morale = next.buff == Buff::Morale};
        constexpr int turns = 2;
        // This gives nothing if the target has just fallen, but the forced buff is used up anyway.
        GiveBuff(*target, static_cast<Buff::Kind>(next.buff), levels, turns);
    }
    next = {};
}

// The result isn't rounded yet. An attack of 100 with two levels up against a weaker class gives
// 100 * 1.2 * 1.2 = 144.
double CardPlay::GetDamage(Battle& battle, const Card& card, const Fighter& target) {
    const Fighter& owner = battle.GetFighter(CardTable::GetOwner(card));
    return card.attack * (1 + 0.1 * battle.GetBuffLevel(owner, &Levels::attack)) *
           GetClassFactor(GetCurrentClass(battle.record, owner), GetCurrentClass(battle.record, target));
}

/// Damage first reduces the shield, then the HP. The first creature of each team to lose all HP makes a last
/// stand, which every further hit shortens.
void CardPlay::Hurt(Fighter& fighter, int damage, int hits) {
    // A hit of 50 on a shield of 30 uses up the shield and takes 20 HP.
    const int absorbed = std::min(fighter.shield, damage);
    if (absorbed) log.Set(fighter.shield, fighter.shield - absorbed);
    if (fighter.hp > 0) {
        const int hp = std::max(fighter.hp - (damage - absorbed), 0);
        if (hp != fighter.hp) log.Set(fighter.hp, hp);
        // Kept with the side and not with the fighter, so one creature's last stand rules out that
        // of its mates. The first side keeps it through all scenes.
        bool& hadLastStand = battle.record.sides[fighter.team].hadLastStand;
        if (!hp && !hadLastStand) {
            hadLastStand = true;
            log.Set(fighter.lastStandTurns, lastStandLength);
        }
        if (!fighter.Stands()) OnDefeated(fighter);
    } else {
        ShortenLastStand(fighter, hits);
    }
}

// Only meant for a creature without HP: with HP left, it would still stand at 0 turns.
void CardPlay::ShortenLastStand(Fighter& fighter, int turns) {
    log.Set(fighter.lastStandTurns, std::max(fighter.lastStandTurns - turns, 0));
    if (!fighter.Stands()) OnDefeated(fighter);
}

// Only the first such card that the target's player picked for it answers, whether it was played
// before or is still to come. Its amount is fixed, without buffs or classes, but the owner's
// shield absorbs it like other damage.
void CardPlay::StrikeBack() {
    if (!target->Stands()) return;
    for (const auto& defense : state.round.picks[target->team]) {
        if (!defense || CardTable::GetOwner(*defense) != target->number) continue;
        const CardTable::Ability& answer = battle.cards.FindAbility(*defense);
        if (answer.effect != "strike-back") continue;
        log.Set(state.turn.strikesBack, 1);
        log.Set(state.turn.damageBack, answer.amount);
        ShowEffect(*defense);
        Hurt(owner, answer.amount, 1);
        return;
    }
}

/// Buffs last for a number of cards that their bearer plays. This card's own buffs are added later, so they
/// are first counted down at the next card.
void CardPlay::TickBuffs() {
    // Removing a buff leaves an empty slot, so the index can simply go on without missing the next
    // one.
    for (size_t i = 0; i < state.buffs.size(); i++) {
        auto& buff = state.buffs[i];
        if (!buff || buff->Bearer() != owner.number || buff->turnsLeft == Buff::endless) continue;
        if (buff->turnsLeft > 1) {
            log.Set(buff->turnsLeft, buff->turnsLeft - 1);
        } else {
            log.Remove(state.buffs, i);
        }
    }
}

// Three stacks take 30 HP. Poison ignores the shield and doesn't lead to a last stand, so a
// creature that loses its last HP to it is defeated at once.
void CardPlay::ApplyPoison() {
    const auto stacks = std::ranges::count_if(state.buffs, [&](const auto& buff) {
        return buff && buff->kind == Buff::Poison && buff->Bearer() == owner.number;
    });
    if (!stacks) return;
    log.Set(state.cause.buff, Buff::Poison);
    log.Set(owner.hp, std::max(owner.hp - poisonDamage * static_cast<int>(stacks), 0));
    // Reset, so that the next change of HP isn't put down to the poison.
    log.Set(state.cause.buff, noCause);
    if (!owner.Stands()) OnDefeated(owner);
}

// Only the hand and the buffs are handled at once. The creature's cards in the deck and the
// discards stay there until the next round begins.
void CardPlay::OnDefeated(const Fighter& fighter) {
    for (auto& other : state.teams[fighter.team].hand) {
        if (other && CardTable::GetOwner(*other) == fighter.number) log.Set(other->disabled, true);
    }
    for (size_t i = 0; i < state.buffs.size(); i++) {
        const auto& buff = state.buffs[i];
        if (buff && buff->Bearer() == fighter.number) log.Remove(state.buffs, i); // leaves an empty slot
    }
}

void CardPlay::ShowEffect(const Card& of) {
    log.Add(state.round.triggered, of.uniqueId);
}

bool CardPlay::GiveBuff(const Fighter& bearer, Buff::Kind kind, Levels levels, int turns) {
    if (!bearer.Stands()) return false;
    log.Add(state.buffs, {.kind = kind, .turnsLeft = turns, .levels = levels, .fighters = {bearer.number}});
    return true;
}

/// A creature in its last stand can't be healed.
bool CardPlay::HealOwner(int hp) {
    // Healing stops at the full HP: 180 of 200 healed by 50 gives 200.
    const int healed = std::min(owner.hp + hp, owner.stats.hp);
    if (owner.hp <= 0 || healed == owner.hp) return false;
    log.Set(state.cause.card, card.uniqueId);
    log.Set(owner.hp, healed);
    log.Set(state.cause.card, noCause);
    return true;
}

// Compares the size of the hand before and after, since an empty deck may give fewer cards than
// asked for, or none.
bool CardPlay::DrawCards(int count) {
    const int before = battle.HandSize(owner.team);
    for (int i = 0; i < count; i++) battle.DrawCard(owner.team);
    return battle.HandSize(owner.team) > before;
}

// False if the energy was already at its limit, as nothing is gained then.
bool CardPlay::GainEnergy(int energy) {
    const int before = state.teams[owner.team].energy;
    battle.GainEnergy(owner.team, energy);
    return state.teams[owner.team].energy > before;
}
