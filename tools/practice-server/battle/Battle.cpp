/*
 * Runs a battle from the first deck to the result: it deals cards, checks what the players ask for
 * and plays the picked cards in order of speed. The constructor builds both teams unless the
 * record already has a log. After that, BeginRound, the inputs and PlayRound take turns, with
 * EnterNextScene before BeginRound when a scene is won and another follows. What clients see lives
 * in the log's state and changes through the log during a round, while the real decks, discards
 * and dice stay in the record. Cards move from deck to hand to picks to discards, and back to the
 * deck when it runs low.
 */
#include "Battle.h"

#include "CardPlay.h"
#include "Hex.h"

#include <algorithm>
#include <tuple>

namespace {

// A creature with four cards thus brings 12 cards, and a team of three has a deck of 36.
constexpr int copies = 3; // of each card of a creature
// Only enforced between rounds, so a hand of 12 may grow to 16 after the next draw.
constexpr int handLimit = 12;
constexpr int comboLimit = 4; // cards of one creature in a round
constexpr int energyLimit = 10;
constexpr int rushDamage = 30; // added each round

// CleanUpRound asks this for the coming round and BeginRound for the current one, so that the deck
// is refilled before it is too short for the draw.
int CardsDrawnIn(int round) {
    return round == 1 ? 5 : 4;
}

// Skips empty slots and returns the end of the list if the card is missing. Callers turn the
// iterator into the index that the log needs.
auto FindCard(Slots<Card>& cards, int uniqueId) {
    return std::ranges::find_if(cards, [&](const auto& card) { return card && card->uniqueId == uniqueId; });
}

/// Returns the cards of a creature, in the order in which they were picked.
std::vector<Card> FindPicks(const Slots<Card>& picks, int fighter) {
    // The result holds copies, so it stays valid while the picks change.
    std::vector<Card> found;
    for (const auto& card : picks) {
        if (card && CardTable::GetOwner(*card) == fighter) found.push_back(*card);
    }
    return found;
}

// The genes must have at least the two characters "0x", since substr throws on shorter strings.
// The cast matters where char is signed: without it, the byte 0xFF would become -1 instead of 255.
std::vector<int> GenesToBytes(const std::string& genes) {
    std::vector<int> bytes;
    for (const char byte : Hex::Decode(std::string_view(genes).substr(2)))
        bytes.push_back(static_cast<unsigned char>(byte));
    return bytes;
}

} // namespace

// This is the SplitMix64 generator: the seed moves on by a fixed step, and only a copy of it is
// scrambled. Because the seed is saved, a resumed battle goes on with the same sequence of rolls.
// `sides` is a divisor, so it must be above 0.
int Dice::Roll(int sides) {
    seed += 0x9E3779B97F4A7C15;
    std::uint64_t mixed = seed;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return static_cast<int>((mixed ^ mixed >> 31) % static_cast<unsigned>(sides));
}

// A Fisher-Yates shuffle from the back. With four cards left, Roll(4) picks an index from 0 to 3,
// that card moves to index 3, and the first three go on. A card may be swapped with itself, which
// keeps all orders possible.
void Dice::Shuffle(std::vector<Card>& cards) {
    for (size_t left = cards.size(); left > 1; left--) {
        const auto chosen = static_cast<size_t>(Roll(static_cast<int>(left)));
        std::swap(cards[left - 1], cards[chosen]);
    }
}

Battle::Battle(BattleRecord start, const CardTable& cards)
    : record(std::move(start))
    , cards(cards) {
    // Fighters and decks are already in the record then, and building them again would undo the
    // battle's progress.
    if (record.log.Size()) return; // it is resumed
    for (const int team : {0, 1}) {
        AddFighters(team);
        BuildDeck(team);
    }
}

// Resets the team and builds its fighters with full HP from what the side brought. EnterNextScene
// calls it for the second team only, so the first keeps its HP.
void Battle::AddFighters(int team) {
    const Side& side = record.sides[team];
    state.teams[team] = {.index = team};
    for (const Creature& creature : side.creatures) {
        std::vector<Fighter>& fighters = state.teams[team].fighters;
        Fighter& fighter = fighters.emplace_back(creature.fighter);
        fighter.team = team;
        fighter.position = static_cast<int>(fighters.size()) - 1;
        // The third creature of team 1 gets 1 + 3 + 2 = 6. GetFighter reverses this: (6 - 1) / 3
        // is team 1, and (6 - 1) % 3 is position 2.
        fighter.number = 1 + 3 * team + fighter.position;
        fighter.hp = fighter.stats.hp;
        for (const std::string& name : creature.cards) {
            fighter.cards.push_back(cards.MakeCard(name, fighter.number));
        }
        // Empty genes must be left out here, as GenesToBytes would throw on them.
        if (side.isComputer && !creature.genes.empty()) {
            state.looks.push_back({fighter.number, GenesToBytes(creature.genes)});
        }
    }
    if (side.artifact) {
        Artifact& artifact = state.artifacts.emplace_back(*side.artifact);
        artifact.team = team;
    }
}

// Starts the team over with a full, shuffled deck and neither hand nor energy. Defeated creatures
// are included at first; CleanUpRound takes their cards out before anything is drawn.
void Battle::BuildDeck(int team) {
    Side& side = record.sides[team];
    side.deck.clear();
    side.discards.clear();
    state.teams[team].hand.clear();
    state.teams[team].energy = 0;
    for (const Fighter& fighter : state.teams[team].fighters) {
        for (const Card& card : fighter.cards) {
            for (int i = 0; i < copies; i++) {
                // Each copy gets an id of its own, across both teams and all scenes. Inputs name
                // cards by this id alone.
                record.lastCard++;
                Card& copy = side.deck.emplace_back(card);
                copy.uniqueId = record.lastCard;
            }
        }
    }
    record.dice.Shuffle(side.deck);
}

// The first team keeps its fighters as they are, while the second is replaced. Nothing is logged
// here, because the whole state that BeginRound logs includes these changes. A scene past the last
// one makes `at` throw.
void Battle::EnterNextScene() {
    record.scene++;
    record.sides[1] = record.scenes.at(static_cast<size_t>(record.scene));
    AddFighters(1);
    BuildDeck(0);
    BuildDeck(1);
    // The old picks must go before BeginRound, or CleanUpRound would put them on the discards of
    // the new decks.
    state.round = {};
    state.buffs.clear();
    state.curses.clear();
    state.winner.reset();
    state.rush = false;
    // The next round counts as the first again, with five cards and 3 energy.
    state.rounds = 0;
}

/// Clears cards and shields of the last round. This isn't logged, since clients get the whole state next.
void Battle::CleanUpRound(int team) {
    Side& side = record.sides[team];
    Team& shown = state.teams[team];
    // Picks go to the discards first, so that they are already part of a reshuffle below.
    for (const auto& card : state.round.picks[team]) {
        if (card) side.discards.push_back(*card);
    }
    // From here on every slot of the hand has a card, which the lines below rely on when they
    // dereference it.
    std::erase(shown.hand, std::nullopt);
    while (shown.hand.size() > handLimit) {
        side.discards.push_back(*shown.hand.back());
        shown.hand.pop_back();
    }

    // Cards of defeated creatures leave the deck and the discards, but stay in the hand, where
    // they are only disabled.
    const auto isLost = [&](const Card& card) { return !GetFighter(CardTable::GetOwner(card)).Stands(); };
    std::erase_if(side.deck, isLost);
    std::erase_if(side.discards, isLost);
    for (auto& card : shown.hand) card->disabled = isLost(*card);
    // `rounds` still counts the finished rounds. If 3 cards are left and 4 will be drawn, the
    // shuffled discards go to the front of the deck. Cards are drawn from the back, so the 3 old
    // ones still come first.
    if (std::ssize(side.deck) < CardsDrawnIn(state.rounds + 1)) {
        record.dice.Shuffle(side.discards);
        side.deck.insert(side.deck.begin(), side.discards.begin(), side.discards.end());
        side.discards.clear();
    }
    // Clients may only see the number of these cards, so there is a 1 for each.
    shown.deck.assign(side.deck.size(), 1);
    shown.discards.assign(side.discards.size(), 1);
    for (Fighter& fighter : shown.fighters) fighter.shield = 0;
}

/// Returns the fighters, fastest first. Ties go to one team in one round, and to the other in the next.
std::vector<int> Battle::SpeedOrder() const {
    // Tuples compare by speed, then by tie-breaker, then by number, so creatures of one team with
    // equal speed act in the order of their positions.
    std::vector<std::tuple<int, int, int>> order;
    for (const Team& team : state.teams) {
        // The lower value goes first. In round 1, team 0 has 1 % 2 == 0, which is false and thus
        // 0, while team 1 has 2 % 2 == 0, thus 1. In round 2 it is the other way round.
        const int tieBreaker = (state.rounds + team.index) % 2 == 0;
        for (const Fighter& fighter : team.fighters) {
            // A speed of 50 with two levels up counts as 60.
            const int speed = fighter.stats.speed + 5 * GetBuffLevel(fighter, &Levels::speed);
            // The fastest come first, so the speed is negated for sorting.
            if (fighter.Stands()) order.emplace_back(-speed, tieBreaker, fighter.number);
        }
    }
    std::ranges::sort(order);
    std::vector<int> numbers;
    for (const auto& [speed, tieBreaker, number] : order) numbers.push_back(number);
    return numbers;
}

void Battle::BeginRound() {
    // This must run before the round is reset, since it still needs the picks.
    CleanUpRound(0);
    CleanUpRound(1);
    state.round = {};
    state.turn = {};
    state.cause = {};
    std::erase_if(state.buffs,
                  [&](const auto& buff) { return !buff || !GetFighter(buff->Bearer()).Stands(); });
    // Unlike buffs, curses aren't removed during a round, so they leave no empty slots.
    std::erase_if(state.curses, [](const auto& curse) { return curse->roundsLeft < 1; });

    // The changes so far are part of this message, and the later ones are logged one by one.
    StateLog& log = record.log;
    log.LogWholeState();
    const int round = state.rounds + 1;
    // The new number must be set before SpeedOrder and BeginRush, as both read it.
    log.Set(state.rounds, round);
    log.Set(state.round, Round());
    log.Set(state.round.speedOrder, SpeedOrder());
    // Unspent energy is kept, up to the limit.
    for (const int team : {0, 1}) GainEnergy(team, round == 1 ? 3 : 2);
    for (const int team : {0, 1}) {
        for (int i = 0; i < CardsDrawnIn(round); i++) DrawCard(team);
    }
    // A curse cast with 2 rounds works in the round of the cast and in the next. Then it drops to
    // 0, has no effect any more, and is erased when the following round begins.
    for (auto& curse : state.curses) log.Set(curse->roundsLeft, curse->roundsLeft - 1);
    if (round >= record.rushFrom) BeginRush();
}

void Battle::BeginRush() {
    // If the rush is started early, say in round 5 instead of 8, its damage also counts from round
    // 5. Later calls don't change this, because the minimum stays.
    record.rushFrom = std::min(record.rushFrom, state.rounds);
    record.log.Set(state.rush, true);
}

void Battle::FillHandsAndBuffs() {
    StateLog& log = record.log;
    for (Team& team : state.teams) {
        for (size_t i = 0; i < team.hand.size(); i++) {
            // These cards don't go to the discards; they just vanish.
            if (team.hand[i]) log.Remove(team.hand, i);
        }
        for (const Fighter& fighter : team.fighters) {
            if (!fighter.Stands()) continue;
            // The loop works on copies, since BuildDeck makes later decks from the fighter's own
            // cards, which must keep their cost.
            for (Card card : fighter.cards) {
                record.lastCard++;
                card.uniqueId = record.lastCard;
                card.energy = 0;
                log.Add(team.hand, card);
            }
            constexpr int kinds = 8; // enough to crowd the HP bars
            for (int kind = 0; kind < kinds; kind++) {
                const auto isSame = [&](const auto& buff) {
                    return buff && buff->kind == kind && buff->Bearer() == fighter.number;
                };
                // Without this, a second call would stack the same buffs.
                if (std::ranges::any_of(state.buffs, isSame)) continue;
                // The first three kinds get one level up, and the other five have no level.
                const Levels levels{.attack = kind == Buff::Attack,
                                    .speed = kind == Buff::Speed,
                                    .morale = kind == Buff::Morale};
                log.Add(state.buffs, {.kind = kind, .levels = levels, .fighters = {fighter.number}});
            }
        }
    }
}

// A deck that runs out during a round stays empty until CleanUpRound refills it, so fewer cards
// may be drawn than asked for.
void Battle::DrawCard(int team) {
    std::vector<Card>& deck = record.sides[team].deck;
    if (deck.empty()) return;
    record.log.Add(state.teams[team].hand, deck.back());
    deck.pop_back();
}

void Battle::GainEnergy(int team, int energy) {
    int& current = state.teams[team].energy;
    record.log.Set(current, std::min(current + energy, energyLimit));
}

// Moves a card from the hand to the picks and pays for it. All checks come before the first
// change, so a refused pick leaves everything as it was.
Battle::Error Battle::Pick(int team, int card) {
    Slots<Card>& hand = state.teams[team].hand;
    Slots<Card>& picks = state.round.picks[team];
    if (FindCard(picks, card) != picks.end()) return {}; // a repeated request
    const auto found = FindCard(hand, card);
    if (IsInputClosed(team)) return "The round is closed";
    if (found == hand.end()) return "This card isn't in your hand";

    // A copy is needed, since `found` points into the slot that Remove is about to empty.
    const Card picked = **found;
    int& energy = state.teams[team].energy;
    if (picked.disabled) return "This card can't be played any more";
    if (picked.energy > energy) return "Too little energy";
    const auto isMate = [&](const auto& other) {
        return other && CardTable::GetOwner(*other) == CardTable::GetOwner(picked);
    };
    if (std::ranges::count_if(picks, isMate) >= comboLimit) return "No creature plays more than four cards";

    record.log.Remove(hand, static_cast<size_t>(found - hand.begin()));
    record.log.Add(picks, picked);
    record.log.Set(energy, energy - picked.energy);
    return {};
}

// Works through the cards one by one and stops at the first error, without taking back what it did
// before. If the second of two cards wasn't picked, the first is in the hand again all the same.
Battle::Error Battle::Undo(int team, const std::vector<int>& cards) {
    Slots<Card>& hand = state.teams[team].hand;
    Slots<Card>& picks = state.round.picks[team];
    for (const int card : cards) {
        if (FindCard(hand, card) != hand.end()) continue; // a repeated request
        const auto found = FindCard(picks, card);
        if (found == picks.end()) return "This card wasn't picked";
        if (IsInputClosed(team)) return "The round is closed";

        const Card undone = **found;
        record.log.Remove(picks, static_cast<size_t>(found - picks.begin()));
        record.log.Add(hand, undone);
        int& energy = state.teams[team].energy;
        record.log.Set(energy, energy + undone.energy);
    }
    return {};
}

Battle::Error Battle::CastArtifact(int team, int fighter) {
    const auto artifact = std::ranges::find(state.artifacts, team, &Artifact::team);
    if (artifact == state.artifacts.end()) return "You brought no artifact";
    const auto isThisCast = [&](const auto& curse) {
        return curse && curse->fighter == fighter && curse->kind == artifact->kind;
    };
    // This comes before the check for a closed round, so that repeating an accepted cast still
    // succeeds after the player is ready. The same artifact on another creature is refused.
    if (artifact->used) {
        const bool isRepeated = std::ranges::any_of(state.curses, isThisCast);
        if (isRepeated) return {};
        return "The artifact is used up";
    }
    if (IsInputClosed(team)) return "The round is closed";
    if (fighter < 1 || fighter > 6 || !GetFighter(fighter).Stands()) return "There is nobody to cast it on";

    record.log.Set(artifact->used, true);
    record.log.Add(state.curses,
                   {.fighter = fighter, .kind = artifact->kind, .roundsLeft = artifact->rounds});
    return {};
}

// Cards that aren't in the hand are skipped, so a repeated request does nothing. Being ready
// doesn't prevent discarding; only a decided scene or battle does.
void Battle::Discard(int team, const std::vector<int>& cards) {
    Slots<Card>& hand = state.teams[team].hand;
    for (const int card : cards) {
        const auto found = FindCard(hand, card);
        if (found == hand.end() || state.winner) continue;
        record.sides[team].discards.push_back(**found);
        record.log.Remove(hand, static_cast<size_t>(found - hand.begin()));
    }
}

void Battle::SetReady(int team) {
    if (!IsInputClosed(team)) record.log.Set(state.round.ready[team], true);
}

// This ends the whole battle, even if more scenes would follow.
void Battle::Surrender(int team) {
    if (state.winner) return;
    record.log.Set(state.teams[team].surrendered, true);
    End(team == 0 ? SecondWins : FirstWins);
}

void Battle::End(Result result) {
    // With three scenes, scene 2 is the last, as 2 + 1 >= 3. Without a list of scenes, 0 + 1 >= 0
    // holds too, so a victory there is final at once.
    const bool isLastScene = record.scene + 1 >= std::ssize(record.scenes);
    record.log.Set(state.winner, result == NextScene && isLastScene ? FirstWins : result);
}

int Battle::HandSize(int team) const {
    return static_cast<int>(std::ranges::count_if(state.teams[team].hand,
                                                  [](const auto& card) { return card && !card->disabled; }));
}

// Levels up and down cancel each other out: 2 and -1 give 1. The sum has no limit.
int Battle::GetBuffLevel(const Fighter& fighter, int Levels::*kind) const {
    int level = 0;
    for (const auto& buff : state.buffs) {
        if (buff && buff->Bearer() == fighter.number) level += buff->levels.*kind;
    }
    return level;
}

// A team without fighters counts as beaten, too.
bool Battle::IsBeaten(int team) const {
    return std::ranges::none_of(state.teams[team].fighters, &Fighter::Stands);
}

// Needs the speed order from BeginRound. A first pass sets all shields and collects the cards, and
// a second plays them, so even the slowest creature has its shield before the first attack.
void Battle::PlayRound() {
    StateLog& log = record.log;
    std::vector<Card> cards;
    for (const int number : *state.round.speedOrder) {
        Fighter& fighter = GetFighter(number);
        const std::vector<Card> own = FindPicks(state.round.picks[fighter.team], number);
        if (own.empty()) continue;
        int shield = 0;
        for (const Card& card : own) shield += card.shield;
        log.Set(fighter.shield, shield);
        cards.insert(cards.end(), own.begin(), own.end());
    }
    std::vector<int> order;
    for (const Card& card : cards) order.push_back(card.uniqueId);
    log.Set(state.round.cardOrder, order);

    const auto isDecided = [&] { return IsBeaten(0) || IsBeaten(1); };
    // Both conditions are checked anew for each card, because an earlier one may have defeated its
    // owner or decided the round.
    for (const Card& card : cards) {
        if (!isDecided() && GetFighter(CardTable::GetOwner(card)).Stands()) CardPlay(*this, card).Run();
    }
    if (state.rush && !isDecided()) DealRushDamage();
    if (!isDecided()) return;

    // Both teams can fall in the same round, for instance by the rush, so this must be tested
    // before a single winner is named.
    if (IsBeaten(0) && IsBeaten(1)) {
        End(Draw);
    } else {
        End(IsBeaten(0) ? SecondWins : NextScene); // in the last scene, End turns this into a victory
    }
}

/// The damage grows from round to round, so that every battle ends.
void Battle::DealRushDamage() {
    StateLog& log = record.log;
    // With a rush from round 8, round 8 deals 30 * (8 - 8 + 1) = 30 and round 10 deals 90. Shields
    // don't help against it.
    const int damage = rushDamage * (state.rounds - record.rushFrom + 1);
    for (Team& team : state.teams) {
        for (Fighter& fighter : team.fighters) {
            if (!fighter.Stands()) continue;
            log.Set(state.cause.rush, damage);
            // A creature in its last stand has no HP to lose, so it would go on standing if its
            // turns weren't ended here. The rush doesn't start a last stand either.
            if (fighter.lastStandTurns) log.Set(fighter.lastStandTurns, 0);
            log.Set(fighter.hp, std::max(fighter.hp - damage, 0)); // clients wait for this change
        }
    }
}
