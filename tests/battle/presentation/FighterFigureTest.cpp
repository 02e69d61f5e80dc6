/*
 * Checks a single fighter on the stage: its hit, death and revival animations, its movement, the
 * marks attached to it, and the positions that attacks use. Tests change the fighter directly,
 * through its state info or through battle events, then run the stage and look at the current
 * animation and the visible skeleton slots. Time matters throughout, as hits delay movement and
 * death. Spawn points and the view size are checked at the end.
 */
#include "Fighters.h"

#include "battle/flow/BattleCommandEventReceiver.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/presentation/BattleSpawnPoints.h"
#include "battle/presentation/FighterMarks.h"
#include "battle/presentation/GameViewMetrics.h"
#include "config/SceneNames.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Stage.h"

namespace {

class FighterFigureTest : public FightersTest {
protected:
    void SetUp() override {
        FightersTest::SetUp();
        fighter = AddFighter("1", {2, 0});
        figure = fighter->GetFigure();
    }
    // A slot counts as seen if it shows an attachment and isn't fully transparent, so hiding it in
    // either way is noticed. The slot must exist in the skeleton.
    bool IsSeen(std::string_view slot) const {
        const Skeleton& skeleton = fighter->GetComponentInChildren<SkeletonRenderer>()->GetSkeleton();
        const int number = skeleton.GetData()->FindSlot(slot);
        return skeleton.FindShownAttachment(number) &&
               skeleton.GetPose().slots[std::size_t(number)].color.a > 0;
    }

    CommonFighterFigure* fighter = nullptr;
    BaseFigureController* figure = nullptr;
};

TEST_F(FighterFigureTest, HitsInterruptAnimationsButDeathWaits) {
    int ends = 0;
    const Callback<> count(fighter, [&] { ++ends; });
    EXPECT_EQ(Playing(*fighter), "action/idle/normal");
    figure->PlayEvadeAnimation(count);
    EXPECT_EQ(Playing(*fighter), "defense/evade");
    figure->PlayDefenseAnimation("defense/hit-hard", count);
    EXPECT_EQ(Playing(*fighter), "defense/hit-hard");
    Run(0.1);
    // An unknown name falls back to the normal hit, which also interrupts the hit that is still
    // playing.
    figure->PlayDefenseAnimation("unknown", count);
    EXPECT_EQ(Playing(*fighter), "defense/hit-by-normal");
    // Called twice because a repeated death mustn't restart or skip anything. The death animation
    // waits until the current hit has ended.
    fighter->EnterDead();
    fighter->EnterDead();
    Run(0.2);
    EXPECT_EQ(Playing(*fighter), "defense/hit-by-normal");
    Run(0.3);
    EXPECT_EQ(Playing(*fighter), "defense/hit-die");
    // Three animations were given the callback, but only the last one played to its end.
    EXPECT_EQ(ends, 1) << "interrupted animations don't call back";
    Run(1.1);
    EXPECT_EQ(Playing(*fighter), "action/idle/normal");
}

TEST_F(FighterFigureTest, FightersDontMoveWhileBeingHit) {
    bool hasArrived = false;
    const Callback<> arrive(fighter, [&] { hasArrived = true; });
    const auto x = [&] { return fighter->GetTransform()->GetPosition().x; };
    figure->PlayDefenseAnimation("defense/hit-by-normal");
    fighter->MoveToTarget({-2, 0}, arrive);
    // The hit is still holding the fighter in place. The movement isn't dropped but starts
    // afterwards, and has ended after 1 s in all.
    Run(0.4);
    EXPECT_EQ(x(), 2);
    Run(0.3);
    EXPECT_EQ(Playing(*fighter), "action/move-forward");
    EXPECT_LT(x(), 1.5f);
    EXPECT_FALSE(hasArrived);
    Run(0.3);
    EXPECT_EQ(x(), -2);
    EXPECT_TRUE(hasArrived);

    hasArrived = false;
    fighter->MoveToTarget({-2, 0.02f}, arrive);
    // No frame has run, so the callback must come from within `MoveToTarget`. The remaining
    // distance is only 0.02.
    EXPECT_TRUE(hasArrived) << "close enough to count as arrived";
    fighter->MoveBackToSlot({});
    Run(1);
    EXPECT_EQ(x(), 2);
}

TEST_F(FighterFigureTest, RevivedFightersLookAliveAgain) {
    SceneObject* marks = fighter->GetObject()->Find("LastStandBoneFollower");
    // 0 HP with a last-stand turn left counts as alive. The same state without turns, set further
    // down, means death.
    fighter->SetFighterState(MakeInfo("1", 0, 1));
    SceneObject::Create("flame", marks);
    EXPECT_TRUE(fighter->IsAlive());
    EXPECT_TRUE(fighter->IsInLastStandMode());
    // Setting the same state again must not clear the marks that belong to it.
    fighter->SetFighterState(MakeInfo("1", 0, 1));
    EXPECT_EQ(marks->GetChildren().size(), 1u);

    fighter->SetFighterState(MakeInfo("1", 0));
    EXPECT_FALSE(fighter->IsAlive());
    figure->SetGhostMode(true);
    Run(0.1);
    EXPECT_EQ(Playing(*fighter), "defense/hit-die");
    // A ghost keeps its eyes while its body is hidden.
    EXPECT_TRUE(IsSeen("eyes"));
    EXPECT_FALSE(IsSeen("body"));

    SceneObject::Create("soul", marks);
    // Positive HP undoes everything at once: the ghost look, the marks and the death animation.
    fighter->SetFighterState(MakeInfo("1", 50));
    Run(0.1);
    EXPECT_TRUE(fighter->IsAlive());
    EXPECT_FALSE(fighter->IsInLastStandMode());
    EXPECT_TRUE(IsSeen("body"));
    EXPECT_TRUE(marks->GetChildren().empty());
    EXPECT_EQ(Playing(*fighter), "action/idle/normal");
}

TEST_F(FighterFigureTest, DyingFightersAreHitBeforeTheyBecomeGhosts) {
    figure->PlayDefenseAnimation("defense/hit-hard");
    fighter->SetFighterState(MakeInfo("1", 0));
    // The soul is added in the same moment as the hit, but the body may only vanish once the hit
    // animation is over, between 0.3 and 0.5 s.
    FighterMarks::AddSoul(*fighter);
    Run(0.3);
    EXPECT_TRUE(IsSeen("body"));
    Run(0.2);
    EXPECT_FALSE(IsSeen("body"));
    EXPECT_TRUE(IsSeen("eyes"));

    // A chimera that is revived in time doesn't disappear.
    CommonFighterFigure* slimes[] = {AddFighter("slime-s1", {3, 0}), AddFighter("slime-s2", {4, 0})};
    for (CommonFighterFigure* slime : slimes) FighterMarks::AddSoul(*slime);
    // A chimera disappears about 2 s after it gets its soul. At 1.9 s both are still there, so the
    // first can be revived in time, and at 2.1 s only the other one is gone.
    Run(1.9);
    slimes[0]->SetFighterState(MakeInfo("slime-s1", 50));
    EXPECT_TRUE(slimes[1]->GetObject()->IsActive());
    Run(0.2);
    EXPECT_TRUE(slimes[0]->GetObject()->IsActive());
    EXPECT_FALSE(slimes[1]->GetObject()->IsActive());
}

/// Revived fighters must not have to wait for the next scene.
TEST_F(FighterFigureTest, HealingEndsLastStandAndDeath) {
    Scenes::Add(SceneNames::CardBattle, [] {});
    Scenes::Start(SceneNames::CardBattle);
    // Replaces the fixture's fighter with one in the started scene. `IsSeen` reads the same field
    // and so follows the new one.
    fighter = AddFighter("1", {2, 0});
    BattleCommandEventReceiver receiver;
    receiver.Init({fighter});
    // Sends the HP as a battle event, which reaches the fighter through the receiver, and then
    // gives the animations half a second.
    const auto tell = [](int hp, int lastStandTurns = 0) {
        BattleEventBus::Dispatch(BattleEventId::OnSetVexoHP, FighterHpInfo{"1", hp, lastStandTurns});
        Run(0.5);
    };
    tell(0, 2);
    EXPECT_TRUE(fighter->IsInLastStandMode());
    tell(30);
    EXPECT_FALSE(fighter->IsInLastStandMode());
    // The second round shows that a revived fighter can die and be revived again.
    for (int death = 0; death < 2; ++death) {
        tell(0);
        EXPECT_FALSE(fighter->IsAlive());
        EXPECT_FALSE(IsSeen("body"));
        tell(30);
        EXPECT_TRUE(fighter->IsAlive());
        EXPECT_TRUE(IsSeen("body"));
    }
}

TEST_F(FighterFigureTest, ReportsPartAndMeleePositions) {
    // The horn bone is 1 to the right of and 2 above the fighter at (2, 0). A part without a bone
    // gives the fighter's own position.
    EXPECT_EQ(figure->GetPartWorldPosition("horn"), Vec2(3, 2));
    EXPECT_EQ(figure->GetPartWorldPosition("mouth"), Vec2(2, 0)) << "the figure has no such bone";
    // The attacker's place is the given distance towards the middle of the field, and 0.01 lower:
    // 2 - 2 = 0 on the right side, -3 + 2 = -1 on the left.
    EXPECT_EQ(fighter->GetMeleePosition(2), Vec2(0, -0.01f));
    EXPECT_EQ(AddFighter("2", {-3, 1})->GetMeleePosition(2), Vec2(-1, 0.99f));
}

TEST_F(FighterFigureTest, FindsSpawnPointsAndReportsMissingOnes) {
    SceneObject* points = SceneObject::Create("points");
    SceneObject* place = SceneObject::Create("SP1", SceneObject::Create("Right", points));
    const auto* spawnPoints = points->AddComponent<BattleSpawnPoints>();
    // Side 1 is "Right". Positions count from 0 but the names from 1, so position 0 is "SP1".
    EXPECT_EQ(spawnPoints->FindSpawnPoint(1, 0), place);
    const Log::Capture log;
    EXPECT_FALSE(spawnPoints->FindSpawnPoint(0, 5));
    EXPECT_NE(log.Text().find("Invalid position: 5"), std::string::npos);
}

TEST(GameViewMetricsTest, ViewSizeFollowsTheScreen) {
    const struct {
        Vec2 screen;
        Vec2 view;
    } cases[] = {{{1920, 1080}, {20, 11.25f}},
                 {{2400, 1080}, {22.22f, 10}},
                 {{1024, 768}, {18, 13.5f}},
                 {{2048, 1080}, {20, 10.55f}}};
    GameViewMetrics& metrics = GameViewMetrics::Instance();
    // This test has no fixture that sets up the stage, so it puts the screen size back itself.
    const Vec2 before = Stage::GetSize();
    for (const auto& [screen, view] : cases) {
        Stage::SetSize(screen);
        metrics.ComputeViewSize();
        EXPECT_NEAR(metrics.GetViewWidth(), view.x, 0.01) << screen.x;
        EXPECT_NEAR(metrics.GetViewHeight(), view.y, 0.01) << screen.x;
    }
    Stage::SetSize(before);
}

} // namespace
