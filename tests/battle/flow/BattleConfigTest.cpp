/*
 * Checks what a battle's configuration derives from the header that the server sends. Make() wraps
 * the header in a stage of the wanted kind and builds the configuration from it. The tests then
 * look at which team is shown on the left and how stage, scene and levels follow from the header,
 * at first and when later headers arrive.
 */
#include "battle/flow/BattleConfig.h"

#include "../../store/AnsweredStoreTest.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"

#include <gtest/gtest.h>

namespace {

struct BattleConfigTest : AnsweredStoreTest {
    // Watching a friend is a property of the stage, not of the header, so it must be set before
    // the configuration is built.
    template <class Stage = PvPBattleStage>
    static BattleConfig Make(const BattleGameInfo& header, const std::string& watchedFriend = "") {
        Stage stage(std::make_shared<RustBattleState>(std::make_shared<BattleState>()), header);
        stage.watchedFriend = watchedFriend;
        return BattleConfig(stage);
    }
};

TEST_F(BattleConfigTest, PicksTheTeamToShowOnTheLeft) {
    // The local player is "me", and ids are compared without regard to case. A watched friend
    // takes precedence: in the last case the player takes part as the second client but is still
    // an observer, with the friend's team on the left. If nobody is known, the first team is
    // shown.
    struct {
        std::string first, second, watchedFriend;
        int team;
        bool isObserver;
    } const cases[] = {{"ME", "you", "", 0, false},          {"you", "me", "", 1, false},
                       {"you", "them", "", 0, true},         {"you", "friend", "Friend", 1, true},
                       {"friend", "you", "friend", 0, true}, {"friend", "me", "friend", 0, true}};
    for (const auto& [first, second, watchedFriend, team, isObserver] : cases) {
        const BattleConfig config = Make({.firstClientId = first, .secondClientId = second}, watchedFriend);
        EXPECT_EQ(config.mainViewTeam, team) << first;
        EXPECT_EQ(config.isObserver, isObserver) << first;
        EXPECT_FALSE(config.isPvE);
    }
}

TEST_F(BattleConfigTest, ReadsStageAndSceneFromTheHeader) {
    // This header has no stage id, so 12 must come from the name of the second team.
    BattleGameInfo header{.secondTeamId = "chimera-12-3",
                          .fighters = {{.id = "slime-s7", .characterLevel = 9}}};
    BattleConfig config = Make<PvEBattleStage>(header);
    EXPECT_TRUE(config.isPvE);
    EXPECT_TRUE(config.isPvEBossStage);
    EXPECT_EQ(config.pveStageId, 12);
    EXPECT_EQ(config.pveSceneTotal, 2) << "the campaign doesn't know the stage";
    EXPECT_EQ(config.GetCharacterLevel("slime-s7"), 9);
    // A character that isn't in the header counts as level 1.
    EXPECT_EQ(config.GetCharacterLevel("101"), 1);

    EXPECT_EQ(config.pveSceneIndex, 0);
    config.SetBattleHeader(header);
    EXPECT_EQ(config.pveSceneIndex, 1) << "a header without an index is for the next scene";

    // Values that the header does contain win over those derived from the name or from counting.
    header.stageId = 4;
    header.sceneIndex = 0;
    header.totalScene = 3;
    config.SetBattleHeader(header);
    EXPECT_EQ(config.pveStageId, 4);
    EXPECT_EQ(config.pveSceneIndex, 0);
    EXPECT_EQ(config.pveSceneTotal, 3);
}

} // namespace
