/*
 * Plays clips on numbered layers, at most one clip per layer. Play looks up a target for each
 * track and inserts the clip into `layers`; from then on, Advance moves it in each tween step,
 * applies its values and raises its events. Applying values and calling operations can run code
 * that plays or stops clips on this same player. Playing clips are therefore shared pointers, and
 * `isOver` is checked after such calls to notice that a clip was removed meanwhile.
 */
#include "engine/animation/ClipPlayer.h"

#include "engine/animation/AnimationStep.h"
#include "engine/animation/ClipTarget.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(ClipPlayer::NamedClip) {
    FIELDS(name, clip);
}
REFLECT(ClipPlayer, Component) {
    FIELDS(clip, loops, speed, usesUnscaledTime, clips);
    METHODS(Trigger);
}

struct PlayingClip {
    std::shared_ptr<const Clip> clip;
    ClipPlayer::Options options;
    ClipPlayer::EndCallback onEnd;
    std::vector<std::unique_ptr<ClipTarget>> targets;
    double time = 0;
    double raisedUntil = -1; ///< events up to this time have been raised
    float fadedSeconds = 0;
    bool isOver = false;

    void Apply() const {
        // With a fade of 0.2 seconds, the weight is 0.25 after 0.05 seconds. Without a fade it is
        // 1 from the start.
        const float weight = options.fade > 0 ? std::min(fadedSeconds / options.fade, 1.f) : 1;
        // Step lets the time of a clip that doesn't loop run past the end, so this holds it at the
        // last values.
        const float clipTime = std::min(static_cast<float>(time), clip->length);
        for (const auto& target : targets) {
            if (target) target->Apply(clipTime, weight);
        }
    }
};

namespace {

/// Calls `onEnd` in the next frame, because the code that ended the clip may not be ready for callbacks yet.
void NotifyLater(const ClipPlayer::EndCallback& onEnd) {
    // The lambda has its own copy of the callback, so the PlayingClip may be gone by then.
    if (onEnd) Later::Call(0.0, Callback<>([onEnd] { onEnd(false); }));
}

void CallOnComponents(const SceneObject& object, const Clip::Event& event) {
    // A copy, because operations may add and remove components.
    const std::vector<Component*> components = object.GetComponents();
    for (Component* component : components) {
        // An operation called earlier in this loop may have destroyed it.
        if (component->IsDestroyed()) continue;
        const auto method = component->GetType().FindMethod(event.operation);
        if (!method) continue;
        std::vector<Any> arguments;
        // A method without parameters is called even if the event has an argument, which is then
        // dropped.
        if (!method->parameters.empty()) arguments.emplace_back(event.argument);
        // An exception is logged here, so the remaining components still get their call.
        try {
            method->Invoke(method.In(dynamic_cast<void*>(component)), arguments);
        } catch (...) {
            Log::Exception(fmt::format("{} failed in {}", object.GetPath(), event.operation));
        }
    }
}

} // namespace

ClipPlayer::ClipPlayer() = default;
ClipPlayer::~ClipPlayer() = default;

void ClipPlayer::OnEnabled() {
    AnimationStep<&ClipPlayer::Advance>().Add(this);
    if (clip) Play(clip, {.loops = loops});
}

// Ends every layer. The loop terminates because Stop removes one layer each time and leaves the
// callbacks for later, so none of them can add a clip meanwhile.
void ClipPlayer::OnDisabled() {
    AnimationStep<&ClipPlayer::Advance>().Remove(this);
    while (!layers.empty()) Stop(layers.back()->options.layer);
}

void ClipPlayer::SetClip(const std::string& name, std::shared_ptr<const Clip> other) {
    std::erase_if(clips, [&](const NamedClip& one) { return one.name == name; });
    clips.push_back({.name = name, .clip = std::move(other)});
}

std::shared_ptr<const Clip> ClipPlayer::FindClip(std::string_view name) const {
    for (const NamedClip& one : clips) {
        if (one.name == name) return one.clip;
    }
    return nullptr;
}

// Clears the layer first, even if there is nothing to play, so a null clip acts like Stop. A clip
// that can't start still gets its `onEnd`, with false.
void ClipPlayer::Play(std::shared_ptr<const Clip> played, const Options& options, EndCallback onEnd) {
    Stop(options.layer);
    if (!played || !IsActiveAndEnabled()) return NotifyLater(onEnd);
    auto playing = std::make_shared<PlayingClip>();
    playing->clip = std::move(played);
    playing->options = options;
    playing->onEnd = std::move(onEnd);
    // `start` is a share of the length: 0.25 of a clip of 2 seconds starts at 0.5 seconds.
    playing->time = std::clamp(options.start, 0.f, 1.f) * playing->clip->length;
    if (playing->time > 0) playing->raisedUntil = playing->time; // skips earlier events
    for (const Clip::Track& track : playing->clip->tracks)
        playing->targets.push_back(ClipTarget::Find(*GetObject(), *playing->clip, track));
    // Keeps `layers` sorted by number, so higher layers are applied after lower ones. A new layer
    // 1 goes between 0 and 2.
    const auto place = std::find_if(layers.begin(), layers.end(), [&](const Playing& other) {
        return other->options.layer > options.layer;
    });
    layers.insert(place, playing);
    // Shows the first values at once. Events wait for the first Step.
    playing->Apply();
}

// An unknown name gives a null clip, so Play then only stops the layer.
void ClipPlayer::Trigger(const std::string& name) {
    Play(FindClip(name), {});
}

void ClipPlayer::Stop(int layer) {
    const auto found = std::find_if(layers.begin(), layers.end(),
                                    [&](const Playing& playing) { return playing->options.layer == layer; });
    if (found == layers.end()) return;
    // The copy keeps the clip alive after it is erased. Advance may still have it in its own list
    // and skips it because of `isOver`.
    const Playing stopped = *found;
    layers.erase(found);
    stopped->isOver = true;
    NotifyLater(stopped->onEnd);
}

ClipPlayer::Playing ClipPlayer::Find(int layer) const {
    for (const Playing& playing : layers) {
        if (playing->options.layer == layer) return playing;
    }
    return nullptr;
}

std::shared_ptr<const Clip> ClipPlayer::GetCurrent(int layer) const {
    const Playing playing = Find(layer);
    return playing ? playing->clip : nullptr;
}

float ClipPlayer::GetProgress(int layer) const {
    const Playing playing = Find(layer);
    if (!playing) return 0;
    const float length = playing->clip->length;
    // A clip without length counts as finished, which also avoids a division by zero.
    return length > 0 ? static_cast<float>(playing->time) / length : 1;
}

void ClipPlayer::SetProgress(float progress, int layer) {
    // Holds a reference, because applying the clip may deactivate this player, which removes the clip.
    const Playing playing = Find(layer);
    if (!playing) return;
    playing->time = std::clamp(progress, 0.f, 1.f) * playing->clip->length;
    // Earlier events are skipped. At the start, those at 0 are still to come.
    playing->raisedUntil = playing->time > 0 ? playing->time : -1;
    playing->Apply();
}

void ClipPlayer::Advance() {
    const float seconds = speed * (usesUnscaledTime ? Clock::UnscaledDelta() : Clock::Delta());
    // A copy, because the operations that clips call may play and stop others.
    advancing = layers;
    for (const Playing& playing : advancing) {
        // A negative speed holds clips still instead of running them backwards.
        if (!playing->isOver) Step(*playing, std::max(seconds, 0.f));
    }
    // Releases the clips that have ended but keeps the vector's memory for the next frame.
    advancing.clear();
}

void ClipPlayer::Step(PlayingClip& playing, float seconds) {
    const double length = playing.clip->length;
    playing.time += seconds;
    playing.fadedSeconds += seconds;
    const bool isAtEnd = playing.time >= length;
    if (isAtEnd && playing.options.loops) {
        // Raises the events in the rest of this loop. Those of the next loop follow after Apply.
        RaiseEvents(playing, length);
        if (playing.isOver) return; // an event has stopped it
        // Loops return to the start position, not to 0. With length 2 and start 0.5, a time of 2.3
        // becomes 0.5 + fmod(1.8, 1.5) = 0.8.
        const double start = std::clamp(playing.options.start, 0.f, 1.f) * length;
        const double loopLength = length - start;
        playing.time = loopLength > 0 ? start + std::fmod(playing.time - start, loopLength) : start;
        // With a later start, an event exactly there stays skipped, as in Play. A clip without
        // length raises its events once, not in every frame.
        const bool repeatsFirstEvents = loopLength > 0 && start == 0;
        // RaiseEvents only raises events after `raisedUntil`, and -1 is before those at 0.
        playing.raisedUntil = repeatsFirstEvents ? -1 : start;
    }
    // Comes before the events, so that their operations find the new values in place. It may also
    // deactivate this player, which ends the clip.
    playing.Apply();
    if (playing.isOver) return;
    RaiseEvents(playing, playing.time);
    if (playing.isOver || !isAtEnd || playing.options.loops) return;
    // The clip leaves its layer before the callback runs, so `onEnd` can play another one there
    // without this one being stopped and reported a second time.
    playing.isOver = true;
    std::erase_if(layers, [&](const Playing& other) { return other.get() == &playing; });
    constexpr bool isCompleted = true;
    playing.onEnd(isCompleted);
}

void ClipPlayer::RaiseEvents(PlayingClip& playing, double time) {
    // Moves the mark forward before any operation runs, so that a SetProgress called from an event
    // isn't overwritten afterwards.
    const double from = std::exchange(playing.raisedUntil, time);
    for (const Clip::Event& event : playing.clip->events) {
        // The range excludes its start and includes its end. An event at 0.3 is raised by the step
        // from 0.2 to 0.3 and not by the next one.
        if (event.time <= from || event.time > time) continue;
        const SceneObject* object = event.object.empty() ? GetObject() : GetObject()->Find(event.object);
        if (object) CallOnComponents(*object, event);
        // An operation has stopped this clip, so its remaining events are dropped.
        if (playing.isOver) return;
    }
}
