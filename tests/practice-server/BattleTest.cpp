/*
 * Tests the battle rules, the log of state changes and the computer player. Changes to the state
 * go through a log that is encoded into frames for clients, and a Mirror decodes these frames to
 * prove that a client ends up with the same state. Rule tests use a Duel, which rules out chance
 * and hands out chosen cards: give or pick cards, play the round, then begin another before
 * picking again. Tests of whole battles use seeds and let the computer choose. Fighters 1 to 3
 * belong to the first team, 4 to 6 to the second.
 */
#include "Mirror.h"
#include "SampleSides.h"
#include "battle/CardPlay.h"
#include "battle/Computer.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <functional>
#include <map>

using testing::ElementsAre;

namespace {

// Bytes are read as unsigned because a plain char may be negative from 80 upwards, which would
// print a minus sign.
std::string Hex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) text += fmt::format("{}{:02X}", text.empty() ? "" : " ", byte);
    return text;
}

/// A battle without chance, in which the test deals the cards.
struct Duel {
    explicit Duel(const std::string& first = "beast", const std::string& second = "beast")
        : battle(MakeRecord(first, second), Cards()) {
        Begin();
    }
    static BattleRecord MakeRecord(const std::string& first, const std::string& second) {
        BattleRecord record;
        record.sides = {MakeSide(101, first), MakeSide(201, second)};
        // A chance far below zero keeps critical hits away even if something is added to it. Tests
        // that want one force it through nextAttack.
        record.critChance = -1000;
        record.missChance = 0;
        return record;
    }
    // Replaces what the round has dealt: both hands are emptied and both teams get 10 energy.
    // Cards left over from an earlier round are gone as well, so tests give new ones after calling
    // this.
    void Begin() {
        battle.BeginRound();
        for (Team& team : state.teams) {
            team.hand.clear();
            team.energy = 10;
        }
    }

    /// Puts a card into the hand of the fighter's team, and returns its unique id.
    int Give(int fighter, const std::string& name) {
        // The counter is raised first, so the id is new within the battle and later cards continue
        // after it.
        battle.record.lastCard++;
        Card card = Cards().MakeCard(name, fighter);
        card.uniqueId = battle.record.lastCard;
        state.teams[battle.GetFighter(fighter).team].hand.emplace_back(card);
        return card.uniqueId;
    }
    // For picks that must succeed, as a refusal fails the test. Tests of refusals call battle.Pick
    // themselves with the id from Give.
    int Pick(int fighter, const std::string& name) {
        const int card = Give(fighter, name);
        EXPECT_EQ(battle.Pick(battle.GetFighter(fighter).team, card), "") << name;
        return card;
    }
    int Hp(int fighter) { return battle.GetFighter(fighter).hp; }

    Battle battle;
    // Bound to the battle of this very object. A copied Duel would still refer to the state of the
    // one it was copied from.
    BattleState& state = battle.state;
};

TEST(StateLog, EncodesChangesAsClientsReadThem) {
    StateLog log;
    // Written past the log on purpose: this prepares the state without recording a change.
    log.state.teams[0].hand.resize(5);
    Card card = Cards().MakeCard("plant-mouth-02", 1);
    card.uniqueId = 5;
    log.state.teams[0].hand[4] = card;

    const struct {
        std::function<void()> change;
        const char* bytes;
    } cases[] = {
        {[&] { log.Set(log.state.rounds, 1); }, "81 80 C0 81"},
        {[&] { log.Set(log.state.round, Round()); }, "81 80 9A 8A 83 8A 81 80 9A 81 80 BA 81 80"},
        {[&] {
             log.Set(log.state.round.speedOrder, std::vector{3, 1, 5});
         },
         "81 81 83 AA 87 83 80 83 81 81 82 85"},
        {[&] { log.Set(log.state.teams[0].energy, 3); }, "81 81 80 A0 83"},
        {[&] { log.Add(log.state.teams[0].hand, card); },
         "82 82 80 82 8E 86 80 02 99 88 80 90 BC 98 BC A0 85 C8 81"},
        {[&] { log.Set(log.state.winner, 1); }, "81 80 A8 81"},
        {[&] { log.Set(log.state.cause.buff, -1); }, "81 81 86 80 0F 7F 7F 7F FF"},
    };
    // The cases share one log and build on each other, so their order matters. The speed order,
    // for example, is set in the round that the case before it has reset.
    for (const auto& c : cases) {
        // Takes the newest change alone, as the end of the range is exclusive. The first eight
        // bytes are left out here, while the last check of this test compares a frame in full.
        c.change();
        EXPECT_EQ(Hex(log.Frame({log.Size() - 1, log.Size()}).substr(8)), c.bytes);
    }

    while (log.Size() < 16) log.Set(log.state.rounds, 1);
    // The log has been filled up to 16 changes, so the next three get the numbers 16, 17 and 18,
    // which is the range asked for below.
    log.Remove(log.state.teams[0].hand, 4);
    log.Add(log.state.round.picks[0], card);
    log.Set(log.state.teams[0].energy, 2);
    EXPECT_EQ(Hex(log.Frame({16, 19})),
              "00 00 00 10 00 00 00 03 83 82 80 82 84 "
              "82 82 83 81 8E 86 80 02 99 88 80 90 BC 98 BC A0 85 C8 81 81 81 80 A0 82");
}

TEST(Battle, AlwaysEndsAndIsMirroredExactly) {
    const char* kinds[] = {"beast", "plant", "bug", "aquatic", "bird", "reptile"};
    for (unsigned seed = 1; seed <= 12; seed++) {
        SCOPED_TRACE(seed);
        BattleRecord record;
        // Multiplying by 5 runs through the classes backwards: seed 1 sets plant against reptile,
        // seed 2 bug against bird, and seeds 3 and 6 a class against itself.
        record.sides = {MakeSide(101, kinds[seed % 6]), MakeSide(201, kinds[seed * 5 % 6])};
        record.dice.seed = seed;
        Battle battle(std::move(record), Cards());
        const StateLog& log = battle.record.log;
        // One mirror receives just the changes of each round, the other the full state. If a
        // change were missing from the log or encoded wrongly, the two would differ.
        Mirror mirror, whole;
        while (!battle.state.winner) {
            ASSERT_LT(battle.state.rounds, 20) << "the rush must end it";
            // Noted before the round begins, so that the frame also holds what BeginRound changes,
            // such as the cards dealt.
            const size_t told = log.Size();
            battle.BeginRound();
            for (const int team : {0, 1}) {
                EXPECT_LE(battle.HandSize(team), 16);
                PlayByComputer(battle, team);
            }
            battle.PlayRound();
            mirror.Apply(log.Frame({told, log.Size()}).substr(8));
            whole.Apply(log.EncodeState());
            ASSERT_EQ(mirror.state, whole.state);
        }
    }
}

/// Clients show the effects of a turn in the order of its changes, so the whole order matters.
TEST(Battle, SendsATurnsChangesInOrder) {
    const struct {
        const char* card;
        std::vector<std::string> changes; // after "card" and "attacker"
    } cases[] = {
        {"beast-mouth-02",
         {"4/4 = 4", "4/9 = 1", "4/5 = 1", "4/6 = 0", "4/8 = 125", "1,0,0/4 = 0", "1,0,0/3 = 0",
          "1,0,0/5 = 2", "4/11 = 1", "4/12 = 30", "3,7 + 2", "0,0,0/4 = 0", "0,0,0/3 = 85"}},
        {"plant-back-02", {}},
        {"bug-mouth-02",
         {"4/4 = 4", "4/9 = 1", "4/5 = 1", "4/6 = 0", "4/8 = 105", "1,0,0/4 = 0", "1,0,0/3 = 0",
          "1,0,0/5 = 2", R"(2 + {"0":2,"3":2,"4":{"0":0,"1":0,"2":-1},"5":[4]})", "3,7 + 1", "4/11 = 1",
          "4/12 = 30", "3,7 + 2", "0,0,0/4 = 0", "0,0,0/3 = 95"}},
        {"plant-mouth-02",
         {"4/4 = 4", "4/9 = 1", "4/5 = 1", "4/6 = 0", "4/8 = 60", "1,0,0/4 = 0", "1,0,0/3 = 0", "1,0,0/5 = 2",
          "6/1 = 1", "0,0,0/3 = 150", "6/1 = -1", "3,7 + 1", "4/11 = 1", "4/12 = 30", "3,7 + 2",
          "0,0,0/4 = 30"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.card);
        Duel duel;
        // With the counter at 0, the two picked cards get the ids 1 and 2, on which the expected
        // order [1,2] relies.
        duel.battle.record.lastCard = 0;
        duel.Pick(1, c.card);
        duel.Pick(4, "reptile-back-02");
        duel.battle.GetFighter(1).hp = 100;
        // The second fighter has 10 hit points behind a shield of 50, so even the attack of 60
        // fells it. The first one starts at 100, which leaves room for healing: the plant card
        // lifts it to 150. After the beast card, 30 points strike back at a shield of 15, which
        // leaves 85.
        duel.battle.GetFighter(4).hp = 10;
        Mirror mirror;
        mirror.Apply(duel.battle.record.log.EncodeState());
        const size_t told = duel.battle.record.log.Size();
        duel.battle.PlayRound();
        const std::string frame = duel.battle.record.log.Frame({told, duel.battle.record.log.Size()});
        mirror.Apply(std::string_view(frame).substr(8));

        const std::vector<std::string>& changes = mirror.changes;
        // The iterators below reach six changes into the list, so a shorter one has to end the
        // test here.
        ASSERT_GE(changes.size(), 6u);
        EXPECT_THAT(changes[0], testing::StartsWith("0,0,0/4 = ")) << "shields come first";
        // Before the turn's own changes come the two shields, the card order, the reset of the
        // turn, its card and its attacker. The next reset starts another turn, so the comparison
        // ends there. A card without an attack adds nothing in between.
        const auto turn = changes.begin() + 6;
        EXPECT_THAT(std::vector(changes.begin() + 1, turn),
                    ElementsAre("1,0,0/4 = 50", "3/6 = [1,2]", "/4 = {}", "4/0 = 1", "4/3 = 1"));
        EXPECT_EQ(std::vector(turn, std::find(turn, changes.end(), "/4 = {}")), c.changes);
    }
}

TEST(Battle, PlaysTheSameWithTheSameSeed) {
    const auto play = [](std::uint64_t seed) {
        BattleRecord record;
        record.sides = {MakeSide(101, "bug"), MakeSide(201, "bird")};
        record.dice.seed = seed;
        Battle battle(std::move(record), Cards());
        while (!battle.state.winner) {
            battle.BeginRound();
            for (const int team : {0, 1}) PlayByComputer(battle, team);
            battle.PlayRound();
        }
        return battle.record.log.Replay();
    };
    EXPECT_EQ(play(7), play(7));
    // Guards against dice that ignore their seed, with which the check above would pass as well.
    EXPECT_NE(play(7), play(8));
}

/// Lets the computer play battles between equal teams, with a strength for each side. Returns the percentage
/// of decided battles that the first team wins.
double CountWins(std::array<int, 2> strengths, int duels) {
    const char* kinds[] = {"beast", "plant", "bug", "aquatic", "bird", "reptile"};
    std::map<int, int> results;
    for (int i = 0; i < duels; i++) {
        BattleRecord record;
        record.sides = {MakeSide(101, kinds[i % 6]), MakeSide(201, kinds[i % 6])};
        // Both sides get the same class and the same artifact. The class changes with each battle
        // and the artifact's kind after six, so 36 battles go through all pairs of them.
        for (Side& side : record.sides) side.artifact = Artifact{.id = 1, .kind = i / 6 % 6, .rounds = 2};
        record.dice.seed = static_cast<std::uint64_t>(i);
        Battle battle(std::move(record), Cards());
        while (!battle.state.winner) {
            battle.BeginRound();
            for (const int team : {0, 1}) {
                // The record holds one strength for both sides, so it has to be set again before
                // each side plays.
                battle.record.strength = strengths[team];
                PlayByComputer(battle, team);
            }
            battle.PlayRound();
        }
        results[*battle.state.winner]++;
    }
    // Draws count for neither side. A result that didn't occur reads as 0, but at least one battle
    // has to be decided for the percentage to mean anything.
    const int first = results[Battle::FirstWins];
    return 100.0 * first / (first + results[Battle::SecondWins]);
}

TEST(Battle, BothSidesWinEquallyOften) {
    const double wins = CountWins({0, 0}, 400);
    EXPECT_GT(wins, 45);
    EXPECT_LT(wins, 55);
}

TEST(Computer, StrengthDecidesHowOftenItWins) {
    EXPECT_GT(CountWins({100, 0}, 150), 65) << "the strongest against the weakest";
    EXPECT_LT(CountWins({0, 100}, 150), 35) << "the weakest against the strongest";
}

// An advantage adds a fifth and a disadvantage takes one away: 125 becomes 150 or 100. A critical
// hit gives half as much again, 187.5, which is rounded to 188.
TEST(Battle, DamageDependsOnClassesAndLuck) {
    const struct {
        const char* attacker;
        const char* defender;
        ForcedAttack next;
        int damage; // of a card with an attack of 125
    } cases[] = {
        {"beast", "beast", {}, 125},
        {"beast", "reptile", {}, 150},
        {"beast", "aquatic", {}, 100},
        {"bird", "plant", {}, 150}, // the last class against the first
        {"beast", "none", {}, 125},
        {"beast", "beast", {.crit = true}, 188},
        {"beast", "beast", {.miss = true}, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{} against {}", c.attacker, c.defender));
        Duel duel;
        // The classes are changed in the record after the battle has begun, so this relies on
        // damage being computed from the record's creatures.
        for (Creature& creature : duel.battle.record.sides[0].creatures) creature.kind = c.attacker;
        for (Creature& creature : duel.battle.record.sides[1].creatures) creature.kind = c.defender;
        duel.battle.record.nextAttack = c.next;
        duel.Pick(1, "beast-mouth-02");
        duel.battle.PlayRound();
        EXPECT_EQ(duel.Hp(4), 460 - c.damage);
        EXPECT_EQ(duel.state.turn.damage, c.damage);
    }
}

TEST(Battle, MeleeHitsTheFirstAndRangedTheLastEnemy) {
    Duel duel;
    duel.Pick(3, "beast-mouth-02"); // the fastest, so this one comes first
    duel.Pick(1, "reptile-horn-02");
    // This card is picked last, yet its shield already counts against the first attack, because
    // shields are raised before the attacks are played.
    duel.Pick(4, "plant-back-02");
    duel.battle.PlayRound();
    EXPECT_EQ(duel.Hp(4), 460 - (125 - 105)) << "the shield goes first";
    EXPECT_EQ(duel.Hp(5), 460);
    EXPECT_EQ(duel.Hp(6), 460 - 110);
    duel.Begin();
    EXPECT_EQ(duel.battle.GetFighter(4).shield, 0) << "a shield ends with the round";
}

TEST(Battle, RefusesInvalidPicksAndIgnoresRepeatedOnes) {
    Duel duel;
    Battle& battle = duel.battle;
    int& energy = duel.state.teams[0].energy;
    EXPECT_NE(battle.Pick(0, 9999), "") << "not in the hand";
    EXPECT_NE(battle.Pick(0, duel.Give(4, "beast-mouth-02")), "") << "a card of the other team";

    const int card = duel.Pick(1, "beast-mouth-02");
    EXPECT_EQ(energy, 9);
    EXPECT_EQ(battle.Pick(0, card), "");
    EXPECT_EQ(energy, 9) << "clients repeat an input if its answer was lost";
    EXPECT_EQ(battle.Undo(0, {card}), "");
    // Repeating an undo must not pay the energy back twice: the team stays at 10.
    EXPECT_EQ(battle.Undo(0, {card}), "");
    EXPECT_EQ(energy, 10);
    EXPECT_EQ(battle.HandSize(0), 1);

    // At one energy each, these four cards leave 6, so the fifth is refused for the limit per
    // creature and not for its cost.
    for (int i = 0; i < 4; i++) duel.Pick(1, "beast-mouth-02");
    EXPECT_NE(battle.Pick(0, duel.Give(1, "beast-mouth-08")), "") << "a fifth card of one creature";
    duel.Pick(2, "beast-mouth-08");
    energy = 1;
    EXPECT_NE(battle.Pick(0, duel.Give(2, "beast-mouth-10")), "") << "too little energy";
    // Has to come after the other checks, because a team that is ready can't pick any more.
    battle.SetReady(0);
    EXPECT_NE(battle.Pick(0, duel.Give(2, "beast-mouth-08")), "") << "after being ready";
    // The id after the first card belongs to the first of the four picked in the loop. It could be
    // undone if the team weren't ready.
    EXPECT_NE(battle.Undo(0, {card + 1}), "");
}

TEST(Battle, OnlyTheFirstToFallMakesALastStand) {
    Duel duel;
    // Both are weak enough to fall to one hit, but the enemy in front shields the other: fighter 5
    // is reached only after 4 is gone.
    for (const int fighter : {4, 5}) duel.battle.GetFighter(fighter).hp = 10;
    duel.Pick(3, "beast-mouth-02");
    duel.battle.PlayRound();
    EXPECT_EQ(duel.Hp(4), 0);
    EXPECT_EQ(duel.battle.GetFighter(4).lastStandTurns, 2);

    // Playing a card and being hit use up both turns of the last stand. Fighter 4 loses its other cards.
    duel.Begin();
    duel.Pick(4, "beast-mouth-02");
    // Given but not picked, so it is still in the hand when its fighter falls. It then stays there
    // disabled, and HandSize no longer counts it.
    duel.Give(4, "beast-back-02");
    duel.Pick(1, "beast-mouth-02");
    duel.battle.PlayRound();
    EXPECT_FALSE(duel.battle.GetFighter(4).Stands());
    EXPECT_TRUE(duel.state.teams[1].hand.back()->disabled);
    EXPECT_NE(duel.battle.Pick(1, duel.state.teams[1].hand.back()->uniqueId), "");
    EXPECT_EQ(duel.battle.HandSize(1), 0);

    duel.Begin();
    EXPECT_THAT(*duel.state.round.speedOrder, ElementsAre(3, 6, 2, 5, 1));
    duel.Begin();
    EXPECT_THAT(*duel.state.round.speedOrder, ElementsAre(6, 3, 5, 2, 1))
        << "ties alternate between the teams";
    // With 4 gone, fighter 5 is the first enemy and still has its 10 hit points.
    duel.Pick(3, "beast-mouth-02");
    duel.battle.PlayRound();
    EXPECT_FALSE(duel.battle.GetFighter(5).Stands()) << "only the first makes a last stand";
}

TEST(Battle, CardsHaveTheEffectsOfTheirTexts) {
    const struct {
        const char* card;
        int shown; // number of effects that are shown
        std::function<bool(Duel&)> check;
    } cases[] = {
        {"beast-horn-02", 1,
         [](Duel& d) { return d.battle.GetBuffLevel(d.battle.GetFighter(1), &Levels::attack) == 1; }},
        {"bird-back-02", 1,
         [](Duel& d) { return d.battle.GetBuffLevel(d.battle.GetFighter(1), &Levels::speed) == 1; }},
        {"bug-mouth-02", 1,
         [](Duel& d) { return d.battle.GetBuffLevel(d.battle.GetFighter(4), &Levels::morale) == -1; }},
        {"bug-tail-02", 1, [](Duel& d) { return d.state.buffs.back()->kind == Buff::Poison; }},
        {"bird-tail-02", 1, [](Duel& d) { return d.state.turn.hits == 2 && d.Hp(4) == 460 - 2 * 58; }},
        {"plant-mouth-02", 1, [](Duel& d) { return d.Hp(1) == 150; }},
        {"beast-tail-02", 1, [](Duel& d) { return d.battle.HandSize(0) == 1; }},
        {"aquatic-tail-02", 1, [](Duel& d) { return d.state.teams[0].energy == 10; }},
        {"plant-back-02", 0, [](Duel& d) { return d.Hp(4) == 460 && d.state.round.cardOrder->size() == 1; }},
        {"reptile-mouth-02", 0, [](Duel& d) { return d.state.buffs.empty(); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.card);
        Duel duel;
        // Fighter 1 needs to have lost hit points, or the healing of the plant card couldn't be
        // seen.
        duel.battle.GetFighter(1).hp = 100;
        duel.Pick(1, c.card);
        duel.battle.PlayRound();
        EXPECT_TRUE(c.check(duel));
        EXPECT_EQ(duel.state.round.triggered.size(), c.shown);
    }
}

TEST(Battle, BuffsLastForANumberOfCards) {
    Duel duel;
    duel.Pick(1, "beast-horn-02");
    for (int i = 0; i < 3; i++) duel.Pick(1, "beast-mouth-02");
    duel.battle.PlayRound();
    EXPECT_EQ(duel.Hp(6), 460 - 110);
    // The horn raises the attack by a tenth for the next two cards, so 125 becomes 137.5, rounded
    // to 138, twice. The third card is back at 125.
    EXPECT_EQ(duel.Hp(4), 460 - 138 - 138 - 125);
}

TEST(Battle, PoisonHurtsAfterEachCardOfItsBearer) {
    Duel duel;
    duel.Pick(3, "bug-tail-02");
    duel.Pick(3, "bug-tail-02");
    // Fighter 3 is faster, so both poisons are in place before these cards are played. Two poisons
    // of 10 points hurt after each of two cards, which makes 40.
    for (int i = 0; i < 2; i++) duel.Pick(4, "plant-back-02");
    duel.battle.PlayRound();
    EXPECT_EQ(duel.Hp(4), 460 - 2 * 2 * 10) << "the shield took the attacks";
}

TEST(Battle, OnlyMeleeAttackersAreStruckBack) {
    Duel duel;
    duel.Pick(4, "reptile-back-02");
    duel.Pick(3, "beast-mouth-02");
    duel.Pick(2, "beast-horn-02"); // a ranged attack on another creature
    duel.battle.PlayRound();
    EXPECT_EQ(duel.Hp(3), 460 - (30 - 15)) << "the attacker has a shield, too";
    EXPECT_EQ(duel.Hp(2), 460);
}

TEST(Battle, ArtifactsChangeAClassForSomeRounds) {
    BattleRecord record = Duel::MakeRecord("beast", "beast");
    record.sides[0].artifact = Artifact{.id = 1, .kind = 3, .rounds = 2, .level = 2}; // of reptiles
    Battle battle(std::move(record), Cards());
    battle.BeginRound();
    EXPECT_NE(battle.CastArtifact(1, 4), "") << "the other team has none";
    EXPECT_EQ(battle.CastArtifact(0, 4), "");
    EXPECT_EQ(battle.CastArtifact(0, 4), "") << "repeated";
    EXPECT_NE(battle.CastArtifact(0, 5), "") << "it is used up";
    const auto hit = [&] {
        const int before = battle.GetFighter(4).hp;
        Card card = Cards().MakeCard("beast-mouth-02", 1);
        // The card is put straight among the picks, because this battle deals random hands and the
        // test needs the same attack each time.
        battle.state.round.picks[0].emplace_back(card);
        battle.PlayRound();
        // Beginning the next round belongs to the measurement, as the artifact's rounds have to
        // run out between hits. Two hits get the advantage over the changed class, the third does
        // not.
        battle.BeginRound();
        return before - battle.GetFighter(4).hp;
    };
    EXPECT_EQ(hit(), 150);
    EXPECT_EQ(hit(), 150);
    EXPECT_EQ(hit(), 125);
}

TEST(Battle, TheRushHurtsEverybody) {
    Duel duel;
    duel.battle.BeginRush();
    duel.battle.GetFighter(5).hp = 20;
    duel.battle.PlayRound();
    EXPECT_EQ(duel.Hp(1), 430);
    EXPECT_EQ(duel.Hp(5), 0);
    EXPECT_FALSE(duel.battle.GetFighter(5).Stands()) << "no last stand";
    duel.Begin();
    // The first round of the rush took 30 points and this one must take at least 60, so the damage
    // grows. Everybody left falls in the same round, so neither team wins.
    for (const int fighter : {1, 2, 3, 4, 6}) duel.battle.GetFighter(fighter).hp = 60;
    duel.battle.PlayRound();
    EXPECT_EQ(duel.state.winner, Battle::Draw);
}

TEST(Battle, AStageContinuesWithTheNextScene) {
    BattleRecord record = Duel::MakeRecord("beast", "beast");
    record.scenes = {MakeSide(201, "bug"), MakeSide(301, "bug")};
    Battle battle(std::move(record), Cards());
    battle.BeginRound();
    battle.GetFighter(2).hp = 77;
    // Felling the enemies by hand ends the scene without an attack, so the 77 hit points set above
    // can't change by chance.
    for (Fighter& fighter : battle.state.teams[1].fighters) fighter.hp = 0;
    battle.PlayRound();
    ASSERT_EQ(battle.state.winner, Battle::NextScene);
    // Both values are noted before the scene changes. New cards must get higher ids and new
    // messages must follow the old ones, although the count of rounds starts again at 1.
    const int lastCard = battle.record.lastCard;
    const size_t told = battle.record.log.Size();
    battle.EnterNextScene();
    battle.BeginRound();
    EXPECT_EQ(battle.state.rounds, 1);
    EXPECT_EQ(battle.GetFighter(2).hp, 77) << "damage stays";
    EXPECT_EQ(battle.GetFighter(4).id, 301);
    EXPECT_GT(battle.state.teams[0].hand[0]->uniqueId, lastCard);
    EXPECT_EQ(battle.record.log.CurrentRound().first, told) << "message numbers continue";
    // No scene is left after this one, so the same defeat now wins the battle instead of leading
    // to another scene.
    for (Fighter& fighter : battle.state.teams[1].fighters) fighter.hp = 0;
    battle.PlayRound();
    EXPECT_EQ(battle.state.winner, Battle::FirstWins);
}

} // namespace
