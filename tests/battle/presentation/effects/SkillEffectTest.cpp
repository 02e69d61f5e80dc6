/*
 * Checks how skill effects turn clip events into reports, choose targets, move projectiles and
 * pass hits on to fighters and the camera. Most tests attach a small handwritten clip to a fighter
 * with AddEffect, start it with PlaySkill and advance simulated time in steps of 0.01 s. The
 * fixture's fighters stand at x = -3 (left) and x = 3 (right), which the expected positions rely
 * on. An effect that is still playing or reserved can't be taken by another skill, so tests that
 * play repeatedly wait for it to finish.
 */
#include "EffectFixture.h"

#include "battle/presentation/effects/Impact.h"
#include "engine/core/Log.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/SkeletonRenderer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Writes down what the right fighter reports, in order, so that a test can compare a whole
// sequence with one string.
class SkillEffectTest : public EffectFixture {
protected:
    SkillEffectTest() {
        // The inner lambda copies this and the pointer to the literal, so it stays valid after the
        // constructor has returned and note is gone.
        const auto note = [this](const char* moment) { return [this, moment] { moments += moment; }; };
        right->onSkillStart.Add(right, note("start "));
        right->onSkillStartLoop.Add(right, note("loop "));
        right->onSkillAttack.Add(
            [this](SkillEffect&, const std::string& animation) { moments += "attack:" + animation + " "; });
        right->onSkillHit.Add(
            [this](SkillEffect&, const std::string& animation) { moments += "hit:" + animation + " "; });
        right->onSkillBack.Add(right, note("back "));
        right->onSkillEnd.Add(right, note("end "));
    }

    // Each entry ends with a space, also the last one. Tests that play several skills clear the
    // text in between.
    std::string moments;
};

// The part from 0.1 s to 0.4 s is the loop. The hit at 0.3 s lies inside it and repeats with it,
// while OnBack at 0.5 s comes once, after the last loop.
constexpr const char* Blow = R"(<clip length="0.6">
    <event at="0" call="OnStart"/>
    <event at="0.1" call="OnStartLoop"/>
    <event at="0.1" call="OnAttack" with="punch"/>
    <event at="0.3" call="OnHit" with="ouch"/>
    <event at="0.4" call="OnEndLoop"/>
    <event at="0.5" call="OnBack"/>
</clip>)";

// Start, hit, back and end are reported even if the clip has no events for them; the hit then has
// an empty animation name. With two loops the hit comes twice but the attack once. An attack
// animation given by the skill replaces the clip's own: kick instead of punch.
TEST_F(SkillEffectTest, EachMomentIsReportedOnce) {
    const struct {
        const char* what;
        const char* clip;
        FighterEffect::Skill skill;
        bool isCutShort;
        const char* expected;
    } cases[] = {
        {"a whole clip", Blow, {}, false, "start loop attack:punch hit:ouch back end "},
        {"two loops", Blow, {.loops = 2}, false, "start loop attack:punch hit:ouch loop hit:ouch back end "},
        {"another animation",
         Blow,
         {.attackAnimation = "kick"},
         false,
         "start loop attack:kick hit:ouch back end "},
        {"a clip without events", R"(<clip length="0.2"/>)", {}, false, "start hit: back end "},
        {"no clip", "", {}, false, "start hit: back end "},
        {"a fighter that is deactivated", Blow, {}, true, "start loop attack:punch hit: back end "},
    };
    // The cases are copied, because the id is filled in here.
    for (auto [what, clip, skill, isCutShort, expected] : cases) {
        SCOPED_TRACE(what);
        moments.clear();
        SkillEffect* effect = AddEffect<SkillEffect>(*right, "blow", clip);
        skill.id = "blow";
        right->PlaySkill(skill);
        Wait(20);
        // At 0.2 s the attack at 0.1 s has been reported, but the hit at 0.3 s hasn't.
        // Deactivating the fighter must therefore deliver the hit, back and end that are still
        // due, or whoever waits for them would hang.
        right->GetObject()->SetActive(!isCutShort);
        Wait(200);
        EXPECT_EQ(moments, expected);
        EXPECT_FALSE(effect->GetObject()->IsActive()) << "finished effects are deactivated";
        right->GetObject()->SetActive(true);
        // The next case adds its own effect named blow, so this one must be gone at once or it
        // could be picked instead.
        effect->GetObject()->DestroyNow();
    }
}

TEST_F(SkillEffectTest, EachHitHasItsOwnEffectAndTarget) {
    // Three hits and one more skill need four effects at the same time, one each.
    for (int i = 0; i < 4; ++i) AddEffect<SkillEffect>(*right, "blow", Blow);
    FighterEffect* other = AddFighter({-4, 1}, -1);
    std::vector<int> hits;
    std::vector<bool> areFirst;
    std::vector<FighterEffect*> struck;
    right->onSkillHit.Add([&](SkillEffect& effect, const std::string&) {
        // Times are kept as whole hundredths of a second, so that hits of the same frame compare
        // equal.
        hits.push_back(static_cast<int>(std::lround(Clock::Time() * 100)));
        EXPECT_EQ(effect.attacker, right);
        areFirst.push_back(effect.isFirst);
        for (const auto& one : effect.defenders) struck.push_back(one);
    });
    const int start = static_cast<int>(std::lround(Clock::Time() * 100));
    // The hits take the targets in turn: left, other, left. The skill below has no list of hits,
    // so its single hit strikes both of its targets.
    right->PlaySkill({.id = "blow", .targets = {left, other}, .hits = std::vector<FighterEffect::Hit>(3)});
    // The second and third hit haven't started yet, but their effects are reserved.
    right->PlaySkill({.id = "blow", .targets = {other, left}});
    Wait(100);
    // The matchers below read hits[0], so the test has to stop here if nothing was reported.
    ASSERT_EQ(hits.size(), 4u);
    for (int& hit : hits) hit -= start;
    // The first hits of both skills fall together, and the remaining two follow about 0.25 s and
    // 0.5 s later.
    EXPECT_THAT(hits, ElementsAre(testing::_, hits[0],
                                  testing::AllOf(testing::Ge(hits[0] + 24), testing::Le(hits[0] + 27)),
                                  testing::AllOf(testing::Ge(hits[0] + 49), testing::Le(hits[0] + 52))));
    EXPECT_THAT(areFirst, ElementsAre(true, true, false, false));
    // The first hit strikes left, the second skill strikes other and left, and the late hits
    // strike other and then left. That makes five entries for four hits.
    EXPECT_THAT(struck, ElementsAre(left, other, left, other, left));
}

TEST_F(SkillEffectTest, UnknownSkillsPlayTheDefaultEffect) {
    const Log::Capture log;
    AddEffect<SkillEffect>(*right, "default", Blow);
    right->PlaySkill({.id = "tickle"});
    // After 0.4 s the hit at 0.3 s has been reported, but OnBack at 0.5 s hasn't, so the effect is
    // still busy for the calls below.
    Wait(40);
    EXPECT_NE(log.Text().find("SkillEffects2/tickle"), std::string::npos);
    EXPECT_EQ(moments, "start loop attack:punch hit:ouch ");
    moments.clear();
    right->PlaySkill(
        {.id = "tickle", .hits = std::vector<FighterEffect::Hit>(2)}); // the only default effect is playing
    right->PlaySkill({.id = "default", .hits = {}});
    // This ends at 0.45 s, before the running clip reports anything more. Any text in moments
    // would come from one of the two new calls.
    Wait(5);
    EXPECT_EQ(moments, "");
}

// With three targets, melee takes x = 3 from the nearest and the height 0.5, halfway between 0 and
// 1. Ranged takes the average, (5 + 3 + 4) / 3 = 4 and 1 / 3. If the heights hardly differ, as in
// level, melee keeps the nearest target's own height of 0.03. No targets give the zero vector.
TEST_F(SkillEffectTest, MeleeAimsAtTheNearestAndRangedAtTheMiddle) {
    const Vec2 three[] = {{5, 0}, {3, 0}, {4, 1}};
    const Vec2 level[] = {{5, 0.01f}, {3, 0.03f}, {4, 0}};
    EXPECT_EQ(SkillEffect::GetTargetPosition(false, three), Vec2(3, 0.5f));
    EXPECT_EQ(SkillEffect::GetTargetPosition(true, three), Vec2(4, 1 / 3.f));
    EXPECT_EQ(SkillEffect::GetTargetPosition(false, level), Vec2(3, 0.03f));
    EXPECT_EQ(SkillEffect::GetTargetPosition(false, {}), Vec2());
}

/// Returns the positions of a picture on the projectile, for every tenth frame of its flight.
std::vector<Vec2> RecordFlight(const FighterEffect& from, FighterEffect* to, SkillEffect& effect) {
    SceneObject* picture =
        SceneObject::Create("picture", SceneObject::Create("@projectile", effect.GetObject()));
    // The picture sits off the projectile's centre, so its position also shows how the projectile
    // is turned.
    picture->GetTransform()->SetLocalPosition({-0.5f, 1});
    const_cast<FighterEffect&>(from).PlaySkill({.id = "arrow", .targets = {to}});
    std::vector<Vec2> way;
    // The samples are taken 0.1, 0.2, 0.3 and 0.4 s after the start. The last one coincides with
    // the end of a flight of 0.4 s.
    for (int i = 0; i < 4; ++i) {
        for (int k = 0; k < 10; ++k) Frame::Run(0.01);
        way.push_back(picture->GetTransform()->GetPosition());
    }
    return way;
}

TEST_F(SkillEffectTest, ProjectilesFlySymmetrically) {
    constexpr const char* clip = R"(<clip length="0.6"><event at="0" call="OnThrow" with="0.4"/></clip>)";
    FighterEffect* high = AddFighter({-3, 3}, -1);
    const auto toLeft = RecordFlight(*right, high, *AddEffect<SkillEffect>(*right, "arrow", clip));
    // Moving the target to the other side mirrors the first flight, so only the sign of x may
    // differ.
    high->GetTransform()->SetLocalPosition({3, 3});
    const auto toRight = RecordFlight(*left, high, *AddEffect<SkillEffect>(*left, "arrow", clip));
    for (std::size_t i = 0; i < toLeft.size(); ++i) {
        EXPECT_NEAR(toLeft[i].x, -toRight[i].x, 1e-4);
        EXPECT_NEAR(toLeft[i].y, toRight[i].y, 1e-4);
    }
    // The projectile points at the target, 6 units away and 3 units up. Its tip is half a unit ahead.
    const float lean = std::atan2(-3.f, 6.f);
    const Vec2 tip = {std::cos(lean) * -0.5f - std::sin(lean), std::sin(lean) * -0.5f + std::cos(lean)};
    EXPECT_NEAR(toLeft.back().x, -3 + tip.x, 0.2);
    EXPECT_NEAR(toLeft.back().y, 3 + tip.y, 0.2);
}

// The projectile covers 6 units in 0.3 s, which is 20 units per second. At 0.32 s a missed one is
// 0.4 units behind the target, at x = -3.4. It vanishes at -6.5, which it reaches before the
// second check at 0.52 s.
TEST_F(SkillEffectTest, MissedProjectilesFlyPastTheTarget) {
    constexpr const char* clip = R"(<clip length="1"><event at="0" call="OnThrow" with="0.3"/>
        <event at="0.3" call="OnHit"/></clip>)";
    SkillEffect* effect = AddEffect<SkillEffect>(*right, "arrow", clip);
    const Transform& flying = *SceneObject::Create("@projectile", effect->GetObject())->GetTransform();
    for (const bool isMissed : {false, true}) {
        right->PlaySkill({.id = "arrow", .targets = {left}, .hits = {{.isMissed = isMissed}}});
        Wait(32);
        EXPECT_NEAR(flying.GetPosition().x, isMissed ? -3.4 : -3, 0.3);
        EXPECT_EQ(flying.GetScale().x != 0, isMissed) << "the projectile disappears at a hit";
        Wait(20);
        EXPECT_NEAR(flying.GetPosition().x, isMissed ? -6.5 : -3, 0.01);
        EXPECT_EQ(flying.GetScale().x, 0);
        // The same effect is played again for the miss, so its clip of 1 s has to run out first.
        Wait(200);
    }
}

// Effects are mirrored for the left fighter, as the plain object shows. An object marked with
// @scaleX keeps the same scale on both sides, so that letters stay readable, and @defender moves
// to the target.
TEST_F(SkillEffectTest, MarkedObjectsFaceTheSameWayOnBothSides) {
    for (FighterEffect* fighter : {left, right}) {
        auto* effect = AddEffect<SkillEffect>(*fighter, "blow", Blow);
        SceneObject* plain = SceneObject::Create("plain", effect->GetObject());
        SceneObject* letters = SceneObject::Create("letters @scaleX", effect->GetObject());
        SceneObject* place = SceneObject::Create("@defender", effect->GetObject());
        fighter->PlaySkill({.id = "blow", .targets = {fighter == left ? right : left}});
        // One frame has to run before the placement can be checked.
        Frame::Run(0.01);
        EXPECT_EQ(plain->GetTransform()->GetScale().x, fighter == left ? -1 : 1);
        EXPECT_EQ(letters->GetTransform()->GetScale().x, -1);
        EXPECT_NEAR(place->GetTransform()->GetPosition().x, fighter == left ? 3 : -3, 1e-5);
    }
}

TEST_F(SkillEffectTest, HitsFreezeFightersAndShakeTheCamera) {
    constexpr const char* clip = R"(<clip length="0.6"><event at="0.1" call="Strike" with="0.1"/></clip>)";
    auto* camera = SceneObject::Create("Camera")->AddComponent<SceneCamera>();
    // The camera stands away from the origin, so the test notices if shaking resets it to zero
    // instead of its own place.
    camera->GetTransform()->SetLocalPosition({1, 2});
    const auto* attacker = right->GetObject()->AddComponent<SkeletonRenderer>();
    const auto* target = left->GetObject()->AddComponent<SkeletonRenderer>();
    auto* effect = AddEffect<SkillEffect>(*right, "blow", clip);
    effect->GetObject()->AddComponent<Impact>();
    SceneObject* place = SceneObject::Create("@defender", effect->GetObject());

    // Returns for how many frames the target was frozen and how far the camera moved at most, in
    // hundredths of a unit. It watches 0.4 s, which covers the strike at 0.1 s and its aftermath.
    const auto play = [&](bool isMissed, bool isCritical) {
        right->PlaySkill({.id = "blow", .targets = {left}, .hits = {{isMissed, isCritical}}});
        int held = 0;
        float shaken = 0;
        for (int i = 0; i < 40; ++i) {
            Frame::Run(0.01);
            EXPECT_EQ(attacker->IsFrozen(), target->IsFrozen());
            held += target->IsFrozen();
            shaken = std::max(shaken, (camera->GetTransform()->GetPosition() - Vec2(1, 2)).Length());
        }
        // A miss switches off the object at the defender, so no impact is shown there.
        EXPECT_EQ(place->IsActive(), !isMissed);
        EXPECT_LT((camera->GetTransform()->GetPosition() - Vec2(1, 2)).Length(), 1e-5)
            << "the camera is back in its place";
        Wait(200);
        return std::pair(held, std::lround(shaken * 100));
    };
    // A miss neither freezes nor shakes. A normal hit holds for about 6 frames and moves the
    // camera by 0.10, a critical one for about 10 frames and by 0.15.
    EXPECT_EQ(play(true, false), std::pair(0, 0l));
    const auto [held, shaken] = play(false, false);
    EXPECT_NEAR(held, 6, 1);
    EXPECT_EQ(shaken, 10);
    const auto [heldLonger, shakenMore] = play(false, true);
    EXPECT_NEAR(heldLonger, 10, 1);
    EXPECT_EQ(shakenMore, 15);
}

} // namespace
