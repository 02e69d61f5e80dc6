/*
 * Checks how the battle processor turns state messages into events, recorded turns and card
 * counts. The helpers write a full state and small operations on it as strings, and the fixture
 * loads that state before each test. Apply queues operations, advances the processor and returns
 * the raised events as text, while TakeTriggers does so for what was stored in the turns. The
 * operations of a test build on each other, so their order matters.
 */
#include "StateWriter.h"
#include "TestProcessor.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "engine/core/Clock.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

using namespace StateWriter;

namespace {

enum Kind { Melee, Ranged, Support };

// Packed card ids: the fighter's compressed id is above the lowest byte, which is the ability.
constexpr int beastMouth = 1, bugHorn = 0x4A, plantMouth = 0x19;
// Of(4, bugHorn) is 4 << 8 | 0x4A, so 1024 + 74 = 1098. An ability above 255 would run into the
// fighter's bits.
constexpr int Of(int fighter, int ability) {
    return fighter << 8 | ability;
}

// Field 3 is the health and field 10 the compressed id, by which cards, buffs and turns name the
// fighter. Armor, field 4, is absent until a test sets it.
std::string Fighter(int id, int number, int team) {
    return Node({{0, Number(id)}, {1, Number(team)}, {3, Number(100)}, {6, Number(7)}, {10, Number(number)}});
}
std::string Card(int id, int uniqueId, int type = Melee) {
    return Node({{0, Number(id)},
                 {1, Number(type)},
                 {2, Number(50)},
                 {3, Number(20)},
                 {4, Number(uniqueId)},
                 {9, Number(1)}});
}
std::string Buff(int id, int attack, const std::vector<std::string>& bearers) {
    return Node({{0, Number(id)}, {4, Node({{0, Number(attack)}})}, {5, List(bearers)}});
}

/// Fighters 101 and 102 against 201, with the compressed ids 1, 2 and 4. The first team holds card 11.
std::string Start(int round = 0) {
    const auto team = [](int index, const std::string& fighters, const std::string& hand) {
        return Node({{0, fighters},
                     {1, List({Number(1), Number(1), Number(1)})},
                     {2, hand},
                     {4, Number(3)},
                     {6, Number(index)}});
    };
    // Paths in the tests follow this layout: {0, 0, 1} is the first team, its fighters, the second
    // of them, so 102. {0, 2, 0} is the first card in that team's hand, and {3, 1} and {3, 3} hold
    // the cards picked by the teams 0 and 1.
    return Whole(
        {{0, team(0, List({Fighter(101, 1, 0), Fighter(102, 2, 0)}), List({Card(Of(1, beastMouth), 11)}))},
         {1, team(1, List({Fighter(201, 4, 1)}), List({}))},
         {2, List({Buff(5, 2, {Number(1)})})},
         {3, Node({{1, List({})}, {3, List({})}, {7, List({})}})},
         {4, Node({})},
         {6, Node({{0, Number(-1)}, {1, Number(-1)}})},
         {8, Number(round)},
         {9, List({Node({{0, Number(7)}, {2, Number(4)}, {3, Number(2)}, {6, Number(2)}})})},
         {10, List({})}});
}
// Replaces node 3 as a whole, with the lists 1, 3 and 7 present but empty, since the tests add to
// them.
const std::string freshRound = Replace({}, 3, Node({{1, List({})}, {3, List({})}, {7, List({})}}));

/// Collects all events as text.
class BattleDataProcessorTest : public ProcessorTest {
protected:
    BattleDataProcessorTest() {
        Clock::UseTestTime();
        BattleEvents& events = battle.events;
        events.onDrawCard = [this](int card, int place) { Tell("draw {} at {}", card, place); };
        events.onDropCard = [this](int card, int place) { Tell("drop {} at {}", card, place); };
        events.onDisableCard = [this](int card, bool isDisabled) { Tell("disable {} {}", card, isDisabled); };
        events.onPickCard = [this](int card, int place) { Tell("pick {} at {}", card, place); };
        events.onTeamArtifactUsed = [this](int team) { Tell("artifact of {}", team); };
        events.onCurseUpdated = [this] { Tell("curses"); };
        events.onReplayCurseUpdated = [this] { Tell("curses before the turns"); };
        events.onUpdateArmor = [this](const std::string& fighter, int armor) {
            Tell("armor {} {}", fighter, armor);
        };
        events.onSyncEnergy = [this](int team, int energy) { Tell("energy {} {}", team, energy); };
        events.onSetUpdateSpeedOrder = [this](const std::vector<std::string>& order) {
            Tell("order {}", fmt::join(order, " "));
        };
        events.onPlayerReady = [this](int team) { Tell("ready {}", team); };
        events.onUpdateRound = [this](int round) { Tell("round {}", round); };
        events.onBeginOverdueGameRush = [this] { Tell("rush"); };
        battle.messages.push_back(Start());
        battle.LoadFullState();
    }
    ~BattleDataProcessorTest() override { Clock::UseDeviceTime(); }

    template <class... T>
    void Tell(fmt::format_string<T...> format, T&&... values) {
        if (!story.empty()) story += "; ";
        story += fmt::format(format, std::forward<T>(values)...);
    }
    // If Advance throws, the story isn't taken and stays for the caller; DropsInvalidMessages
    // reads it that way.
    std::string Apply(std::string operations) {
        battle.messages.push_back(std::move(operations));
        battle.Advance();
        return std::exchange(story, {});
    }

    // Returns and clears what has been recorded in the turns.
    std::string TakeTriggers() {
        // The text is ordered by turn, and within a turn by kind: stats, texts, then player
        // states. It doesn't show in which order records of different kinds were made.
        for (const auto& turn : *battle.PendingTurnsInRound()) {
            for (const auto& change : std::exchange(turn->statsChangeTriggers, {})) {
                constexpr const char* names[] = {"hp", "armor", "last stand", "buff"};
                Tell("{}.{} {} {} {}", change.phase, change.hitIndex, names[change.statsId], change.vexoId,
                     change.newValue);
            }
            for (const auto& text : std::exchange(turn->statsDecorateTriggers, {})) {
                Tell("{}.{} text {} {} {}", text.phase, text.hitIndex, text.vexoId, text.abilityId,
                     text.text);
            }
            for (const auto& change : std::exchange(turn->playerStateChangeTriggers, {})) {
                // The visited overload appends to this prefix directly, as Tell would put a
                // separator between them.
                Tell("{}.{} ", change.phase, change.hitIndex);
                std::visit(*this, change.syncActionInfo);
            }
        }
        return std::exchange(story, {});
    }

    TestProcessor battle;
    std::string story;

public:
    void operator()(const SyncAction::DrawCard& action) {
        story += fmt::format("draw {} at {}", action.card, action.place);
    }
    void operator()(const SyncAction::DropCard& action) {
        story += fmt::format("drop {} at {}", action.card, action.place);
    }
    void operator()(const SyncAction::DisableCard& action) {
        story += fmt::format("disable {} {}", action.card, action.isDisabled);
    }
    void operator()(const SyncAction::SyncEnergy& action) {
        story += fmt::format("energy {} {}", action.team, action.energy);
    }
    void operator()(const SyncAction::CursedStatus& action) {
        story += fmt::format("curse {} {} {}", action.fighter, action.cursedType, action.turnsLeft);
    }
    // Overload resolution prefers the exact functions above, so this template gets the other
    // alternatives and lets the visit compile for them.
    void operator()(const auto&) { ADD_FAILURE() << "such actions are never recorded"; }
};

TEST_F(BattleDataProcessorTest, ChangesRaiseEventsWhileNoCardIsPlayed) {
    // The cases run in this order on one state. Card 11 leaves place 0, yet card 12 is drawn at 1,
    // because removing leaves a gap that isn't filled again. Round 0 is told as round 1, while 4
    // stays 4.
    const struct {
        std::string operation;
        const char* events;
    } cases[] = {
        {Replace({0, 0, 0}, 4, Number(30)), "armor 101 30"},
        {Replace({0, 0, 0}, 3, Number(90)), ""},
        {Replace({0}, 4, Number(3)), "energy 0 3"}, // unchanged
        {Replace({0, 2, 0}, 10, Number(1)), "disable 11 true"},
        {Remove({0, 2}, 0), "drop 11 at 0"},
        {Remove({0, 2}, 0), ""}, // has been removed already
        {Add({0, 2}, Card(Of(2, beastMouth), 12)), "draw 12 at 1"},
        {Add({0, 2}, Card(0, 0)), ""}, // an invalid card
        {freshRound, ""},
        {Add({3, 3}, Card(Of(4, bugHorn), 13)), "pick 13 at 0"},
        {Replace({3}, 5, List({Number(4), Number(3), Number(1)})), "order 201 101"}, // there's no fighter 3
        {Replace({3}, 5, List({})), ""},
        {Replace({3}, 2, Number(0)), "ready 0"},
        {Replace({3}, 4, Number(1)), "ready 1"},
        {Replace({}, 8, Number(0)), "round 1"},
        {Replace({}, 8, Number(4)), "round 4"},
        {Replace({}, 7, Number(1)), "rush"},
        {Replace({}, 7, Number(0)), ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Apply(c.operation), c.events);
    EXPECT_EQ(battle.LastRoundIndex(), 4);

    // These events are delayed until the state has changed.
    const std::string curse = Node({{0, Number(4)}, {1, Number(2)}, {3, Number(2)}});
    EXPECT_EQ(Apply(Replace({9, 0}, 5, Number(1)) + Add({10}, curse) + Replace({10, 0}, 3, Number(1))), "");
    // The queued events come with the next frame. The curse was added and then changed, which
    // gives two events rather than one.
    Frame::Run(0.1);
    EXPECT_EQ(story, "artifact of 0; curses; curses");
}

TEST_F(BattleDataProcessorTest, ChangesAreRecordedInThePlayedCardsTurn) {
    // Card 11 is still in the hand from Start as well as among the picks, so the count below is 1
    // + 2 = 3 and falls to 1 once the picks are played.
    Apply(freshRound + Add({3, 1}, Card(Of(1, beastMouth), 11)) +
          Add({3, 1}, Card(Of(1, plantMouth), 12, Support)) + Add({3, 3}, Card(Of(4, bugHorn), 13, Ranged)));
    EXPECT_EQ(battle.GetCards().GetHandCountWithPicks(0), 3);
    // Field 6 of node 3 is the order of play by unique id, and setting it creates a turn for each
    // of the three cards. The armor changes before the first turn has begun, so it is still an
    // event and not a record.
    EXPECT_EQ(Apply(Replace({3}, 6, List({Number(11), Number(13), Number(12)})) +
                    Replace({0, 0, 0}, 4, Number(30))),
              "armor 101 30");
    const TurnList& turns = *battle.PendingTurnsInRound();
    ASSERT_EQ(turns.size(), 3u);
    EXPECT_EQ(battle.GetCards().GetPlayedCount(0), 2);
    EXPECT_EQ(battle.GetCards().GetPlayedCount(1), 1);
    EXPECT_EQ(battle.GetCards().GetHandCountWithPicks(0), 1) << "the picked cards are being played";

    // The first card is a melee attack.
    EXPECT_EQ(Apply(Replace({}, 4, Node({})) + Replace({4}, 0, Number(11)) + Replace({4}, 3, Number(1)) +
                    Replace({}, 5, Number(1))),
              "curses before the turns");
    // Root field 5 already holds 1, but the result is held back during the turns; after the rush
    // it is read as 1.
    EXPECT_EQ(battle.GetResultStatus(), -1) << "the turn is still to be played";
    // The armor changes before the defender and the number of hits are set, so it is recorded
    // under preparation.
    Apply(Replace({0, 0, 0}, 4, Number(25)) + Replace({4}, 4, Number(4)) + Replace({4}, 9, Number(3)));
    // Each pass writes one hit: 5 is a plain hit, 0 a miss, 7 and 9 are critical. Field 9
    // announced three hits, so the fourth pass overwrites the last one, and hit 2 ends with 9
    // instead of 7.
    for (const int damage : {5, 0, 7, 9}) {
        Apply(Replace({4}, 5, Number(damage > 0)) + Replace({4}, 6, Number(damage > 5)) +
              Replace({4}, 8, Number(damage)));
    }
    // Field 11 marks the counter before the health of 101 changes, so 100 - 30 = 70 is recorded
    // under countering and not under attacking.
    Apply(Replace({1, 0, 0}, 3, Number(0)) + Replace({1, 0, 0}, 5, Number(2)) + Replace({4}, 11, Number(1)) +
          Replace({4}, 12, Number(30)) + Replace({0, 0, 0}, 3, Number(70)));
    // Entry 1 is the health of 201, after the armor of 101. It has to be looked at before
    // TakeTriggers empties the list.
    EXPECT_TRUE(turns[0]->statsChangeTriggers[1].triggered) << "a fighter in its last stand doesn't fall";
    EXPECT_EQ(TakeTriggers(),
              "preparation.0 armor 101 25; attacking.2 hp 201 0; attacking.2 last stand 201 2; "
              "countering.2 hp 101 70");
    const TurnData& attack = *turns[0]->resultTurn;
    EXPECT_EQ(attack.attackerId + attack.attackAbilityId + attack.defenderId, "101beast-mouth-02201");
    EXPECT_EQ(attack.attackAbilityType, TurnAttackType::Melee);
    EXPECT_EQ(attack.GetHitDataAt(0)->hitDamage, 5);
    EXPECT_FALSE(attack.GetHitDataAt(1)->shouldHit);
    EXPECT_EQ(attack.GetHitDataAt(2)->hitDamage, 9) << "there is no fourth hit";
    EXPECT_TRUE(attack.GetHitDataAt(2)->shouldCrit);
    EXPECT_TRUE(attack.shouldCounter);
    EXPECT_EQ(attack.counterDamage, 30);

    // The second card has effects on the enemy and on its owner.
    EXPECT_EQ(Apply(Replace({}, 4, Node({})) + Replace({4}, 0, Number(13)) + Replace({4}, 3, Number(4)) +
                    Replace({4}, 4, Number(1))),
              "");
    // Each buff adds its attack of 2 to the recorded value, counted from 1408: fighter 101 has
    // both buffs at first, 1412, then one, 1410, then none. The new buff keeps index 1 after index
    // 0 is removed, so {2, 1, 5} still reaches its bearers.
    Apply(Add({2}, Buff(5, 2, {Number(1), Number(2)})) + Remove({2}, 0) + Remove({2, 1, 5}, 0) +
          Add({3, 7}, Number(13)));
    EXPECT_EQ(TakeTriggers(),
              "attacking.0 buff 101 1412; attacking.0 buff 102 1410; attacking.0 buff 101 1410; "
              "attacking.0 buff 101 1408; attacking.0 text 101 bug-horn-04 ");
    // Team 1 starts with an energy of 3, so only the change to 4 is recorded.
    Apply(Add({1, 2}, Card(Of(4, bugHorn), 14)) + Replace({1}, 4, Number(3)) + Replace({1}, 4, Number(4)) +
          Replace({0, 2, 0}, 10, Number(1)) + Remove({0, 2}, 0));
    EXPECT_EQ(TakeTriggers(),
              "attacking.0 draw 14 at 0; attacking.0 energy 1 4; attacking.0 disable 11 true; "
              "attacking.0 drop 11 at 0");

    // The last card supports its owner, so there's no defender.
    Apply(Replace({}, 4, Node({})) + Replace({4}, 0, Number(12)) + Replace({4}, 3, Number(1)));
    // The health was 70 after the counter, so the texts are 95 - 70 = 25 healed and 95 - 90 = 5
    // lost. Both changes stand between naming card 12 in field 1 of node 6 and resetting it to -1.
    Apply(Replace({6}, 1, Number(12)) + Replace({0, 0, 0}, 3, Number(95)) +
          Replace({0, 0, 0}, 3, Number(90)) + Replace({6}, 1, Number(-1)) + Add({3, 7}, Number(12)));
    EXPECT_EQ(
        TakeTriggers(),
        "attacking.0 hp 101 95; attacking.0 hp 101 90; attacking.0 text 101  <color=#6CC000>25</color>; "
        "attacking.0 text 101  <color=#AA40E3>5</color>; attacking.0 text 101 plant-mouth-02 heal");
    EXPECT_EQ(turns[2]->resultTurn->attackAbilityType, TurnAttackType::Support);
    EXPECT_FALSE(turns[2]->isAttack);

    // The rush comes after the cards. From then on, nothing is recorded in turns.
    EXPECT_EQ(Apply(Replace({6}, 2, Number(30)) + Replace({0, 0, 1}, 5, Number(0)) +
                    Replace({0, 0, 1}, 3, Number(70)) + Replace({0, 0, 1}, 4, Number(0))),
              "armor 102 0");
    EXPECT_EQ(TakeTriggers(), "");
    const DamageInfo& damage = battle.PendingCurseTurns()->at(0);
    EXPECT_EQ((std::array{damage.targetId, damage.damage, damage.newHp}), (std::array{102, 30, 70}));
    EXPECT_EQ(battle.GetResultStatus(), 1);

    battle.messages.push_back(Start(1));
    EXPECT_TRUE(battle.IsFullStateNext());
    EXPECT_TRUE(battle.LoadFullState());
    // The reference still points to the processor's list, which loading empties in place. With no
    // turn left, armor raises an event again.
    EXPECT_TRUE(turns.empty());
    EXPECT_EQ(Apply(Replace({0, 0, 0}, 4, Number(1))), "armor 101 1");
}

TEST_F(BattleDataProcessorTest, ARoundWithoutCardsHasAnEmptyTurn) {
    // An empty order of play still creates one turn to record into. The energy is 3 already, so
    // only 5 is recorded.
    EXPECT_EQ(Apply(freshRound + Replace({3}, 6, List({})) + Replace({0}, 4, Number(3)) +
                    Replace({0}, 4, Number(5))),
              "");
    ASSERT_EQ(battle.PendingTurnsInRound()->size(), 1u);
    const TurnResult& turn = *battle.PendingTurnsInRound()->front();
    EXPECT_EQ(turn.attackerId, "none");
    EXPECT_TRUE(turn.IsBasicTurn());
    EXPECT_EQ(TakeTriggers(), ".0 energy 0 5");
}

TEST_F(BattleDataProcessorTest, CountsCards) {
    const BattleCards& cards = battle.GetCards();
    Apply(freshRound + Add({0, 2}, Card(Of(1, beastMouth), 12)));
    EXPECT_EQ(cards.GetDeckCount(0), 2);
    // Both cards are picked and taken back. One of them was in the hand from the start.
    for (const int card : {11, 12}) {
        // Gaps stay, so card - 11 is the right index in both lists: 0 for card 11 and 1 for card
        // 12. A card that comes back isn't counted as drawn, so the deck stays at 3 - 1 = 2.
        Apply(Remove({0, 2}, card - 11) + Add({3, 1}, Card(Of(1, beastMouth), card)));
        EXPECT_EQ(cards.GetHandCountWithPicks(0), 2);
        Apply(Remove({3, 1}, card - 11) + Add({0, 2}, Card(Of(1, beastMouth), card)));
    }
    EXPECT_EQ(cards.GetDeckCount(0), 2);

    // Four picks of one fighter reach the limit, which is checked before each pick, with 0 to 3 of
    // them made. Card 11 isn't picked itself but belongs to the same fighter.
    for (int card = 21; card < 25; card++) {
        EXPECT_FALSE(cards.IsComboLimitReached("11"));
        Apply(Add({3, 1}, Card(Of(1, beastMouth), card)));
    }
    EXPECT_TRUE(cards.IsComboLimitReached("11"));
    EXPECT_TRUE(cards.IsComboLimitReached("99")) << "the card is unknown";
    EXPECT_EQ(cards.GetComboLimitedFighters(BattleCards::BothTeams), std::vector<std::string>{"101"});
    EXPECT_EQ(cards.GetComboLimitedFighters(1), std::vector<std::string>());
    EXPECT_EQ(cards.GetPendingAttack("101"), 4 * 50);
    EXPECT_EQ(cards.GetPendingDefense("101"), 4 * 20);
    EXPECT_EQ(cards.GetPendingDefense("102"), 0);

    EXPECT_FALSE(cards.IsOutOfEnergy("11"));
    Apply(Replace({0}, 4, Number(0)));
    EXPECT_TRUE(cards.IsOutOfEnergy("11"));
}

TEST_F(BattleDataProcessorTest, DropsInvalidMessages) {
    battle.events.onSyncEnergy = [](int, int) { throw std::runtime_error("No"); };
    const std::string after = Replace({}, 8, Number(3));
    // The handler throws at the first operation, so the rest of this message is lost. The next
    // message fails only at its end, after round 3 was told, which is why the story holds it once.
    EXPECT_THROW(Apply(Replace({0}, 4, Number(1)) + after), std::runtime_error);
    EXPECT_THROW(Apply(after + "\x01"), std::out_of_range);
    EXPECT_EQ(battle.dropped, 2);
    EXPECT_EQ(std::exchange(story, ""), "round 3");
    EXPECT_EQ(Apply(after), "round 3") << "the next message is applied again";

    // A full state that is cut off doesn't replace the old one.
    battle.messages.push_back(Start().substr(0, 40));
    EXPECT_THROW(battle.LoadFullState(), std::out_of_range);
    EXPECT_EQ(battle.CurrentBattleData()->TotalFighters(), 3);
}

TEST_F(BattleDataProcessorTest, AcceptsEmptyStates) {
    // The state has no fields, so the operations meet a team without a hand, an order of play with
    // the unknown card 5 and a node 4 that doesn't exist. Loading takes the state at the head of
    // the message, and Advance the operations behind it.
    battle.messages.push_back(Whole({}) + freshRound +
                              Replace({}, 0, Node({{0, List({Fighter(101, 1, 0)})}})) +
                              Replace({3}, 6, List({Number(5)})) + Replace({4}, 0, Number(5)));
    ASSERT_TRUE(battle.LoadFullState());
    battle.Advance();
    EXPECT_EQ(battle.LastRoundIndex(), 0);
    EXPECT_EQ(battle.GetCards().GetDeckCount(1), 0);
    EXPECT_EQ(battle.GetCards().GetHandCountWithPicks(0), 0);
}

TEST_F(BattleDataProcessorTest, OnlyTheNewestGetsChanges) {
    // Created after the fixture's processor, it takes over the events: the older one still changes
    // its own state, here the energy to 1, but tells nothing.
    TestProcessor newer;
    EXPECT_EQ(Apply(Replace({0}, 4, Number(1))), "");
    EXPECT_EQ(battle.CurrentBattleData()->GetTeamEnergy(0), 1);
    EXPECT_EQ(newer.GetResultStatus(), -1);
    EXPECT_FALSE(newer.IsFullStateNext());
    EXPECT_EQ(newer.GetCards().GetDeckCount(0), 0);
}

} // namespace
