/*
 * Plays attack, combo and counter commands between two fighters and checks the states, positions,
 * animations and texts they lead to. `Play` advances the stage in steps of 0.02 s, steps the
 * playback and records each reported state. After each step `ActAsEffect` raises the attack and
 * hit events that a real skill effect would send, unless a test turns that off to send its own or
 * none. Texts go to a recording manager that is registered for the duration of a test. A new
 * command needs a playback that isn't in the middle of an attack, so the helpers reset a finished
 * one first.
 */
#include "Fighters.h"

#include "app/kit/Locator.h"
#include "battle/presentation/AnimationNames.h"
#include "battle/presentation/BattleCommandPlayback.h"
#include "battle/presentation/IBattleTextManager.h"
#include "battle/presentation/effects/SkillEffect.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using enum AttackStateType;

namespace {

// Records texts in the order in which they are spawned. Counters and misses are stored with the
// fighter's name, and texts with an icon are not recorded, so they can't appear in the expected
// lists.
class Texts : public IBattleTextManager {
public:
    void SpawnText(const std::string& text, const Color&, Vec2, BattleTextMode, float) override {
        shown.push_back(text);
    }
    void SpawnTextWithIcon(const std::string&, const std::string&, const Color&, Vec2, BattleTextMode,
                           float) override {}
    void SpawnCounter(const SceneObject& fighter, float) override {
        shown.push_back(fighter.name + " counters");
    }
    void SpawnMissed(const SceneObject& fighter, float) override {
        shown.push_back(fighter.name + " missed");
    }

    std::vector<std::string> shown;
};

/// Two fighters whose skills hit after 0.3 s.
class BattleCommandPlaybackTest : public FightersTest {
protected:
    void SetUp() override {
        FightersTest::SetUp();
        Locator<IBattleTextManager>::Set(texts);
        left = AddFighter("left", {-3, 0});
        right = AddFighter("right", {3, 0});
        // The keys must match the attacker and defender ids in the turn data, as the playback
        // finds its fighters by them.
        fighters = {{"left", left}, {"right", right}};
        // Counts the hits that land. An evaded attack leaves the number unchanged.
        playback.onHit = {&playback, [this] { ++hits; }};
    }
    void TearDown() override {
        Locator<IBattleTextManager>::Set(nullptr);
        FightersTest::TearDown();
    }

    // Makes an attack from left to right with a single hit of 45 damage. Tests change the returned
    // data before they hand it to the playback.
    static std::shared_ptr<TurnData> MakeAttack(TurnAttackType type = TurnAttackType::Melee) {
        const auto attack = std::make_shared<TurnData>();
        attack->attackerId = "left";
        attack->defenderId = "right";
        attack->attackAbilityId = "beast-horn-02";
        attack->attackAbilityType = type;
        *attack->GetHitDataAt(0) = {.shouldHit = true, .hitDamage = 45};
        return attack;
    }

    /// Raises the events of the skill that is playing, as its effect would.
    void ActAsEffect() {
        // Outside the two perform states the timer goes back to 0, so the next skill, such as a
        // counter-attack, starts with its own attack event.
        const auto state = playback.GetStateType();
        if (state != PerformMelee && state != PerformRange) {
            skillTime = 0;
            return;
        }
        // The acting figure is asked for in each call because it changes when the defender strikes
        // back.
        auto* hub = playback.GetActingFigure()->GetComponent<FighterEffect>();
        auto* effect = hub->GetObject()->GetComponentInChildren<SkillEffect>(true);
        // One effect per fighter is created on first use and found again for later skills.
        if (!effect) effect = SceneObject::Create("effect", hub->GetObject())->AddComponent<SkillEffect>();
        effect->attacker = hub;
        // A timer of 0 marks the first step of a skill, so the attack event is raised once per
        // skill.
        if (skillTime == 0) hub->onSkillAttack(*effect, "attack/melee/normal-attack");
        skillTime += 0.02;
        // With 0.02 s per call, the hit comes at about the fifteenth call.
        if (skillTime < 0.3) return;
        // Must be read before the hit events, which may change what the figures play.
        struckPose = Playing(*playback.GetActingFigure());
        hub->onSkillHit(*effect, "defense/hit-hard");
        // The second event has no hit data left in an attack with one hit, and must not count as
        // another hit.
        hub->onSkillHit(*effect, "defense/hit-hard");
    }
    /// Returns all states that the attack goes through within `most` seconds.
    std::vector<AttackStateType> Play(double most = 20) {
        std::vector<AttackStateType> states;
        // The state is checked before each step, so the step that reaches `Finished` is still
        // recorded and nothing runs after it. `Play(0.02)` advances exactly one step, which lets
        // tests stop at a certain state.
        for (double time = 0; time < most && playback.GetStateType() != Finished; time += 0.02) {
            Frame::Run(0.02);
            // `Step` returns true when the state has changed, so a state that lasts for many steps
            // is recorded once.
            if (playback.Step()) states.push_back(playback.GetStateType());
            if (hasEffects) ActAsEffect();
        }
        return states;
    }
    std::vector<AttackStateType> PlayAttack(std::shared_ptr<TurnData> attack) {
        // One playback serves several attacks in a test, so it has to leave the finished state
        // before it gets the next command.
        playback.ResetIfFinished();
        playback.SetAttackCommand(fighters, std::move(attack));
        return Play();
    }
    std::vector<AttackStateType> PlayCombo(std::vector<std::shared_ptr<TurnData>> attacks) {
        playback.ResetIfFinished();
        const auto combo = std::make_shared<TurnComboAttackCommand>();
        combo->attacks = std::move(attacks);
        playback.SetComboCommand(fighters, combo);
        return Play();
    }

    std::shared_ptr<Texts> texts = std::make_shared<Texts>();
    CommonFighterFigure* left = nullptr;
    CommonFighterFigure* right = nullptr;
    BattleCommandPlayback::Fighters fighters;
    BattleCommandPlayback playback;
    int hits = 0;
    // If false, `Play` raises no skill events. The test then raises them itself, or checks what
    // happens without them.
    bool hasEffects = true;
    // Seconds since the current skill began, or 0 while none is being performed.
    double skillTime = 0;
    std::string struckPose; ///< the attacker's animation at the hit
};

TEST_F(BattleCommandPlaybackTest, GoesThroughTheStatesOfEachAttack) {
    using enum TurnAttackType;
    const auto countered = MakeAttack();
    countered->shouldCounter = true;
    const auto support = MakeAttack(Support);
    // A support skill needs no defender and is still performed, while the unknown defender below
    // makes the playback skip the skill.
    support->defenderId.clear();
    const auto atNobody = MakeAttack();
    atNobody->defenderId = "stranger";

    EXPECT_THAT(PlayAttack(MakeAttack()), ElementsAre(StartAttack, MeleeForward, PerformMelee, Attacking,
                                                      EndAttack, MoveBackward, Finished));
    // A ranged attack has no walk to the target, but still passes through `MoveBackward`.
    EXPECT_THAT(PlayAttack(MakeAttack(Range)),
                ElementsAre(StartAttack, PerformRange, Attacking, EndAttack, MoveBackward, Finished));
    EXPECT_THAT(PlayAttack(support),
                ElementsAre(StartAttack, PerformSupport, Attacking, EndAttack, MoveBackward, Finished));
    EXPECT_THAT(PlayAttack(atNobody), ElementsAre(StartAttack, EndAttack, MoveBackward, Finished));
    // The counter runs through the attack states a second time with the roles swapped. `EndAttack`
    // and `MoveBackward` come only once, after both strikes.
    EXPECT_THAT(PlayAttack(countered),
                ElementsAre(StartAttack, MeleeForward, PerformMelee, Attacking, StartCounter, StartAttack,
                            MeleeForward, PerformMelee, Attacking, EndAttack, MoveBackward, Finished));
    // The second attack has the same target, so the attacker already stands in front of it and
    // `MeleeForward` is left out. `NextAttack` also comes after the last attack, when there is
    // none left to start.
    EXPECT_THAT(PlayCombo({MakeAttack(), MakeAttack()}),
                ElementsAre(NextAttack, StartAttack, MeleeForward, PerformMelee, Attacking, EndAttack,
                            NextAttack, StartAttack, PerformMelee, Attacking, EndAttack, NextAttack,
                            MoveBackward, Finished));
    // After a ranged attack the attacker hasn't walked yet, so the melee attack that follows needs
    // `MeleeForward`.
    EXPECT_THAT(PlayCombo({MakeAttack(Range), MakeAttack()}),
                ElementsAre(NextAttack, StartAttack, PerformRange, Attacking, EndAttack, NextAttack,
                            StartAttack, MeleeForward, PerformMelee, Attacking, EndAttack, NextAttack,
                            MoveBackward, Finished));
    // A different target needs a new walk, even though the attacker is already in melee.
    const auto atAnother = MakeAttack();
    atAnother->defenderId = "third";
    fighters["third"] = AddFighter("third", {5, 1});
    EXPECT_THAT(PlayCombo({MakeAttack(), atAnother}),
                ElementsAre(NextAttack, StartAttack, MeleeForward, PerformMelee, Attacking, EndAttack,
                            NextAttack, StartAttack, MeleeForward, PerformMelee, Attacking, EndAttack,
                            NextAttack, MoveBackward, Finished));
    // A dead defender is treated like one that doesn't exist: the skill isn't performed.
    right->EnterDead();
    EXPECT_THAT(PlayAttack(MakeAttack()), ElementsAre(StartAttack, EndAttack, MoveBackward, Finished));
}

TEST_F(BattleCommandPlaybackTest, CountersShowTheirTextAndDamage) {
    const auto attack = MakeAttack();
    attack->shouldCounter = true;
    attack->counterDamage = 30;
    PlayAttack(attack);
    // Damage is written as a word, a space and the number. Without a critical hit the word is
    // empty and only the space remains.
    EXPECT_THAT(texts->shown, ElementsAre(" 45", "right counters", " 30"));
    // Both fighters must be back at their exact starting positions, including the one that struck
    // back.
    EXPECT_EQ(left->GetTransform()->GetPosition(), Vec2(-3, 0));
    EXPECT_EQ(right->GetTransform()->GetPosition(), Vec2(3, 0));
}

TEST_F(BattleCommandPlaybackTest, AttackAnimationLastsUntilItsOnlyHit) {
    const auto attack = MakeAttack();
    attack->GetHitDataAt(0)->shouldCrit = true;
    playback.SetAttackCommand(fighters, attack);
    Play(0.02);
    playback.SetAttackCommand(fighters, MakeAttack(TurnAttackType::Range)); // ignored during an attack
    while (playback.GetStateType() != Attacking) Play(0.02);
    EXPECT_EQ(struckPose, "attack/melee/normal-attack")
        << "the end of the walk must not interrupt the attack";
    EXPECT_EQ(Playing(*right), "defense/hit-hard");
    // The attacker stops 2 units in front of the defender, at 3 - 2 = 1, and 0.01 lower.
    EXPECT_EQ(left->GetTransform()->GetPosition(), Vec2(1, -0.01f));
    // `ActAsEffect` raised two hit events, but the attack has only one hit.
    EXPECT_EQ(hits, 1);
    EXPECT_THAT(texts->shown, ElementsAre("CRITICAL 45"));
    Play();
    EXPECT_EQ(left->GetTransform()->GetPosition(), Vec2(-3, 0));
}

TEST_F(BattleCommandPlaybackTest, EveryHitOfASkillIsShown) {
    const auto attack = MakeAttack();
    // After this call only the hit at index 1, which is filled in next, deals damage. The hits at
    // 0 and 2 count as missed, and the 45 from `MakeAttack` never shows up in the texts.
    attack->SetHitTimes(3);
    *attack->GetHitDataAt(1) = {.shouldHit = true, .hitDamage = 20};
    hasEffects = false;
    playback.SetAttackCommand(fighters, attack);
    while (playback.GetStateType() != PerformMelee) Play(0.02);

    auto* hub = left->GetComponent<FighterEffect>();
    auto* first = SceneObject::Create("effect")->AddComponent<SkillEffect>();
    auto* later = SceneObject::Create("effect")->AddComponent<SkillEffect>();
    first->attacker = later->attacker = hub;
    // Marks an effect that belongs to a later hit of the same skill.
    later->isFirst = false;
    // A miss of the first hit is already shown when the attack begins, so the hit event that
    // follows adds neither a text nor a hit.
    hub->onSkillAttack(*first, "");
    EXPECT_THAT(texts->shown, ElementsAre("right missed"));
    hub->onSkillHit(*first, "");
    EXPECT_EQ(hits, 0);
    hub->onSkillHit(*later, "defense/hit-hard");
    EXPECT_EQ(Playing(*right), "defense/hit-hard");
    EXPECT_EQ(hits, 1);
    Play(0.1);
    EXPECT_EQ(playback.GetStateType(), PerformMelee) << "another hit is pending";
    // The third and last hit misses. It is shown at its hit event, and only then may the state
    // change.
    hub->onSkillHit(*later, "");
    Play(0.02);
    EXPECT_EQ(playback.GetStateType(), Attacking);
    EXPECT_THAT(texts->shown, ElementsAre("right missed", " 20", "right missed"));
}

TEST_F(BattleCommandPlaybackTest, EachHitPlaysAnAttackAnimation) {
    const auto attack = MakeAttack();
    attack->SetHitTimes(2);
    hasEffects = false;
    playback.SetAttackCommand(fighters, attack);
    while (playback.GetStateType() != PerformMelee) Play(0.02);

    // Raises the events like real effects: 0.25 s apart, with each hit 0.3 s after its attack.
    auto* hub = left->GetComponent<FighterEffect>();
    auto* effect = SceneObject::Create("effect")->AddComponent<SkillEffect>();
    effect->attacker = hub;
    const AnimationState& state = left->GetComponentInChildren<SkeletonRenderer>()->GetState();
    // Checks that the attack animation is playing and how far it has got, which tells a running
    // animation from a restarted one.
    const auto strikes = [&](double time) {
        EXPECT_EQ(Playing(*left), "attack/melee/normal-attack");
        EXPECT_NEAR(state.GetCurrent(0)->time, time, 0.05);
    };
    hub->onSkillAttack(*effect, "attack/melee/normal-attack");
    Play(0.24);
    effect->isFirst = false;
    // Raised about 0.24 s after the first attack, while that animation hasn't reached its strike.
    // At 0.3 s the first animation must still be at 0.3. At 0.54 s the second must be at 0.54 -
    // 0.24 = 0.3, so it is timed from its event although it isn't shown right away.
    hub->onSkillAttack(*effect, "attack/melee/normal-attack");
    Play(0.06);
    strikes(0.3);
    Play(0.24);
    strikes(0.3);
    Play(0.4);
    EXPECT_EQ(Playing(*left), "action/idle/normal");
}

TEST_F(BattleCommandPlaybackTest, MissedTargetsEvade) {
    const auto attack = MakeAttack();
    attack->GetHitDataAt(0)->shouldHit = false;
    playback.SetAttackCommand(fighters, attack);
    while (playback.GetStateType() != Attacking) Play(0.02);
    // The effect asks for a hit animation, but the target of a missed attack evades instead.
    EXPECT_EQ(Playing(*right), "defense/evade");
    EXPECT_EQ(hits, 0);
    EXPECT_THAT(texts->shown, ElementsAre("right missed"));
}

TEST_F(BattleCommandPlaybackTest, AttacksEndWithoutEffectsButNotWhilePaused) {
    const Log::Capture log;
    hasEffects = false;
    playback.SetAttackCommand(fighters, MakeAttack());
    Play(2);
    ASSERT_EQ(playback.GetStateType(), PerformMelee);
    // The time limit for a skill without events runs on scaled time, so ten seconds of pause don't
    // bring its end any closer.
    Clock::SetScale(0);
    Play(10);
    EXPECT_EQ(playback.GetStateType(), PerformMelee);
    EXPECT_EQ(hits, 0);
    Clock::SetScale(1);
    Play(4);
    EXPECT_EQ(hits, 1) << "the hit must take effect even if no animation shows it";
    Play();
    EXPECT_EQ(playback.GetStateType(), Finished);

    hasEffects = true;
    // This figure has a single animation that no attack can use. The warning is logged as soon as
    // it is added, before any attack.
    fighters["left"] = AddFighter("left", {-3, 0}, Animation("none", 1));
    EXPECT_TRUE(log.Contains("has no animation to attack"));
    EXPECT_EQ(PlayAttack(MakeAttack()).back(), Finished) << "the figure has no animations";
    fighters["left"]->GetComponent<FighterFigureMovement>()->slot = nullptr;
    // Moves the fighter away from where it was added, so `MoveBackward` has a way to go but no
    // slot to aim for.
    fighters["left"]->GetTransform()->SetPosition({0, 0});
    EXPECT_EQ(PlayAttack(MakeAttack()).back(), Finished) << "the fighter has no slot to return to";
}

TEST(AnimationNamesTest, FindsTheEffectOfAnAbility) {
    // The part in the middle of the id picks the kind of effect and the word before it the prefix.
    // Ears use the cast effect for melee as well, an id without a known part falls back to cast,
    // and the slime uses aquatic effects.
    const struct {
        const char* ability;
        const char* melee;
        const char* ranged;
    } cases[] = {{"beast-mouth-02", "beast_bite", "beast_cast"},
                 {"bug-horn-10", "bug_gore", "bug_throw"},
                 {"bird-back-02", "bird_slash", "bird_projectile"},
                 {"plant-tail-07", "plant_smash", "plant_projectile"},
                 {"beast-ears-02", "beast_cast", "beast_cast"},
                 {"slime-001", "aquatic_gore", "aquatic_throw"},
                 {"odd", "odd_cast", "odd_cast"}};
    for (const auto& [ability, melee, ranged] : cases) {
        EXPECT_EQ(AnimationNames::GetSkillEffectId(ability, false), melee);
        EXPECT_EQ(AnimationNames::GetSkillEffectId(ability, true), ranged);
    }
    // The second entry is the fallback for a figure that lacks the requested animation.
    EXPECT_EQ(AnimationNames::GetAttackAnimations("attack/melee/new")[1], "attack/melee/normal-attack");
    EXPECT_EQ(AnimationNames::GetAttackAnimations("")[1], "attack/ranged/cast-fly");
}

} // namespace
