/*
 * Checks the adventure's balance and its progress. For the balance, the computer plays both sides
 * of ten battles per stage, and the victories are counted. For the progress, Mila queues for a
 * stage, the test forces an end to her battle through the lobby, and then reads her stars or her
 * state.
 */
#include "Evening.h"

#include "Adventure.h"
#include "battle/Computer.h"

#include <boost/json.hpp>

namespace {

class AdventureTest : public Evening {
protected:
    int StarsOf(int stage) {
        for (const json::value& one : world.Player(mila).at("stars").as_array()) {
            if (one.at("stageID") == stage) return one.at("starPoint").to_number<int>();
        }
        return 0;
    }

    /// Returns how many of ten battles against the stage a team wins, if the computer plays both sides.
    int CountVictories(int stage, int team = 1) {
        const CardTable cards(world["card-abilities"], world["card-abilities-slime"]);
        int victories = 0;
        for (int game = 1; game <= 10; ++game) {
            BattleRecord record;
            // Seeds 1 to 10 give the same dice in each run, so the limits in the tests don't fail
            // by chance.
            record.dice.seed = static_cast<std::uint64_t>(game);
            record.scenes = Adventure::MakeScenes(world, mila, stage);
            record.sides = {Tickets::MakeSide(world, mila, "pve", {{"teamID", team}}), record.scenes[0]};
            Battle battle(record, cards);
            while (!battle.IsOver()) {
                // While the battle isn't over, a winner means that a wave was beaten and another
                // follows. It must be entered before a round can begin.
                if (battle.state.winner) battle.EnterNextScene();
                battle.BeginRound();
                for (const int side : {0, 1}) PlayByComputer(battle, side);
                battle.PlayRound();
            }
            victories += battle.state.winner == Battle::FirstWins;
        }
        return victories;
    }
};

TEST_F(AdventureTest, NewTeamsWinTheFirstStagesButRarelyTheLast) {
    Adventure::ClearStages(world, world.Player(mila), 30);
    for (int stage = 1; stage <= 6; ++stage) EXPECT_GT(CountVictories(stage), 6) << stage;
    EXPECT_LT(CountVictories(30), 4);
}

TEST_F(AdventureTest, EveryStageCanBeWon) {
    Adventure::ClearStages(world, world.Player(mila), 30);
    for (int stage = 7; stage <= 30; ++stage) EXPECT_GT(CountVictories(stage, 2), 0) << stage;
}

TEST_F(AdventureTest, VictoriesBringStarsAndOpenTheNextStage) {
    EXPECT_THROW(Queue(mila, "pve", {{"stageID", 5}}), RequestError) << "the fourth isn't cleared";
    const auto fight = [&](int stage, int fallen, Battle::Result end) {
        Queue(mila, "pve", {{"stageID", stage}});
        BattleRecord& record = Record();
        // Stars depend on the fallen: none leaves 3 stars, one leaves 2.
        for (int i = 0; i < fallen; ++i)
            record.log.state.teams[0].fighters.at(static_cast<std::size_t>(i)).hp = 0;
        // Jumping to the last scene turns NextScene into a victory over the whole stage. Without
        // this, the battle would go on, as the test below shows.
        record.scene = static_cast<int>(record.scenes.size()) - 1;
        lobby.Find().Force({{"do", "end"}, {"winner", static_cast<int>(end)}});
    };
    fight(4, 0, Battle::SecondWins);
    EXPECT_EQ(StarsOf(4), 0);
    fight(4, 1, Battle::NextScene);
    EXPECT_EQ(StarsOf(4), 2);
    fight(4, 2, Battle::NextScene);
    EXPECT_EQ(StarsOf(4), 2) << "the best result counts";
    // Stage 5 can be queued for now because stage 4 has been won.
    fight(5, 0, Battle::NextScene);
    EXPECT_EQ(StarsOf(5), 3);
}

TEST_F(AdventureTest, ABattleCanBeEndedBetweenTwoWaves) {
    Queue(mila, "pve", {{"stageID", 1}});
    lobby.Find().Force({{"do", "end"}, {"winner", static_cast<int>(Battle::NextScene)}});
    EXPECT_EQ(playerStates.GetState(mila), "in_game_pve");
    lobby.Find().Force({{"do", "end"}, {"winner", static_cast<int>(Battle::FirstWins)}});
    EXPECT_EQ(playerStates.GetState(mila), "idle");
}

} // namespace
