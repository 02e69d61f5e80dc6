#include "engine/animation/AnimationState.h"

namespace {

/// An animation shorter than any frame, in seconds, has no turns to count.
constexpr float ShortestLoop = 0.001f;

/// What a track plays while it fades out: nothing, under no name.
const std::shared_ptr<const SkeletonAnimation>& Nothing() {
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

/// Lays an animation over a pose: what it moves is as the animation says, the rest stays.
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

double TrackEntry::End() const {
    const double duration = animation->duration;
    if (animation == Nothing()) return fade;
    return loop ? (std::floor(time / duration) + 1) * duration : duration;
}

AnimationState::AnimationState(Skeleton& moved)
    : skeleton(moved)
    , data(moved.GetData()) {}

TrackEntry* AnimationState::Play(int track, std::string_view animation, bool loop) {
    const Entry entry = Make(track, animation, loop);
    if (!entry) return nullptr;
    tracks[track].waiting.clear();
    Start(entry);
    return entry.get();
}

TrackEntry* AnimationState::Queue(int track, std::string_view animation, bool loop, float delay) {
    const Entry entry = Make(track, animation, loop);
    if (!entry) return nullptr;
    Track& on = tracks[track];
    if (!on.current) {
        if (delay <= 0) return Play(track, animation, loop);
        Start(Entry(new TrackEntry(Nothing(), track, false)), delay);
    }
    const TrackEntry& last = on.waiting.empty() ? *on.current : *on.waiting.back();
    entry->startAt = delay > 0 ? delay : last.End();
    on.waiting.push_back(entry);
    return entry.get();
}

void AnimationState::FadeOut(int track, float seconds) {
    if (track < 0 || track >= TrackCount) return;
    tracks[track].waiting.clear();
    if (GetCurrent(track)) Start(Entry(new TrackEntry(Nothing(), track, false)), seconds);
}

void AnimationState::Stop(int track) {
    if (track < 0 || track >= TrackCount) return;
    tracks[track].waiting.clear();
    End(std::move(tracks[track].current));
}

void AnimationState::StopAll() {
    for (int track = 0; track < TrackCount; ++track) Stop(track);
}

TrackEntry* AnimationState::GetCurrent(int track) const {
    if (track < 0 || track >= TrackCount) return nullptr;
    TrackEntry* current = tracks[track].current.get();
    return current && current->animation != Nothing() ? current : nullptr;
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

AnimationState::Entry AnimationState::Make(int track, std::string_view animation, bool loop) {
    FollowSkeleton();
    const SkeletonAnimation* found = data->FindAnimation(animation);
    if (!found || track < 0 || track >= TrackCount) return nullptr;
    return Entry(new TrackEntry({data, found}, track, loop));
}

/// Other data ends all that was played on the old.
void AnimationState::FollowSkeleton() {
    if (data == skeleton.GetData()) return;
    StopAll();
    data = skeleton.GetData();
}

void AnimationState::Start(const Entry& entry, std::optional<float> fade) {
    Entry& current = tracks[entry->track].current;
    entry->fade = fade ? *fade : current ? FindMixTime(*current, *entry) : 0;
    Note(&AnimationState::onInterrupt, current);
    Note(&AnimationState::onStart, entry);
    entry->previous = std::exchange(current, entry);
    Entry* tooOld = &entry->previous;
    for (std::size_t i = 0; i < (entry->fade > 0 ? MostFading : 0) && *tooOld; ++i)
        tooOld = &(*tooOld)->previous;
    End(std::move(*tooOld));
    changed = true;
}

/// Takes an entry off, and with it what was still fading beneath it.
void AnimationState::End(Entry entry) {
    changed |= entry != nullptr;
    for (; entry; entry = std::exchange(entry->previous, nullptr)) Note(&AnimationState::onEnd, entry);
}

void AnimationState::Note(Event<TrackEntry&> AnimationState::*event, const Entry& entry) {
    if (entry && entry->animation != Nothing()) notices.push_back({event, entry});
}

void AnimationState::Update(float seconds) {
    FollowSkeleton();
    for (Track& track : tracks) {
        if (track.current && !frozen) Step(track, seconds * timeScale);
    }
    Show();
    Tell();
}

void AnimationState::Show() {
    if (!changed && !skeleton.HasChanged()) return;
    poses[0] = skeleton.GetOwnPose();
    for (const Track& track : tracks) {
        if (track.current) Pose(*track.current, 0);
    }
    skeleton.Show(poses[0]);
    changed = false;
}

void AnimationState::Step(Track& track, float seconds) {
    Advance(*track.current, seconds);
    NoteEvents(track.current);
    while (!track.waiting.empty()) {
        const double late = track.current->time - track.waiting.front()->startAt;
        if (late < 0) return;
        const Entry next = track.waiting.front();
        track.waiting.erase(track.waiting.begin());
        Start(next);
        Advance(*next, std::min(static_cast<float>(late), seconds));
        NoteEvents(next);
    }
    const TrackEntry& current = *track.current;
    if (current.animation == Nothing() && current.time >= current.fade) End(std::move(track.current));
}

void AnimationState::Advance(TrackEntry& entry, float seconds) {
    changed |= entry.loop || entry.previous || entry.time < entry.animation->duration;
    entry.time += seconds;
    if (!entry.previous) return;
    Advance(*entry.previous, seconds);
    entry.faded += seconds;
    if (entry.faded >= entry.fade) End(std::move(entry.previous));
}

/// Notes the events and ends of turns that lie between the last time and this.
void AnimationState::NoteEvents(const Entry& entry) {
    const SkeletonAnimation& animation = *entry->animation;
    const double duration = animation.duration;
    // A step longer than a turn tells each event once.
    const double from = entry->loop ? std::max(entry->told, entry->time - duration) : entry->told;
    const auto passed = [&](double moment) { return moment > from && moment <= entry->time; };
    double turn = entry->loop ? std::max(0., std::floor(from / duration) - 1) : 0;
    do {
        for (const SampleAnimationEventData& event : animation.events) {
            if (passed(turn * duration + event.time)) notices.push_back({nullptr, entry, &event.name});
        }
        if (passed(turn * duration + duration)) Note(&AnimationState::onComplete, entry);
        ++turn;
    } while (entry->loop && turn * duration <= entry->time);
    entry->told = entry->time;
}

/// Lays an entry over the pose at this depth. While it fades in, the one before it is laid over the same pose
/// one deeper, and the result lies between the two.
void AnimationState::Pose(const TrackEntry& entry, std::size_t depth) {
    SkeletonPose& pose = poses[depth];
    if (!entry.previous) return Apply(*entry.animation, entry.AnimationTime(), *data, pose);
    SkeletonPose& before = poses[depth + 1];
    before = pose;
    Pose(*entry.previous, depth + 1);
    Apply(*entry.animation, entry.AnimationTime(), *data, pose);
    const float part = entry.faded / entry.fade;
    before.BlendTo(pose, part * part * (3 - 2 * part));
    std::swap(pose, before);
}

void AnimationState::Tell() {
    if (notices.empty()) return;
    const LifeHandle life = GetLife();
    std::vector<Notice> telling;
    telling.swap(notices);
    for (const Notice& notice : telling) {
        if (notice.event) {
            (this->*notice.event)(*notice.entry);
        } else {
            onEvent(*notice.entry, *notice.name);
        }
        if (!life.IsAlive()) return;
    }
    telling.clear();
    if (notices.empty()) notices.swap(telling); // keeps the room
}
