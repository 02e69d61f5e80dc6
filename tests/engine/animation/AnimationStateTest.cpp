/*
 * Plays tiny animations on a skeleton with one bone and checks the order of the events and the
 * position of the bone. Figure writes a mark into its log for whatever the AnimationState raises,
 * and its Update returns the marks of that step and empties the log, so an expected string covers
 * what was logged since the last call. The bone's own x is 1 and the keys are added to it: "left"
 * gives -9, "right" gives 11, and "step" goes from 1 to 9.
 */
#include "SkeletonFixture.h"

#include "engine/animation/AnimationState.h"

#include <gtest/gtest.h>

namespace {

/// A skeleton with one bone. "left" and "right" move the bone aside, "turn" rotates it, and "step" moves it
/// within a second and has events.
std::shared_ptr<const SkeletonData> Mover() {
    // The data is built once and shared by the figures. The events of "step" aren't listed by
    // time, but the tests expect them in the order of their times.
    static const auto data = BuildSkeleton(R"({
        "bones": [{"name": "b", "x": 1}],
        "slots": [{"name": "s", "bone": "b", "color": "0a0b0cff", "attachment": "a"}],
        "skins": [{"name": "default", "attachments": {"s": {"a": {}, "b": {}}}}],
        "events": {"hit": {}, "first": {}, "last": {}},
        "animations": {
            "left": {"bones": {"b": {"translate": [{"x": -10}, {"time": 1, "x": -10}]}}},
            "right": {"bones": {"b": {"translate": [{"x": 10}, {"time": 1, "x": 10}]}}},
            "turn": {"bones": {"b": {"rotate": [{"angle": 90}]}},
                     "slots": {"s": {"attachment": [{"name": "b"}]}}},
            "step": {"bones": {"b": {"translate": [{}, {"time": 1, "x": 8}]}},
                     "events": [{"time": 1, "name": "last"}, {"name": "first"}, {"time": 0.5, "name": "hit"}]}}})");
    return data;
}

// Logs "+" for a start, "~" for an interruption, "=" for a completed run and "-" for an end, each
// followed by the animation's name. Events of the animation are logged by their own name. The
// listeners hold a pointer to the figure, so it must stay where it was created.
struct Figure : Object {
    Figure() {
        skeleton.SetData(Mover());
        // Without a mix time, a new animation replaces the old one at once.
        // BlendsBetweenAnimations sets its own.
        state->mixTime = 0;
        const auto note = [this](const char* what) {
            return Callback<TrackEntry&>(
                this, [this, what](TrackEntry& entry) { log += what + entry.animation->name + " "; });
        };
        state->onStart.Add(note("+"));
        state->onInterrupt.Add(note("~"));
        state->onComplete.Add(note("="));
        state->onEnd.Add(note("-"));
        state->onEvent.Add(this, [this](TrackEntry&, const std::string& name) { log += name + " "; });
    }
    std::string Update(float seconds) {
        state->Update(seconds);
        return std::exchange(log, {});
    }
    float X() const { return skeleton.FindPosition("b")->x; }

    Skeleton skeleton;
    // Declared after the skeleton that it works on, so it is created later and destroyed earlier.
    // The pointer lets a listener destroy it, as the last test does.
    std::unique_ptr<AnimationState> state = std::make_unique<AnimationState>(skeleton);
    std::string log;
};

TEST(AnimationState, RaisesEventsInOrder) {
    Figure figure;
    // An unknown animation and track 8 both give null instead of an entry.
    EXPECT_FALSE(figure.state->Play(0, "fly", false));
    EXPECT_FALSE(figure.state->Play(8, "step", false));
    const Ref<TrackEntry> entry = figure.state->Play(0, "step", false);
    EXPECT_EQ(figure.log, "") << "listeners added now still get the start event";
    EXPECT_EQ(figure.Update(0), "+step first ");
    EXPECT_EQ(figure.Update(0.5f), "hit ");
    // Half of the way to 8 is 4, plus the bone's own 1.
    EXPECT_FLOAT_EQ(figure.X(), 5);
    EXPECT_EQ(figure.Update(0.5f), "last =step ");
    EXPECT_EQ(figure.Update(2), "");
    EXPECT_FLOAT_EQ(figure.X(), 9) << "it keeps its last pose";
    EXPECT_DOUBLE_EQ(entry->time, 3) << "its time keeps running";

    figure.state->Play(0, "left", false);
    // With no blending, the interruption, the new start and the old end all fall into one update.
    // After its end, the old entry's Ref becomes null.
    EXPECT_EQ(figure.Update(0.1f), "~step +left -step ");
    EXPECT_FALSE(entry);
    figure.state->Stop(0);
    EXPECT_EQ(figure.Update(0.1f), "-left ");
    EXPECT_FLOAT_EQ(figure.X(), 1) << "no animation moves the bone any more";
}

TEST(AnimationState, RaisesEventsOncePerLoop) {
    Figure figure;
    const Ref<TrackEntry> entry = figure.state->Play(0, "step", true);
    std::string heard;
    // Thirty steps of 0.1 make three loops. Their sum may be slightly off 3, so the count uses
    // "hit" from the middle of the loop and not the events at its ends.
    for (int i = 0; i < 30; ++i) heard += figure.Update(0.1f);
    const auto count = [&](const std::string& what) {
        int found = 0;
        for (std::size_t at = heard.find(what); at != std::string::npos; at = heard.find(what, at + 1))
            ++found;
        return found;
    };
    EXPECT_EQ(count("hit"), 3);
    EXPECT_NEAR(entry->time, 3, 1e-5);
    // About a thousand loops pass in this frame. The time within the loop ends at 0.25, so the
    // bone is at 1 + 0.25 * 8 = 3.
    EXPECT_EQ(figure.Update(1000.25f), "hit last =step first ") << "a long frame raises each event once";
    EXPECT_NEAR(figure.X(), 3, 0.01f);
}

TEST(AnimationState, QueuesAnimations) {
    Figure figure;
    figure.state->Queue(0, "step", true);
    figure.Update(0.25f);
    figure.state->Queue(0, "left", false);
    // The delay counts from the start of "left". The loop of "step" ends at 1, so "left" starts
    // then and "right" at 1.5. The updates reach 0.75, 1.25, 1.45 and 1.55, which leaves "right"
    // with a time of 0.05.
    figure.state->Queue(0, "right", false, 0.5f);
    EXPECT_EQ(figure.Update(0.5f), "hit ");
    EXPECT_EQ(figure.Update(0.5f), "last =step first ~step +left -step ") << "at the end of the loop";
    EXPECT_EQ(figure.Update(0.2f), "");
    EXPECT_EQ(figure.Update(0.1f), "~left +right -left ") << "half a second after the previous one started";
    EXPECT_NEAR(figure.state->GetCurrent(0)->time, 0.05, 1e-6)
        << "time beyond the switch counts for the new animation";

    figure.state->Queue(0, "left", false);
    figure.state->Play(0, "step", false);
    figure.Update(5);
    EXPECT_EQ(figure.state->GetCurrent(0)->animation->name, "step") << "Play clears the queue";
}

TEST(AnimationState, BlendsBetweenAnimations) {
    Figure figure;
    figure.state->mixTime = 1;
    // A time for a pair goes before the general one, and it applies in one direction: "left" to
    // "right" still blends for a second.
    figure.state->SetMixTime("right", "left", 0);
    figure.state->Play(0, "left", false);
    figure.Update(0.1f);
    EXPECT_FLOAT_EQ(figure.X(), -9) << "there is nothing to blend from";
    figure.state->Play(0, "right", false);
    figure.Update(0.5f);
    // Half way between -9 and 11.
    EXPECT_FLOAT_EQ(figure.X(), 1) << "half way";
    EXPECT_EQ(figure.Update(0.5f), "-left =right ");
    EXPECT_FLOAT_EQ(figure.X(), 11);
    figure.state->Play(0, "left", false);
    figure.Update(0);
    EXPECT_FLOAT_EQ(figure.X(), -9) << "this pair isn't blended";

    figure.state->FadeOut(0, 0.2f);
    figure.Update(0.1f);
    // Half of the fade has passed, so the bone is half way from -9 to its own position, 1. The
    // track already counts as empty.
    EXPECT_FLOAT_EQ(figure.X(), -4);
    EXPECT_FALSE(figure.state->GetCurrent(0));
    figure.state->Queue(0, "right", false);
    // The first fade has 0.1 seconds left and ends in the next update. "right" would move the bone
    // to 11 if it were still queued.
    figure.state->FadeOut(0, 0.2f);
    figure.Update(0.1f);
    EXPECT_FLOAT_EQ(figure.X(), 1) << "the queue is cleared too";

    // Each blend takes a second but is interrupted after a millisecond, so many overlap. The
    // result must stay between the extremes of the two animations, -9 and 9.
    for (int i = 0; i < 100; ++i) {
        figure.state->Play(0, i % 2 ? "left" : "step", true);
        figure.Update(0.001f);
    }
    EXPECT_GE(figure.X(), -9);
    EXPECT_LE(figure.X(), 9);
}

TEST(AnimationState, HigherTracksOverrideLowerOnes) {
    Figure figure;
    figure.state->Play(0, "left", true);
    figure.state->Play(2, "turn", true);
    // The slot's attachment is taken away by hand. "turn" sets one while it plays, and once it has
    // stopped, the slot must be empty again.
    figure.skeleton.SetAttachment("s", "");
    figure.Update(0.1f);
    EXPECT_FLOAT_EQ(figure.X(), -9);
    EXPECT_NEAR(figure.skeleton.GetBone(0).b, 1, 1e-6f);
    EXPECT_TRUE(figure.skeleton.FindShownAttachment(0))
        << "an animation overrides the figure's own attachment";
    // Track 1 goes over track 0 for the position, while "turn" on track 2 leaves the position
    // alone and so doesn't hide either of them.
    figure.state->Play(1, "right", true);
    figure.Update(0.1f);
    EXPECT_FLOAT_EQ(figure.X(), 11);
    figure.state->Stop(1);
    figure.state->Stop(2);
    figure.Update(0.1f);
    EXPECT_FLOAT_EQ(figure.X(), -9);
    EXPECT_NEAR(figure.skeleton.GetBone(0).b, 0, 1e-6f);
    EXPECT_FALSE(figure.skeleton.FindShownAttachment(0));
}

TEST(AnimationState, DoesntMoveWhileFrozenOrFinished) {
    Figure figure;
    figure.state->frozen = true;
    figure.state->Play(0, "right", true);
    EXPECT_EQ(figure.Update(1), "+right ");
    EXPECT_FLOAT_EQ(figure.X(), 11) << "in the first frame";
    // An unchanged revision shows that the skeleton wasn't posed anew. A change made from outside,
    // such as the colour below, must still be taken up while the state is frozen.
    const auto revision = figure.skeleton.GetRevision();
    figure.Update(1);
    EXPECT_EQ(figure.skeleton.GetRevision(), revision);
    figure.skeleton.SetColor("s", {0, 0, 0, 0});
    figure.Update(1);
    EXPECT_NE(figure.skeleton.GetRevision(), revision);

    figure.state->frozen = false;
    figure.state->Play(0, "step", false);
    // "step" lasts one second, so it is over after this update and later ones have nothing to
    // change.
    figure.Update(2);
    const auto done = figure.skeleton.GetRevision();
    figure.Update(1);
    EXPECT_EQ(figure.skeleton.GetRevision(), done);
}

TEST(AnimationState, SurvivesNewDataAndDestructionByAListener) {
    Figure figure;
    const Ref<TrackEntry> old = figure.state->Play(0, "step", true);
    figure.Update(0.1f);
    // The playing entry belongs to the old data. The next update ends it, and its Ref becomes
    // null.
    figure.skeleton.SetData(SampleSkeleton());
    EXPECT_EQ(figure.Update(0.1f), "-step ");
    EXPECT_FALSE(old);

    // Destroys the state in the middle of its own update, while track 1 still has to be handled.
    // The log therefore has two starts but a single "hit" and a single completion.
    figure.state->onComplete.Add(&figure, [&](TrackEntry&) { figure.state.reset(); });
    figure.state->Play(0, "attack/tap", false);
    figure.state->Play(1, "attack/tap", false);
    figure.state->Update(0.9f);
    EXPECT_FALSE(figure.state);
    EXPECT_EQ(figure.log, "+attack/tap +attack/tap hit =attack/tap ");
}

} // namespace
