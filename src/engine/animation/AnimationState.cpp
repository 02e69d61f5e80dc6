#include "engine/animation/AnimationState.h"

namespace {

/// Animations shorter than this many seconds are never looped.
constexpr float ShortestLoop = 0.001f;

/// Played by a track that fades out to nothing, or that waits for its first queued animation.
const std::shared_ptr<const SkeletonAnimation>& EmptyAnimation() {
    static const auto nothing = std::make_shared<const SkeletonAnimation>();
    return nothing;
}

void PoseBone(BonePose& pose, const BoneData& bone, const SampleAnimationBoneData& keys, float time,
              float scale) {
    const BonePose& setup = bone.setup;
    float angle;
    Vec2 pair;
    if (keys.rotate.Read(time, angle)) pose.rotation = setup.rotation + angle;
    if (keys.translate.Read(time, pair)) {
        pose.x = setup.x + pair.x * scale;
        pose.y = setup.y + pair.y * scale;
    }
    if (keys.scale.Read(time, pair)) {
        pose.scaleX = setup.scaleX * pair.x;
        pose.scaleY = setup.scaleY * pair.y;
    }
    if (keys.shear.Read(time, pair)) {
        pose.shearX = setup.shearX + pair.x;
        pose.shearY = setup.shearY + pair.y;
    }
}

/// Applies an animation to a pose. Whatever the animation doesn't move stays unchanged.
void Apply(const SkeletonAnimation& animation, float time, const SkeletonData& data, SkeletonPose& pose) {
    for (const auto& [bone, keys] : animation.bones)
        PoseBone(pose.bones[bone], data.bones[bone], *keys, time, data.scale);
    for (const auto& [slot, keys, attachments] : animation.slots) {
        keys->color.Read(time, pose.slots[slot].color);
        const int key = keys->attachment.Find(time);
        if (key >= 0) pose.slots[slot].attachment = attachments[key];
    }
    for (const auto& [constraint, keys] : animation.ik) keys->Read(time, pose.ik[constraint]);
    for (const auto& [from, drawOrder] : animation.drawOrder) {
        if (from > time) break;
        pose.drawOrder = drawOrder;
    }
}

} // namespace

TrackEntry::TrackEntry(std::shared_ptr<const SkeletonAnimation> played, int number, bool looped)
    : animation(std::move(played))
    , track(number)
    , loop(looped && animation->duration >= ShortestLoop) {}

float TrackEntry::AnimationTime() const {
    const double duration = animation->duration;
    return static_cast<float>(loop ? std::fmod(time, duration) : std::min(time, duration));
}

double TrackEntry::GetEndTime() const {
    const double duration = animation->duration;
    if (animation == EmptyAnimation()) return fadeSeconds;
    return loop ? (std::floor(time / duration) + 1) * duration : duration;
}

AnimationState::AnimationState(Skeleton& moved)
    : skeleton(moved)
    , data(moved.GetData()) {}

TrackEntry* AnimationState::Play(int track, std::string_view animation, bool loop) {
    const Entry entry = CreateEntry(track, animation, loop);
    if (!entry) return nullptr;
    tracks[track].waiting.clear();
    Start(entry);
    return entry.get();
}

TrackEntry* AnimationState::Queue(int track, std::string_view animation, bool loop, float delay) {
    const Entry entry = CreateEntry(track, animation, loop);
    if (!entry) return nullptr;
    Track& queue = tracks[track];
    if (!queue.current) {
        if (delay <= 0) return Play(track, animation, loop);
        StartEmpty(track, delay); // fills the time until then
    }
    const TrackEntry& last = queue.waiting.empty() ? *queue.current : *queue.waiting.back();
    entry->startAt = delay > 0 ? delay : last.GetEndTime(); // in seconds since the start of `last`
    queue.waiting.push_back(entry);
    return entry.get();
}

void AnimationState::FadeOut(int track, float seconds) {
    if (track < 0 || track >= TrackCount) return;
    tracks[track].waiting.clear();
    if (GetCurrent(track)) StartEmpty(track, seconds);
}

void AnimationState::Stop(int track) {
    if (track < 0 || track >= TrackCount) return;
    tracks[track].waiting.clear();
    EndEntry(std::move(tracks[track].current));
}

void AnimationState::StopAll() {
    for (int track = 0; track < TrackCount; ++track) Stop(track);
}

TrackEntry* AnimationState::GetCurrent(int track) const {
    if (track < 0 || track >= TrackCount) return nullptr;
    TrackEntry* current = tracks[track].current.get();
    return current && current->animation != EmptyAnimation() ? current : nullptr;
}

void AnimationState::SetMixTime(std::string_view from, std::string_view to, float seconds) {
    std::erase_if(mixTimes, [&](const MixTime& mix) { return mix.from == from && mix.to == to; });
    mixTimes.push_back({std::string(from), std::string(to), seconds});
}

float AnimationState::FindMixTime(const TrackEntry& from, const TrackEntry& to) const {
    for (const MixTime& mix : mixTimes) {
        if (mix.from == from.animation->name && mix.to == to.animation->name) return mix.seconds;
    }
    return mixTime;
}

AnimationState::Entry AnimationState::CreateEntry(int track, std::string_view animation, bool loop) {
    StopIfDataChanged();
    const SkeletonAnimation* found = data->FindAnimation(animation);
    if (!found || track < 0 || track >= TrackCount) return nullptr;
    // An aliasing pointer, which keeps all of the data alive.
    const std::shared_ptr<const SkeletonAnimation> shared(data, found);
    return Entry(new TrackEntry(shared, track, loop));
}

/// Starts an empty animation that lasts `seconds`. The current one, if any, fades out during that time.
void AnimationState::StartEmpty(int track, float seconds) {
    Start(Entry(new TrackEntry(EmptyAnimation(), track, false)), seconds);
}

/// If the skeleton's data was replaced, stops all animations, since they belong to the old data.
void AnimationState::StopIfDataChanged() {
    if (data == skeleton.GetData()) return;
    StopAll();
    data = skeleton.GetData();
}

void AnimationState::Start(const Entry& entry, std::optional<float> fadeSeconds) {
    Entry& current = tracks[entry->track].current;
    const float usualFade = current ? FindMixTime(*current, *entry) : 0;
    entry->fadeSeconds = fadeSeconds.value_or(usualFade);
    QueueEvent(&AnimationState::onInterrupt, current);
    QueueEvent(&AnimationState::onStart, entry);
    entry->previous = std::move(current);
    current = entry;
    // The entries that fade out form a chain, the newest first. Up to MaxFading of them continue, or none if
    // this entry doesn't fade in. Ending the next one also ends all those after it.
    const std::size_t keptCount = entry->fadeSeconds > 0 ? MaxFading : 0;
    Entry* firstToEnd = &entry->previous;
    for (std::size_t i = 0; i < keptCount && *firstToEnd; ++i) firstToEnd = &(*firstToEnd)->previous;
    EndEntry(std::move(*firstToEnd));
    changed = true;
}

/// Ends an entry, together with all previous ones that are still fading out.
void AnimationState::EndEntry(Entry entry) {
    if (entry) changed = true;
    while (entry) {
        QueueEvent(&AnimationState::onEnd, entry);
        entry = std::exchange(entry->previous, nullptr);
    }
}

void AnimationState::QueueEvent(Event<TrackEntry&> AnimationState::*event, const Entry& entry) {
    if (entry && entry->animation != EmptyAnimation()) pendingEvents.push_back({event, entry});
}

void AnimationState::Update(float seconds) {
    StopIfDataChanged();
    for (Track& track : tracks) {
        if (track.current && !frozen) Step(track, seconds * timeScale);
    }
    ApplyPose();
    RaiseEvents();
}

void AnimationState::ApplyPose() {
    if (!changed && !skeleton.HasChanged()) return;
    poses[0] = skeleton.GetOwnPose();
    for (const Track& track : tracks) {
        if (track.current) ApplyEntry(*track.current, 0);
    }
    skeleton.ApplyPose(poses[0]);
    changed = false;
}

void AnimationState::Step(Track& track, float seconds) {
    Advance(*track.current, seconds);
    QueuePassedEvents(track.current);
    while (!track.waiting.empty()) {
        const double secondsLate = track.current->time - track.waiting.front()->startAt;
        if (secondsLate < 0) return;
        const Entry next = track.waiting.front();
        track.waiting.erase(track.waiting.begin());
        Start(next);
        Advance(*next, std::min(static_cast<float>(secondsLate), seconds));
        QueuePassedEvents(next);
    }
    // An empty animation only fades out the one before it.
    const TrackEntry& current = *track.current;
    if (current.animation == EmptyAnimation() && current.time >= current.fadeSeconds)
        EndEntry(std::move(track.current));
}

void AnimationState::Advance(TrackEntry& entry, float seconds) {
    const bool isMoving = entry.loop || entry.previous || entry.time < entry.animation->duration;
    if (isMoving) changed = true;
    entry.time += seconds;
    if (!entry.previous) return;
    Advance(*entry.previous, seconds);
    entry.fadedSeconds += seconds;
    if (entry.fadedSeconds >= entry.fadeSeconds) EndEntry(std::move(entry.previous));
}

/// Queues onEvent for each event that was passed since the last call, and onComplete for each end
/// of the animation.
void AnimationState::QueuePassedEvents(const Entry& entry) {
    const SkeletonAnimation& animation = *entry->animation;
    const double duration = animation.duration; // never 0 if the entry loops
    // `time` and `raisedUntil` keep growing over all loops. If a step is longer than a loop, look back only
    // one loop, so that each event is raised only once.
    const double from =
        entry->loop ? std::max(entry->raisedUntil, entry->time - duration) : entry->raisedUntil;
    const auto hasPassed = [&](double time) { return time > from && time <= entry->time; };
    // Starts one loop early, so that rounding can't skip events at the end of a loop. `hasPassed` leaves out
    // those that were already raised.
    double loopIndex = entry->loop ? std::max(0., std::floor(from / duration) - 1) : 0;
    do {
        const double loopStart = loopIndex * duration;
        for (const SampleAnimationEventData& event : animation.events) {
            if (hasPassed(loopStart + event.time))
                pendingEvents.push_back({.event = nullptr, .entry = entry, .name = &event.name});
        }
        if (hasPassed(loopStart + duration)) QueueEvent(&AnimationState::onComplete, entry);
        ++loopIndex;
    } while (entry->loop && loopIndex * duration <= entry->time);
    entry->raisedUntil = entry->time;
}

/// Applies an entry to `poses[depth]`. While it fades in, the previous entry is applied to a copy in
/// `poses[depth + 1]`, and the two are blended.
void AnimationState::ApplyEntry(const TrackEntry& entry, std::size_t depth) {
    SkeletonPose& pose = poses[depth];
    if (!entry.previous) {
        Apply(*entry.animation, entry.AnimationTime(), *data, pose);
        return;
    }
    SkeletonPose& previousPose = poses[depth + 1];
    previousPose = pose;
    ApplyEntry(*entry.previous, depth + 1); // changes `previousPose`
    Apply(*entry.animation, entry.AnimationTime(), *data, pose);
    const float part = entry.fadedSeconds / entry.fadeSeconds;
    const float eased = part * part * (3 - 2 * part);
    previousPose.BlendTo(pose, eased);
    std::swap(pose, previousPose);
}

void AnimationState::RaiseEvents() {
    if (pendingEvents.empty()) return;
    const LifeHandle life = GetLife();
    std::vector<PendingEvent> raised;
    raised.swap(pendingEvents);
    for (const PendingEvent& pending : raised) {
        const bool isFromAnimation = !pending.event;
        if (isFromAnimation) {
            onEvent(*pending.entry, *pending.name);
        } else {
            (this->*pending.event)(*pending.entry);
        }
        if (!life.IsAlive()) return;
    }
    raised.clear();
    if (pendingEvents.empty()) pendingEvents.swap(raised); // keeps the allocated memory
}
