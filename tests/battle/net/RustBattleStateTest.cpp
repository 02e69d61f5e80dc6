/*
 * Writes full battle states as bytes, applies them, and checks what RustBattleState answers about
 * them. Make turns the bytes into a BattleState that the RustBattleState then reads from. Fighters
 * have two identities here: queries take and return ids such as 101, while curses, buffs and genes
 * in the state refer to small numbers such as 1. Many expectations check the way from one to the
 * other.
 */
#include "battle/net/RustBattleState.h"

#include "StateWriter.h"
#include "battle/net/state/BattleState.h"

#include <gmock/gmock.h>

using namespace StateWriter;
using testing::ElementsAre;

namespace {

// Field 10 holds the small number that curses, buffs and genes refer to. The second card is always
// card 1, so that fighters have abilities in common.
std::string Fighter(int id, int number, int team, int card) {
    const std::string cards = List({Node({{0, Number(card)}}), Node({{0, Number(1)}})});
    return Node({{0, Number(id)},
                 {1, Number(team)},
                 {3, Number(100)},
                 {6, Number(9)},
                 {8, cards},
                 {10, Number(number)}});
}
std::string Curse(int fighter, int kind, int turns, bool isDeleted = false) {
    return Node({{0, Number(fighter)}, {1, Number(kind)}, {3, Number(turns)}, {4, Number(isDeleted)}});
}
std::string Artifact(int id, int team, int kind, int level) {
    return Node({{0, Number(id)}, {1, Number(team)}, {2, Number(kind)}, {3, Number(2)}, {6, Number(level)}});
}

// The pointer starts out null and is filled by the full state, so the operations must contain one.
// The result shares this state instead of keeping a snapshot, which FindsFighters relies on when
// it changes a fighter afterwards.
RustBattleState Make(const std::string& operations) {
    std::shared_ptr<BattleState> state;
    StateReader reader(operations);
    ApplyStateOps(state, reader, true);
    return RustBattleState(state);
}

// The second team's fighter has no HP in field 3, only two turns of last stand in field 5. No
// fighter has the number 3, so that a lookup can also miss between numbers that exist.
RustBattleState MakeBattle() {
    const std::string first = List({Fighter(101, 1, 0, 0x4A), Fighter(102, 2, 0, 1)});
    const std::string stats = Node({{0, Number(460)}, {1, Number(41)}});
    const std::string second =
        List({Node({{0, Number(201)}, {1, Number(1)}, {5, Number(2)}, {7, stats}, {10, Number(4)}})});
    return Make(Whole({{0, Node({{0, first}, {4, Number(3)}})},
                       {1, Node({{0, second}, {4, Number(5)}})},
                       {9, List({Artifact(7, 1, 4, 2), Artifact(8, 1, 0, 1)})},
                       {10, List({Curse(1, 0, 3), Curse(1, 1, 2), Curse(1, 2, 1), Curse(2, 2, 0),
                                  Curse(4, 2, 1, true), Curse(4, 9, 1)})},
                       {11, List({Node({{0, Number(4)}, {2, List({Number(1), Number(171)})}}),
                                  Node({{0, Number(1)}, {2, List({})}})})}}));
}

TEST(RustBattleState, FindsFighters) {
    const RustBattleState battle = MakeBattle();
    ASSERT_EQ(battle.TotalFighters(), 3);
    EXPECT_EQ(battle.GetFighterIndex(0)->id, "101");
    EXPECT_EQ(battle.GetFighterIndex(0)->customGenes, "");
    // The genes of number 4 are the bytes 1 and 171, which become the hex digits 01 and ab. The
    // empty list of number 1 gives an empty string above, not a bare "0x".
    EXPECT_EQ(battle.GetFighterIndex(2)->customGenes, "0x01ab");
    EXPECT_EQ(battle.GetFighterIndex(2)->baseSpeed, 41);
    EXPECT_TRUE(battle.GetFighterIndex(2)->IsAlive()) << "in its last stand";
    EXPECT_FALSE(battle.GetFighterIndex(3));
    EXPECT_FALSE(battle.GetFighterIndex(-1));

    EXPECT_EQ(battle.FindCompressFighterId("201"), 4);
    EXPECT_EQ(battle.FindCompressFighterId("two"), -1);
    EXPECT_EQ(battle.FindFighterIdByIndex(4), 201);
    EXPECT_EQ(battle.FindFighterIdByIndex(3), -1);
    EXPECT_THAT(battle.GetFighterCardIds(101), ElementsAre(0x4A, 1));
    // The first team's four cards are 0x4A once and card 1 three times, and each ability is listed
    // once.
    EXPECT_THAT(battle.CollectAllAbilities(), ElementsAre("bug-horn-04", "beast-mouth-02"));

    (*battle.state->SecondTeam->Fighters)[0]->LastStandTurns = 0;
    EXPECT_FALSE(battle.GetFighterIndex(2)->IsAlive()) << "it follows the state";
}

TEST(RustBattleState, ReadsEnergyAndArtifactsOfTeams) {
    const RustBattleState battle = MakeBattle();
    EXPECT_EQ(battle.GetTeamEnergy(1), 5);
    EXPECT_EQ(battle.GetTeamEnergy(2), 0);
    EXPECT_EQ(battle.GetTeamArtifactId(1), 7) << "the first counts";
    EXPECT_EQ(battle.GetTeamArtifactSpriteName(1), "bug_lv2");
    EXPECT_EQ(battle.GetTeamArtifactDurationTurns(1), 2);
    EXPECT_TRUE(battle.IsTeamArtifactAvailable(1));
    // Team 0 has no artifact in the list, which gives -1, an empty name and false instead of an
    // exception.
    EXPECT_EQ(battle.GetTeamArtifactId(0), -1);
    EXPECT_EQ(battle.GetTeamArtifactSpriteName(0), "");
    EXPECT_FALSE(battle.IsTeamArtifactAvailable(0));
}

TEST(RustBattleState, ReturnsTheLastTwoCursesOfAFighter) {
    const auto curses = MakeBattle().GetAllCursedStatus();
    ASSERT_EQ(curses.Count(), 2u);
    const RustCursedState& first = curses.At("101");
    // Fighter 101 has the curses 0, 1 and 2, in this order. The newest, kind 2 with one turn left,
    // becomes the primary one, kind 1 with two turns the secondary one, and kind 0 is left out.
    EXPECT_EQ(first.primarySpriteName + first.secondarySpriteName, "beast_lv1aquatic_lv1");
    EXPECT_EQ(first.primaryTurnLeft, 1);
    EXPECT_EQ(first.secondaryTurnLeft, 2);
    // The deleted curse of number 4 doesn't count, so its only curse has the unknown kind 9, which
    // leaves the name before the level empty. Number 2 isn't in the map, because its curse has no
    // turns left.
    EXPECT_EQ(curses.At("201").primarySpriteName, "_lv1");
    EXPECT_EQ(curses.At("201").secondarySpriteName, "");
}

TEST(RustBattleState, CountsBuffs) {
    const auto buff = [](int id, int attack, int speed, const std::vector<std::string>& bearers) {
        const std::string levels = Node({{0, Number(attack)}, {1, Number(speed)}});
        return Node({{0, Number(id)}, {4, levels}, {5, List(bearers)}});
    };
    const std::string one = Number(1), two = Number(2), nobody = Number(0);
    const RustBattleState battle =
        Make(Whole({{0, Node({{0, List({Fighter(101, 1, 0, 1), Fighter(102, 2, 0, 1)})}})},
                    {2, List({buff(7, -2, 0, {two}), buff(0, 1, 0, {one}), buff(12, 0, 0, {two, nobody, one}),
                              buff(0, 1, 1, {one}), buff(2, 0, 0, {one})})}}));
    // Each value is the buff's id * 256 + 128 + its count; the 128 keeps negative counts within
    // the low byte. Buff 7 has the levels -2 and 0, so it gives 7 * 256 + 126. The two buffs with
    // id 0 are added up for fighter 101: 1 + 0 + 1 + 1 = 3, hence 131. Buff 12 counts as one for
    // each bearer, and bearer 0 adds nothing. Fighters come in the order in which the buffs first
    // name them.
    EXPECT_THAT(battle.GetBuffStacks(),
                ElementsAre(std::pair(102, 7 * 256 + 126), std::pair(102, 12 * 256 + 129),
                            std::pair(101, 131), std::pair(101, 12 * 256 + 129),
                            std::pair(101, 2 * 256 + 128)));
    EXPECT_EQ(battle.GetFighterBuffStack(101, 0), 3);
    EXPECT_EQ(battle.GetFighterBuffStack(101, 7), 0);
}

TEST(RustBattleState, MakesAHeaderForRecordings) {
    const BattleGameInfo info = MakeBattle().MakeGameInfo("abc");
    EXPECT_EQ(info.uuid + info.firstClientId + info.secondTeamName, "abc#Player 1#Team 2");
    EXPECT_EQ(info.battleType, BattleType::PvP);
    EXPECT_EQ(info.stageId, -1);
    ASSERT_EQ(info.fighters.size(), 3u);
    EXPECT_EQ(info.fighters[1].id + info.fighters[1].teamId, "102#Team 1");
    EXPECT_EQ(info.fighters[2].teamId, "#Team 2");
    EXPECT_EQ(info.fighters[2].baseHp, 460);
    EXPECT_EQ(info.fighters[0].characterLevel, 9);

    // A battle without teams, fighters or curses must give empty answers, although all its parts
    // are missing.
    const RustBattleState empty = Make(Whole({}));
    EXPECT_EQ(empty.TotalFighters(), 0);
    EXPECT_EQ(empty.GetTeamEnergy(0), 0);
    EXPECT_TRUE(empty.GetAllCursedStatus().IsEmpty());
}

} // namespace
