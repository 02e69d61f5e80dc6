#include "Battle.h"

#include "CardPlay.h"
#include "Hex.h"

#include <algorithm>
#include <tuple>

namespace {

constexpr int copies = 3; // of each of a creature's cards
constexpr int handLimit = 12;
constexpr int comboLimit = 4; // cards of one creature in a round
constexpr int energyLimit = 10;
constexpr int rushDamage = 30; // more each round

int CardsOf(int round) {
    return round == 1 ? 5 : 4;
}

auto FindCard(Slots<Card>& cards, int uniqueId) {
    return std::ranges::find_if(cards, [&](const auto& card) { return card && card->uniqueId == uniqueId; });
}

std::vector<int> Bytes(const std::string& genes) {
    std::vector<int> bytes;
    for (const char byte : Hex::Read(std::string_view(genes).substr(2)))
        bytes.push_back(static_cast<unsigned char>(byte));
    return bytes;
}

} // namespace

int Dice::Roll(int sides) {
    std::uint64_t mixed = seed += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return static_cast<int>((mixed ^ mixed >> 31) % static_cast<unsigned>(sides));
}

void Dice::Shuffle(std::vector<Card>& cards) {
    for (size_t left = cards.size(); left > 1; left--) {
        std::swap(cards[left - 1], cards[static_cast<size_t>(Roll(static_cast<int>(left)))]);
    }
}

Battle::Battle(BattleRecord start, const CardTable& cards)
    : record(std::move(start))
    , cards(cards) {
    if (record.log.Size()) return; // it goes on where it was
    for (const int team : {0, 1}) {
        Enter(team);
        Deal(team);
    }
}

void Battle::Enter(int team) {
    const Side& side = record.sides[team];
    state.teams[team] = {.index = team};
    for (const Creature& creature : side.creatures) {
        std::vector<Fighter>& fighters = state.teams[team].fighters;
        Fighter& fighter = fighters.emplace_back(creature.fighter);
        fighter.team = team;
        fighter.position = static_cast<int>(fighters.size()) - 1;
        fighter.number = 1 + 3 * team + fighter.position;
        fighter.hp = fighter.stats.hp;
        for (const std::string& name : creature.cards) {
            fighter.cards.push_back(cards.Make(name, fighter.number));
        }
        if (side.isComputer && !creature.genes.empty()) {
            state.looks.push_back({fighter.number, Bytes(creature.genes)});
        }
    }
    if (side.artifact) state.artifacts.emplace_back(*side.artifact).team = team;
}

void Battle::Deal(int team) {
    Side& side = record.sides[team];
    side.deck.clear();
    side.discards.clear();
    state.teams[team].hand.clear();
    state.teams[team].energy = 0;
    for (const Fighter& fighter : state.teams[team].fighters) {
        for (const Card& card : fighter.cards) {
            for (int i = 0; i < copies; i++) side.deck.emplace_back(card).uniqueId = ++record.lastCard;
        }
    }
    record.dice.Shuffle(side.deck);
}

void Battle::EnterNextScene() {
    record.sides[1] = record.scenes.at(static_cast<size_t>(++record.scene));
    Enter(1);
    Deal(0);
    Deal(1);
    state.round = {};
    state.buffs.clear();
    state.curses.clear();
    state.winner.reset();
    state.rush = false;
    state.rounds = 0;
}

/// Puts away what the last round left. Clients learn of it by the whole state that follows.
void Battle::TidyUp(int team) {
    Side& side = record.sides[team];
    Team& now = state.teams[team];
    for (const auto& card : state.round.picks[team]) {
        if (card) side.discards.push_back(*card);
    }
    std::erase(now.hand, std::nullopt);
    for (; now.hand.size() > handLimit; now.hand.pop_back()) side.discards.push_back(*now.hand.back());

    const auto isLost = [&](const Card& card) { return !GetFighter(CardTable::Owner(card)).Stands(); };
    std::erase_if(side.deck, isLost);
    std::erase_if(side.discards, isLost);
    for (auto& card : now.hand) card->disabled = isLost(*card);
    if (std::ssize(side.deck) < CardsOf(state.rounds + 1)) {
        record.dice.Shuffle(side.discards);
        side.deck.insert(side.deck.begin(), side.discards.begin(), side.discards.end());
        side.discards.clear();
    }
    now.deck.assign(side.deck.size(), 1);
    now.discards.assign(side.discards.size(), 1);
    for (Fighter& fighter : now.fighters) fighter.shield = 0;
}

/// The fastest first. Of two who are equally fast it is one team's in one round, and the other's in the next.
std::vector<int> Battle::SpeedOrder() const {
    std::vector<std::tuple<int, int, int>> order;
    for (const Team& team : state.teams) {
        const int turn = (state.rounds + team.index) % 2 == 0;
        for (const Fighter& fighter : team.fighters) {
            const int speed = fighter.stats.speed + 5 * GetLevel(fighter, &Levels::speed);
            if (fighter.Stands()) order.emplace_back(-speed, turn, fighter.number);
        }
    }
    std::ranges::sort(order);
    std::vector<int> numbers;
    for (const auto& [speed, turn, number] : order) numbers.push_back(number);
    return numbers;
}

void Battle::BeginRound() {
    TidyUp(0);
    TidyUp(1);
    state.round = {};
    state.turn = {};
    state.cause = {};
    std::erase_if(state.buffs,
                  [&](const auto& buff) { return !buff || !GetFighter(buff->fighters[0]).Stands(); });
    std::erase_if(state.curses, [](const auto& curse) { return curse->roundsLeft < 1; });

    StateLog& log = record.log;
    log.TellAll();
    const int round = state.rounds + 1;
    log.Set(state.rounds, round);
    log.Set(state.round, Round());
    log.Set(state.round.speedOrder, SpeedOrder());
    for (const int team : {0, 1}) GainEnergy(team, round == 1 ? 3 : 2);
    for (const int team : {0, 1}) {
        for (int i = 0; i < CardsOf(round); i++) DrawCard(team);
    }
    for (auto& curse : state.curses) log.Set(curse->roundsLeft, curse->roundsLeft - 1);
    if (round >= record.rushFrom) BeginRush();
}

void Battle::BeginRush() {
    record.rushFrom = std::min(record.rushFrom, state.rounds);
    record.log.Set(state.rush, true);
}

void Battle::Crowd() {
    StateLog& log = record.log;
    for (Team& team : state.teams) {
        for (size_t i = 0; i < team.hand.size(); i++) {
            if (team.hand[i]) log.Remove(team.hand, i);
        }
        for (const Fighter& fighter : team.fighters) {
            if (!fighter.Stands()) continue;
            for (Card card : fighter.cards) {
                card.uniqueId = ++record.lastCard;
                card.energy = 0;
                log.Add(team.hand, card);
            }
            for (int kind = 0; kind < 8; kind++) {
                const auto isSame = [&](const auto& buff) {
                    return buff && buff->kind == kind && buff->fighters[0] == fighter.number;
                };
                if (std::ranges::any_of(state.buffs, isSame)) continue;
                const Levels levels{kind == Buff::Attack, kind == Buff::Speed, kind == Buff::Morale};
                log.Add(state.buffs, {kind, Buff::endless, levels, {fighter.number}});
            }
        }
    }
}

void Battle::DrawCard(int team) {
    std::vector<Card>& deck = record.sides[team].deck;
    if (deck.empty()) return;
    record.log.Add(state.teams[team].hand, deck.back());
    deck.pop_back();
}

void Battle::GainEnergy(int team, int energy) {
    int& now = state.teams[team].energy;
    record.log.Set(now, std::min(now + energy, energyLimit));
}

Battle::Refusal Battle::Pick(int team, int card) {
    Slots<Card>& hand = state.teams[team].hand;
    Slots<Card>& picks = state.round.picks[team];
    if (FindCard(picks, card) != picks.end()) return {};
    const auto found = FindCard(hand, card);
    if (IsClosed(team)) return "The round is closed";
    if (found == hand.end()) return "This card isn't in your hand";

    const Card picked = **found;
    int& energy = state.teams[team].energy;
    if (picked.disabled) return "This card can't be played any more";
    if (picked.energy > energy) return "Too little energy";
    const auto isMate = [&](const auto& other) {
        return other && CardTable::Owner(*other) == CardTable::Owner(picked);
    };
    if (std::ranges::count_if(picks, isMate) >= comboLimit) return "No creature plays more than four cards";

    record.log.Remove(hand, static_cast<size_t>(found - hand.begin()));
    record.log.Add(picks, picked);
    record.log.Set(energy, energy - picked.energy);
    return {};
}

Battle::Refusal Battle::Undo(int team, const std::vector<int>& cards) {
    Slots<Card>& hand = state.teams[team].hand;
    Slots<Card>& picks = state.round.picks[team];
    for (const int card : cards) {
        if (FindCard(hand, card) != hand.end()) continue;
        const auto found = FindCard(picks, card);
        if (found == picks.end()) return "This card wasn't picked";
        if (IsClosed(team)) return "The round is closed";

        const Card undone = **found;
        record.log.Remove(picks, static_cast<size_t>(found - picks.begin()));
        record.log.Add(hand, undone);
        int& energy = state.teams[team].energy;
        record.log.Set(energy, energy + undone.energy);
    }
    return {};
}

Battle::Refusal Battle::CastArtifact(int team, int fighter) {
    const auto artifact = std::ranges::find(state.artifacts, team, &Artifact::team);
    if (artifact == state.artifacts.end()) return "You brought no artifact";
    const auto isDone = [&](const auto& curse) {
        return curse && curse->fighter == fighter && curse->kind == artifact->kind;
    };
    if (artifact->used) return std::ranges::any_of(state.curses, isDone) ? "" : "The artifact is used up";
    if (IsClosed(team)) return "The round is closed";
    if (fighter < 1 || fighter > 6 || !GetFighter(fighter).Stands()) return "There is nobody to cast it on";

    record.log.Set(artifact->used, true);
    record.log.Add(state.curses, {fighter, artifact->kind, artifact->rounds});
    return {};
}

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
    if (!IsClosed(team)) record.log.Set(state.round.ready[team], true);
}

void Battle::Surrender(int team) {
    if (state.winner) return;
    record.log.Set(state.teams[team].surrendered, true);
    End(team == 0 ? SecondWins : FirstWins);
}

void Battle::End(Result result) {
    const bool isLastScene = record.scene + 1 >= std::ssize(record.scenes);
    record.log.Set(state.winner, result == NextScene && isLastScene ? FirstWins : result);
}

int Battle::HandSize(int team) const {
    return static_cast<int>(std::ranges::count_if(state.teams[team].hand,
                                                  [](const auto& card) { return card && !card->disabled; }));
}

int Battle::GetLevel(const Fighter& fighter, int Levels::*kind) const {
    int level = 0;
    for (const auto& buff : state.buffs) {
        if (buff && buff->fighters[0] == fighter.number) level += buff->levels.*kind;
    }
    return level;
}

bool Battle::IsBeaten(int team) const {
    return std::ranges::none_of(state.teams[team].fighters, &Fighter::Stands);
}

void Battle::PlayRound() {
    StateLog& log = record.log;
    std::vector<Card> cards;
    for (const int number : *state.round.speedOrder) {
        Fighter& fighter = GetFighter(number);
        int shield = 0;
        const size_t before = cards.size();
        for (const auto& card : state.round.picks[fighter.team]) {
            if (!card || CardTable::Owner(*card) != number) continue;
            cards.push_back(*card);
            shield += card->shield;
        }
        if (cards.size() > before) log.Set(fighter.shield, shield);
    }
    std::vector<int> order;
    for (const Card& card : cards) order.push_back(card.uniqueId);
    log.Set(state.round.cardOrder, order);

    const auto isDecided = [&] { return IsBeaten(0) || IsBeaten(1); };
    for (const Card& card : cards) {
        if (!isDecided() && GetFighter(CardTable::Owner(card)).Stands()) CardPlay(*this, card).Run();
    }
    if (state.rush && !isDecided()) HurtAll();
    if (!isDecided()) return;

    End(!IsBeaten(1) ? SecondWins : IsBeaten(0) ? Draw : NextScene);
}

/// It gets worse from round to round, so that every battle ends.
void Battle::HurtAll() {
    StateLog& log = record.log;
    const int damage = rushDamage * (state.rounds - record.rushFrom + 1);
    for (Team& team : state.teams) {
        for (Fighter& fighter : team.fighters) {
            if (!fighter.Stands()) continue;
            log.Set(state.cause.rush, damage);
            if (fighter.lastStandTurns) log.Set(fighter.lastStandTurns, 0);
            log.Set(fighter.hp, std::max(fighter.hp - damage, 0)); // clients wait for this one
        }
    }
}
