#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/core/Callback.h"

#include <array>

/// An animation that plays on a track or waits in its queue. Keep it only as a Ref: it is destroyed once it
/// has left the track.
class TrackEntry : public Object {
public:
    const std::shared_ptr<const SkeletonAnimation> animation;
    const int track;
    const bool loop;

    double time = 0; ///< seconds since the start; keeps growing after the end and over all loops

    /// The time within the animation that is shown now.
    float AnimationTime() const;

private:
    friend class AnimationState;
    TrackEntry(std::shared_ptr<const SkeletonAnimation> played, int number, bool looped);

    /// The `time` at which the next queued animation starts by default: the end of this one or of
    /// its current loop.
    double GetEndTime() const;

    std::shared_ptr<TrackEntry> previous; ///< the entry that fades out beneath this one
    float fadeSeconds = 0;                ///< duration of that fade
    float fadedSeconds = 0;               ///< how much of fadeSeconds has passed
    double startAt = 0;      ///< while queued: starts once the previous entry's `time` reaches this
    double raisedUntil = -1; ///< events up to this time have been raised
};

/// Plays animations on a skeleton, on several tracks: a higher track overrides what lower ones do to the same
/// bones and slots, and leaves the rest. Parts that no animation moves return to the skeleton's own pose. A
/// component calls Update once per frame and then builds the mesh.
///
/// Events are raised within Update, after the bones have been placed. A listener that is added right after
/// Play therefore still gets the start event. Listeners may play, stop and destroy anything.
class AnimationState : public Object {
public:
    static constexpr int TrackCount = 8;

    explicit AnimationState(Skeleton& moved);

    /// Replaces the track's animation and clears its queue. Returns null and changes nothing if the skeleton
    /// has no such animation or there's no such track.
    TrackEntry* Play(int track, std::string_view animation, bool loop);

    /// Plays an animation after the last one that is playing or queued on the track: `delay` seconds after
    /// that one's start, or at its end if `delay` is 0. A looping animation ends with its current loop. On an
    /// empty track, the new animation starts after `delay` seconds.
    TrackEntry* Queue(int track, std::string_view animation, bool loop, float delay = 0);

    /// Fades out a track's animation over this many seconds and clears the queue.
    void FadeOut(int track, float seconds);

    /// Clears a track immediately.
    void Stop(int track);
    void StopAll();

    /// The entry that a track is playing, or null.
    TrackEntry* GetCurrent(int track) const;

    /// Seconds over which one animation is blended into the next. SetMixTime overrides this default for
    /// a pair of animations.
    float mixTime = 0.15f;
    void SetMixTime(std::string_view from, std::string_view to, float seconds);

    float timeScale = 1;
    bool frozen = false; ///< stops time, so that the figure keeps its pose

    Event<TrackEntry&> onStart;
    Event<TrackEntry&> onInterrupt; ///< another entry replaces this one, or the track fades out
    Event<TrackEntry&> onComplete;  ///< the entry reached its end; raised once per loop if it loops
    Event<TrackEntry&> onEnd;       ///< the entry isn't shown any more, for whatever reason
    Event<TrackEntry&, const std::string&> onEvent; ///< an event in the animation's data, with its name

    /// Advances time, poses the skeleton and raises events. Costs next to nothing if nothing moves.
    void Update(float seconds);
    /// Poses the skeleton for the current time without raising events.
    void ApplyPose();

private:
    using Entry = std::shared_ptr<TrackEntry>;
    struct Track {
        Entry current;
        std::vector<Entry> waiting;
    };
    struct PendingEvent {
        Event<TrackEntry&> AnimationState::*event; ///< null for onEvent
        Entry entry;
        const std::string* name = nullptr;
    };
    struct MixTime {
        std::string from;
        std::string to;
        float seconds;
    };
    /// This many animations can fade out on a track at the same time; older ones end immediately.
    static constexpr std::size_t MaxFading = 3;

    Entry CreateEntry(int track, std::string_view animation, bool loop);
    void StartEmpty(int track, float seconds);
    void Start(const Entry& entry, std::optional<float> fadeSeconds = {});
    void EndEntry(Entry entry);
    void QueueEvent(Event<TrackEntry&> AnimationState::*event, const Entry& entry);
    float FindMixTime(const TrackEntry& from, const TrackEntry& to) const;
    void StopIfDataChanged();

    void Step(Track& track, float seconds);
    void Advance(TrackEntry& entry, float seconds);
    void QueuePassedEvents(const Entry& entry);
    void ApplyEntry(const TrackEntry& entry, std::size_t depth);
    void RaiseEvents();

    Skeleton& skeleton;
    std::shared_ptr<const SkeletonData> data; ///< the data that the tracks were created for
    std::array<Track, TrackCount> tracks;
    std::vector<MixTime> mixTimes;
    std::vector<PendingEvent> pendingEvents;
    std::array<SkeletonPose, MaxFading + 1> poses; ///< the result, and one for each entry that fades out
    bool changed = true;                           ///< whether there's a new pose to show
};
