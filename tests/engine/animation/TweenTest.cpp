/*
 * Checks tweens, sequences, easing functions and keyed curves against values worked out by hand.
 * The fixture switches Clock to test time and builds one object with a Lamp. A test then starts
 * tweens and moves time on with Frame::Run, whose argument is in seconds, before it reads the
 * transform or the lamp. Linear easing is used wherever a value is checked midway, so that elapsed
 * time translates directly into distance.
 */
#include "engine/animation/AnimationStep.h"
#include "engine/animation/KeyedCurve.h"
#include "engine/animation/TweenSequence.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;
using testing::FloatNear;

namespace {

/// Has a colour and a light, and records the values that are set.
class Lamp : public Component {
public:
    // Keeps each value in order, so a test can tell that the setter was not called at all from a
    // call that left the light at 0.
    void SetLight(float value) {
        light = value;
        lights.push_back(value);
    }
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value) { color = value; }
    void OnDone() { ++doneCount; }

    float light = 0;
    std::vector<float> lights;
    Color color;
    int doneCount = 0;
};

} // namespace

REFLECT(Lamp, Component) {}

namespace {

class TweenTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        object = SceneObject::Create("lamp");
        place = object->GetTransform();
        lamp = object->AddComponent<Lamp>();
    }
    void TearDown() override {
        // The time scale is global and would otherwise carry over into the next test.
        Clock::SetScale(1);
        Frame::Shutdown();
    }

    SceneObject* object = nullptr;
    Transform* place = nullptr;
    Lamp* lamp = nullptr;
};

TEST_F(TweenTest, StartsFromThePositionAfterItsDelay) {
    Tween::MoveTo(lamp, {10, Tween::Keep}, 1).Ease(Ease::Linear).Delay(1).Then(lamp, &Lamp::OnDone);
    Frame::Run(0.5);
    // This happens during the delay, so the tween has to start from here. After 1.5 seconds it is
    // halfway from 2 to 10, which is 6.
    place->SetPosition({2, 5});
    Frame::Run(1);
    EXPECT_FLOAT_EQ(place->GetPosition().x, 6);
    // Tween::Keep leaves y to others, so the 7 set here survives, while x is overwritten by the
    // tween and ends at 10.
    place->SetPosition({0, 7});
    Frame::Run(0.6);
    EXPECT_EQ(place->GetPosition(), (Vec2{10, 7}));
    EXPECT_EQ(lamp->doneCount, 1);
}

TEST_F(TweenTest, AdditiveChangesRunSideBySide) {
    Tween::MoveBy(object, {10, 0}, 1).Ease(Ease::Linear);
    Tween::MoveBy(object, {0, 4}, 2).Ease(Ease::Linear);
    Tween::ScaleBy(object, {0.5f, 0.5f}, 1);
    Frame::Run(1);
    // The second move is halfway through its two seconds and has added 2 of its 4. Each tween adds
    // its own share, so neither overwrites the other.
    EXPECT_EQ(place->GetLocalPosition(), (Vec2{10, 2}));
    EXPECT_FLOAT_EQ(place->GetLocalScale().x, 1.5f);
}

TEST_F(TweenTest, JumpsInAnArcAndSpringsBackFromAPunch) {
    Tween::JumpTo(object, {4, 0}, 2, 1).Ease(Ease::Linear);
    Tween::PunchScale(object, {1, 1}, 1, 1, 0);
    Frame::Run(0.5);
    // Halfway through, the jump is at its peak of 2 above the straight line, and the punch has
    // added its full 1 to the scale. Both are gone at the end.
    EXPECT_EQ(place->GetPosition(), (Vec2{2, 2}));
    EXPECT_FLOAT_EQ(place->GetLocalScale().x, 2);
    Frame::Run(0.5);
    EXPECT_EQ(place->GetPosition(), (Vec2{4, 0}));
    EXPECT_EQ(place->GetLocalScale(), (Vec2{1, 1}));
}

TEST_F(TweenTest, LoopsRestartReverseOrAddUp) {
    const auto run = [&](LoopType type) {
        Tween::Value(lamp, 0, 10, 1, &Lamp::SetLight).Ease(Ease::Linear).Loop(2, type);
        // After 1.25 seconds the second loop is a quarter done: Restart gives 2.5, Yoyo runs back
        // to 10 - 2.5 = 7.5, and Incremental continues to 10 + 2.5 = 12.5. The next second passes
        // the end of both loops.
        Frame::Run(1.25);
        const float during = lamp->light;
        Frame::Run(1);
        return std::pair(during, lamp->light);
    };
    EXPECT_EQ(run(LoopType::Restart), std::pair(2.5f, 10.f));
    EXPECT_EQ(run(LoopType::Yoyo), std::pair(7.5f, 0.f));
    EXPECT_EQ(run(LoopType::Incremental), std::pair(12.5f, 20.f));
}

TEST_F(TweenTest, RotatesEndlesslyWithoutLosingPrecision) {
    const Tween turn = Tween::RotateBy(object, 360, 1).Ease(Ease::Linear).Loop(-1, LoopType::Incremental);
    // This is 100,000 full turns and a quarter. A float holding the total of 36,000,090 degrees
    // could change only in steps of 4, far too coarse for the tolerance of 0.01.
    Frame::Run(100'000.25);
    EXPECT_NEAR(std::fmod(place->GetLocalRotation(), 360), 90, 0.01);
    EXPECT_TRUE(turn.IsRunning());
}

TEST_F(TweenTest, StopsWhereItIsOrFinishesAtOnce) {
    Tween::MoveTo(object, {10, 0}, 1).Ease(Ease::Linear).Then(lamp, &Lamp::OnDone);
    Tween::ColorTo(lamp, {0, 0, 0, 1}, 1);
    Frame::Run(0.5);
    // A tween that moves an object belongs to its transform, so this stops the move at 5 without
    // calling OnDone.
    Tween::StopAll(place);
    Frame::Run(1);
    EXPECT_FLOAT_EQ(place->GetPosition().x, 5);
    EXPECT_EQ(lamp->doneCount, 0);
    EXPECT_EQ(lamp->color, (Color{0, 0, 0, 1})); // a component's tween doesn't belong to the transform

    Tween::MoveTo(lamp, {10, 0}, 1).Loop(-1).Delay(5).Then(lamp, &Lamp::OnDone);
    // Finishing skips the remaining delay and the endless loop, puts the object at its target and
    // calls OnDone once. The later Run shows that nothing is left to call it again.
    Tween::FinishAll(object);
    EXPECT_FLOAT_EQ(place->GetPosition().x, 10);
    EXPECT_EQ(lamp->doneCount, 1);
    Frame::Run(10);
    EXPECT_EQ(lamp->doneCount, 1);
}

TEST_F(TweenTest, CallbacksMayStopStartAndDestroyAnything) {
    SceneObject* other = SceneObject::Create("other");
    // Declared before the lambda that captures it by reference. It is assigned afterwards, before
    // the first frame runs.
    Tween later;
    // In its first frame this callback destroys the target of one waiting tween, stops another and
    // starts a third. No recorded lights show that "later" was stopped before its setter ran, and
    // the unmoved object shows that StopAll caught the tween that had just been started.
    Tween::Value(lamp, 0, 1, 1, [&](float) {
        other->DestroyNow();
        later.Stop();
        Tween::MoveTo(object, {3, 0}, 1);
    }).Then([&] { Tween::StopAll(object); });
    later = Tween::Value(lamp, 0, 1, 1, &Lamp::SetLight);
    Tween::MoveTo(other, {1, 1}, 1);
    Frame::Run(1);
    EXPECT_THAT(lamp->lights, ElementsAre());
    Frame::Run(1);
    EXPECT_EQ(place->GetPosition(), Vec2());
}

TEST_F(TweenTest, IgnoresMissingTargets) {
    const Ref<Lamp> none;
    SceneObject* const noObject = nullptr;
    Tween::MoveTo(object, {10, 0}, 1).Ease(Ease::Linear);
    // A missing target gives a tween that isn't running and can still be chained. Its Then
    // callback is not called.
    const Tween tweens[] = {Tween::MoveTo(none, {1, 1}, 1),
                            Tween::MoveAnchoredTo(noObject, {1, 1}, 1),
                            Tween::MoveAnchoredTo(object, {1, 1}, 1), // it has no rectangle
                            Tween::RotateBy(noObject, 90, 1),
                            Tween::ColorTo(none, {}, 1),
                            Tween::FadeTo(none, 0, 1).Then(lamp, &Lamp::OnDone)};
    // Stopping the tweens of a missing target must not be taken as stopping those of other
    // targets.
    Tween::StopAll(none);
    Frame::Run(0.5);
    for (const Tween& tween : tweens) EXPECT_FALSE(tween.IsRunning());
    EXPECT_EQ(lamp->doneCount, 0);
    EXPECT_EQ(place->GetPosition(), (Vec2{5, 0})) << "other tweens continue";
}

// Shared by all kinds of Spark, so a count of 9 after one frame means that nine calls of Glow were
// made in total.
int glows = 0;

/// Each kind has an AnimationStep of its own, which begins when the first component of that kind is enabled.
template <int Kind>
class Spark : public Component {
public:
    void Glow() { ++glows; }

protected:
    void OnEnabled() override { AnimationStep<&Spark::Glow>().Add(this); }
    void OnDisabled() override { AnimationStep<&Spark::Glow>().Remove(this); }
};

// The fold expression adds one component for each number in the sequence, here Spark<0> to
// Spark<8>.
template <int... Kinds>
void AddSparks(SceneObject* object, std::integer_sequence<int, Kinds...>) {
    (object->AddComponent<Spark<Kinds>>(), ...);
}

TEST_F(TweenTest, ComponentsAddedByATweenMoveInTheSameFrame) {
    const auto light = [this] { AddSparks(object, std::make_integer_sequence<int, 9>()); };
    // A duration of 0 finishes in the first frame, so the nine steps begin while that frame is
    // already running.
    Tween::Value(lamp, 0, 1, 0, &Lamp::SetLight).Then(lamp, light);
    Frame::Run(0.1);
    EXPECT_EQ(glows, 9) << "it moves in the same frame";
}

TEST_F(TweenTest, ContinuesAfterAnException) {
    const Log::Capture log;
    // Takes any arguments, so it can serve both as a setter that gets a value and as a plain
    // callback.
    const auto fail = [](auto...) { throw std::runtime_error("on purpose"); };
    Tween::Value(lamp, 0, 1, 0.1f, fail).Then(lamp, &Lamp::OnDone);
    TweenSequence(lamp)
        .Append(Tween::Value(lamp, 0, 1, 0.1f, fail))
        .Call(lamp, fail)
        .Call(lamp, &Lamp::OnDone)
        .Append(Tween::MoveTo(lamp, {1, 1}, 0.1f));
    for (int i = 0; i < 4; ++i) Frame::Run(0.1);
    // One call comes from the first tween's Then, the other from the sequence, which goes on past
    // both its failing parts and still makes its final move.
    EXPECT_EQ(lamp->doneCount, 2);
    EXPECT_EQ(place->GetPosition(), (Vec2{1, 1}));
    EXPECT_TRUE(log.Contains("on purpose"));
}

TEST_F(TweenTest, RunsOnScaledOrUnscaledTime) {
    Tween::MoveTo(object, {10, Tween::Keep}, 1).Ease(Ease::Linear);
    Tween::MoveTo(object, {Tween::Keep, 10}, 1).Ease(Ease::Linear).Unscaled().Late();
    Clock::SetScale(0.5f);
    Frame::Run(0.5);
    // Half a second at scale 0.5 is 0.25 seconds for the first tween, which gives 2.5, while the
    // unscaled one gets the full 0.5 and reaches 5.
    EXPECT_EQ(place->GetPosition(), (Vec2{2.5f, 5}));
}

TEST_F(TweenTest, SequencePlaysItsPartsOnTime) {
    const auto at = [&](double seconds) {
        Frame::Run(seconds);
        return place->GetPosition();
    };
    // The parts of one loop are: x from 0 to 1 second, y from 0 to 2, a pause until 3, OnDone at
    // 3, and the move back until 4. Insert uses a time counted from the start, so the light
    // changes from 0.5 to 1.
    TweenSequence(lamp)
        .Append(Tween::MoveTo(object, {10, Tween::Keep}, 1).Ease(Ease::Linear))
        .Join(Tween::MoveTo(object, {Tween::Keep, 4}, 2).Ease(Ease::Linear))
        .Wait(1)
        .Call(lamp, &Lamp::OnDone)
        .Append(Tween::MoveBy(object, {-10, 0}, 1).Ease(Ease::Linear))
        .Insert(0.5f, Tween::Value(lamp, 0, 1, 0.5f, &Lamp::SetLight).Ease(Ease::Linear))
        .Loop(2);
    EXPECT_EQ(at(0.5), (Vec2{5, 1}));
    EXPECT_EQ(at(1), (Vec2{10, 3}));
    EXPECT_EQ(lamp->light, 1);
    EXPECT_EQ(lamp->doneCount, 0);
    // 3.5 seconds have passed: OnDone was called at 3, and the move back is halfway from 10 to 0.
    EXPECT_EQ(at(2), (Vec2{5, 4}));
    EXPECT_EQ(lamp->doneCount, 1);
    // The second loop begins where the first one did.
    EXPECT_EQ(at(1), (Vec2{5, 1}));
    // One long step covers the rest of the second loop, calls OnDone once more and stops at the
    // end of the last loop.
    EXPECT_EQ(at(10), (Vec2{0, 4}));
    EXPECT_EQ(lamp->doneCount, 2);
}

TEST_F(TweenTest, SequenceRunsBackwardsAndEndsWithItsOwner) {
    const Tween swing = TweenSequence(lamp)
                            .Append(Tween::MoveTo(object, {10, 0}, 1).Ease(Ease::Linear))
                            .Append(Tween::MoveTo(object, {10, 10}, 1).Ease(Ease::Linear))
                            .Loop(-1, LoopType::Yoyo);
    Frame::Run(2.5);
    // A loop lasts 2 seconds. At 2.5 the sequence has run back by 0.5, to where it was at 1.5. At
    // 3.5 it is where it was at 0.5.
    EXPECT_EQ(place->GetPosition(), (Vec2{10, 5}));
    Frame::Run(1);
    EXPECT_EQ(place->GetPosition(), (Vec2{5, 0}));
    // The sequence belongs to the lamp, so it ends here although the object it moves still exists.
    SceneObject::DestroyNow(lamp);
    Frame::Run(0.2);
    EXPECT_EQ(place->GetPosition(), (Vec2{5, 0}));
    EXPECT_FALSE(swing.IsRunning());
}

TEST(EaseTest, StartsAtZeroAndEndsAtOne) {
    // The values come from reflection, so an easing function added to the enum is checked as well.
    for (const auto& [name, number] : TypeOf<Ease>().AsEnum()->values) {
        const auto ease = static_cast<Ease>(number);
        EXPECT_NEAR(ApplyEase(ease, 0), 0, 0.002) << name;
        EXPECT_NEAR(ApplyEase(ease, 1), 1, 0.002) << name;
        // Names beginning with InOut must pass through the middle at 0.5, and the others must miss
        // it. The value numbered 0 is exempt from the second half of this rule.
        EXPECT_EQ(name.starts_with("InOut"), number > 0 && std::abs(ApplyEase(ease, 0.5f) - 0.5f) < 0.002)
            << name;
        // There are no jumps in between.
        for (float t = 0; t < 1; t += 0.01f)
            EXPECT_NEAR(ApplyEase(ease, t), ApplyEase(ease, t + 0.01f), 0.2) << name << t;
    }
    EXPECT_FLOAT_EQ(ApplyEase(Ease::OutQuad, 0.5f), 0.75f);
    EXPECT_LT(ApplyEase(Ease::InBack, 0.4f), 0);
}

TEST(KeyedCurveTest, PassesThroughItsKeysWithTheirSlopes) {
    // Between flat ends the curve is 3t² - 2t³, which is 0.15625 at t = 0.25.
    EXPECT_FLOAT_EQ(KeyedCurve::EaseInOut(0, 0, 1, 1).At(0.25f), 3 * 0.0625f - 2 * 0.015625f);
    EXPECT_FLOAT_EQ(KeyedCurve::Linear(0, 0, 2, 4).At(0.5f), 1);

    KeyedCurve curve;
    ASSERT_TRUE(TypeOf<KeyedCurve>().FromText(&curve, "0,0.5 0.2,1.1 0.7,1 1,0"));
    curve.Smooth(1);
    // The slope is 0.6 / 0.2 = 3 before this key and -0.1 / 0.5 = -0.2 after it. Smoothing takes
    // their mean, 1.4.
    EXPECT_FLOAT_EQ(curve.GetKeys()[1].slopeAfter, (3 - 0.2f) / 2);
    // Times outside the keys give the value of the nearest end, 0.5 at -1 and 0 at 5.
    EXPECT_THAT((std::vector{curve.At(-1), curve.At(0.2f), curve.At(0.7f), curve.At(5)}),
                ElementsAre(0.5f, FloatNear(1.1f, 1e-5f), FloatNear(1, 1e-5f), 0));
    for (const char* wrong : {"1", "1,2,3", "0,0 x", "0,nan"})
        EXPECT_FALSE(TypeOf<KeyedCurve>().FromText(&curve, wrong)) << wrong;
}

} // namespace
