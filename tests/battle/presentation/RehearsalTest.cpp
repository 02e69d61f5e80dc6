/*
 * Taps the buttons of the Rehearsal scene and compares what both fighters and their effects do
 * frame by frame. Watch starts an attack and takes a snapshot after each frame; the tests then
 * search these lists for the start of animations, count sprites or compare positions. The attacker
 * comes first in each snapshot, and attacks from the right are mirrored, so both sides can be
 * compared directly.
 */
#include "Hands.h"
#include "StageTest.h"
#include "battle/presentation/effects/SkillEffect.h"
#include "engine/core/Scenes.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/stage/SpriteRenderer.h"

namespace {

/// Plays attacks in the Rehearsal scene, with the client's own layouts and effects.
class RehearsalTest : public StageTest {
protected:
    void SetUp() override {
        StageTest::SetUp();
        Scenes::Start("Rehearsal");
        Step();
    }
    static void Step() { Frame::Run(1.0 / 60); }
    static void Press(const char* button) { Hands::Tap(Hands::PlaceOf(*Scenes::Find(button))); }

    /// Returns the fighter at a team's first position.
    static const SceneObject& GetFighter(bool isRight) { return *Scenes::Find(isRight ? "4" : "1"); }

    struct Snapshot {
        // The attacker is first, followed by its sprites, then the target and its sprites, so only
        // index 0 is fixed.
        std::vector<Vec2> places; ///< of both fighters and of all visible sprites of their effects
        std::vector<std::string> animations;
        bool operator==(const Snapshot&) const = default;
    };
    /// Positions are mirrored if the attack comes from the right.
    static Snapshot TakeSnapshot(bool fromRight) {
        Snapshot moment;
        const auto add = [&](const SceneObject& object) {
            const Vec2 place = object.GetTransform()->GetPosition();
            // Rounding to thousandths lets == ignore tiny float differences; -1.23456 becomes
            // -1.235. Adding 0 turns the -0 of a mirrored 0 into 0.
            const auto round = [](float value) { return std::round(value * 1000) / 1000 + 0.0f; };
            moment.places.push_back({round(fromRight ? -place.x : place.x), round(place.y)});
        };
        for (const bool isRight : {fromRight, !fromRight}) {
            const SceneObject& fighter = GetFighter(isRight);
            add(fighter);
            const auto* entry = fighter.GetComponentInChildren<SkeletonRenderer>()->GetState().GetCurrent(0);
            moment.animations.push_back(entry->animation->name);
            // Sprites squeezed to a height near 0 can't be seen and would raise the count, so they
            // are skipped.
            for (const SkillEffect* effect : fighter.GetComponentsInChildren<SkillEffect>())
                for (const auto* sprite : effect->GetComponentsInChildren<SpriteRenderer>())
                    if (std::abs(sprite->GetTransform()->GetScale().y) > 0.01f) add(*sprite->GetObject());
        }
        return moment;
    }
    static std::vector<Snapshot> Watch(bool fromRight, double seconds) {
        Press("play");
        std::vector<Snapshot> moments;
        for (double time = 0; time < seconds; time += 1.0 / 60) {
            // The frame runs first, so snapshot i shows the state i + 1 frames after the tap.
            Step();
            moments.push_back(TakeSnapshot(fromRight));
        }
        return moments;
    }
};

TEST_F(RehearsalTest, AttacksLookTheSameFromBothSides) {
    for (const char* kind : {"melee", "ranged"}) {
        if (std::string_view(kind) == "ranged") Press("ranged");
        const auto left = Watch(false, 4);
        Press("fromRight");
        const auto right = Watch(true, 4);
        // The button is a toggle: this second tap brings the attack back to the left for the next
        // kind.
        Press("fromRight");
        for (std::size_t i = 0; i < left.size(); ++i) {
            ASSERT_EQ(left[i].animations, right[i].animations) << kind << ", frame " << i;
            ASSERT_EQ(left[i].places, right[i].places) << kind << ", frame " << i;
        }
    }
}

TEST_F(RehearsalTest, HitAndReturnFollowAtFixedTimes) {
    const auto moments = Watch(false, 4);
    const auto since = [&](std::size_t who, std::string_view animation) {
        const auto starts = [&](const Snapshot& moment) {
            return moment.animations[who].starts_with(animation);
        };
        // Turns the index of the first match into seconds, 30 into 0.5. If nothing matches, the
        // result is the length of the whole recording.
        return static_cast<double>(std::ranges::find_if(moments, starts) - moments.begin()) / 60;
    };
    const double strike = since(0, "attack/");
    const double hit = since(1, "defense/hit");
    EXPECT_NEAR(hit - strike, 0.3, 0.02);
    EXPECT_NEAR(since(0, "action/move-back") - hit, 0.25, 0.04);
    // Goes back from seconds to an index, so the time has to lie within the 4 seconds recorded.
    const auto seen = [&](double time) { return moments[static_cast<std::size_t>(time * 60)].places.size(); };
    EXPECT_GT(seen(hit), 4u) << "the two fighters and the effect";
    EXPECT_EQ(seen(hit + 0.8), 2u) << "only the two fighters";
}

TEST_F(RehearsalTest, AttackersMoveWithoutJumps) {
    Press("counter");
    const auto moments = Watch(false, 6);
    constexpr float longestStep = 0.25f; // a fast walk across the whole field
    for (std::size_t i = 1; i < moments.size(); ++i)
        EXPECT_LT((moments[i].places[0] - moments[i - 1].places[0]).Length(), longestStep) << "frame " << i;
    EXPECT_EQ(moments.back().places[0], moments.front().places[0]) << "back in the slot";
}

} // namespace
