#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/core/Callback.h"

#include <array>

/// One playing of an animation on a track. Keep it as a Ref: it ends once another has taken its place.
class TrackEntry : public Object {
public:
    const std::shared_ptr<const SkeletonAnimation> animation;
    const int track;
    const bool loop;

    double time = 0; ///< seconds since it started; runs on past the end and over all turns

    /// The point of the animation that shows now.
    float AnimationTime() const;

private:
    friend class AnimationState;
    TrackEntry(std::shared_ptr<const SkeletonAnimation> played, int number, bool looped);

    /// The time at which the track is free for the next.
    double GetEndTime() const;

    std::shared_ptr<TrackEntry> previous; ///< what it takes the place of, bit by bit
    float fadeSeconds = 0;                ///< seconds that this takes
    float fadedSeconds = 0;               ///< and has taken
    double startAt = 0;                   ///< while it waits: the time of the one before that it waits for
    double raisedUntil = -1;              ///< the time up to which events were told
};

/// Plays animations on a skeleton, on tracks that lie over one another: a higher track covers what the lower
/// ones do to the same bones and slots, and leaves the rest. What no animation moves returns to the
/// skeleton's own pose. A component calls Update once a frame and then builds the mesh.
///
/// Events are told within Update, after the bones are in place. So a listener that was added right after Play
/// still hears of the start. Listeners may play, stop and destroy as they like.
class AnimationState : public Object {
public:
    static constexpr int TrackCount = 8;

    explicit AnimationState(Skeleton& moved);

    /// Starts an animation in place of what the track plays and what waits there. None, and nothing changes,
    /// when the skeleton has no such animation or there is no such track.
    TrackEntry* Play(int track, std::string_view animation, bool loop);

    /// Plays an animation after the last that plays or waits on the track: `delay` seconds after that one's
    /// start, or, without a delay, at its end (for a looping one, at the end of its turn).
    TrackEntry* Queue(int track, std::string_view animation, bool loop, float delay = 0);

    /// Lets a track's animation give way to nothing within some seconds.
    void FadeOut(int track, float seconds);

    /// Empties a track at once.
    void Stop(int track);
    void StopAll();

    /// What a track plays now, or none.
    TrackEntry* GetCurrent(int track) const;

    /// How long one animation passes into another: always, and for certain pairs.
    float mixTime = 0.15f;
    void SetMixTime(std::string_view from, std::string_view to, float seconds);

    float timeScale = 1;
    bool frozen = false; ///< time stands still and the figure keeps its pose

    Event<TrackEntry&> onStart;
    Event<TrackEntry&> onInterrupt; ///< another entry begins to take its place
    Event<TrackEntry&> onComplete;  ///< the end was reached; for a looping one, with each turn
    Event<TrackEntry&> onEnd;       ///< it no longer shows, whatever the reason
    Event<TrackEntry&, const std::string&> onEvent; ///< a named event of the animation

    /// Moves time on, poses the skeleton and tells what happened. Costs next to nothing when nothing moves.
    void Update(float seconds);
    /// Poses the skeleton as it is at this moment, and tells nothing yet.
    void ApplyPose();

private:
    using Entry = std::shared_ptr<TrackEntry>;
    struct Track {
        Entry current;
        std::vector<Entry> waiting;
    };
    struct PendingEvent {
        Event<TrackEntry&> AnimationState::*event; ///< none for a named event
        Entry entry;
        const std::string* name = nullptr;
    };
    struct MixTime {
        std::string from;
        std::string to;
        float seconds;
    };
    /// So many animations may be giving way to one another on a track; the oldest then goes at once.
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
    std::shared_ptr<const SkeletonData> data; ///< what the tracks were made for
    std::array<Track, TrackCount> tracks;
    std::vector<MixTime> mixTimes;
    std::vector<PendingEvent> pendingEvents;
    std::array<SkeletonPose, MaxFading + 1> poses; ///< the result, and what is fading beneath it
    bool changed = true;                           ///< there is a new pose to show
};
