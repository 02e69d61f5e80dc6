/*
 * Plays a figure's skeleton animations and answers questions about its parts and timing. When the
 * object is created, the skeleton's animations are sorted by name into the inherited `animations`,
 * which tells later calls what to play. PlayAnimation keeps its track entry in `currentTrack`, and
 * SyncAnimationTrack reads the progress from there. Track 0 carries the main animation. Without a
 * SkeletonRenderer, the animation calls do nothing and the queries return fallbacks.
 */
#include "battle/presentation/SpineFigureController.h"

#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonRenderer.h"

#include <algorithm>
#include <array>

REFLECT(SpineFigureController, BaseFigureController) {}

namespace {

constexpr std::string_view Body = "@body";
constexpr std::array PartsWithBones = {"eyes", "back", "horn", "shadow"};

/// The figure leaves its place at the animation's first event, or after a sixth of it if there are no events.
MoveAnimationInfo ReadMove(const SkeletonAnimation& animation) {
    // An animation of 1.2 seconds without events gets a middleTime of 0.2; if its first event is
    // at 0.3, that is used instead.
    return {.animName = animation.name,
            .middleTime = animation.events.empty() ? animation.duration / 6 : animation.events.front().time,
            .duration = animation.duration};
}

} // namespace

void SpineFigureController::OnCreated() {
    spine = GetComponent<SkeletonRenderer>();
    if (spine) ValidateAnimations();
}

void SpineFigureController::ValidateAnimations() {
    bool hasAttacks = false;
    for (const SkeletonAnimation& animation : spine->GetSkeleton().GetData()->animations) {
        ReadAnimation(animation); // adds it to `animations` if the name is known
        if (animation.name.starts_with("attack/")) hasAttacks = true;
    }
    const std::pair<bool, const char*> abilities[] = {{!animations.idle.empty(), "stand"},
                                                      {animations.moveForward.has_value(), "walk"},
                                                      {hasAttacks, "attack"},
                                                      {!animations.defenses.empty(), "be hit"},
                                                      {!animations.death.empty(), "fall"}};
    for (const auto& [hasAnimation, ability] : abilities)
        if (!hasAnimation) Log::Warning("{} has no animation to {}", spine->asset->name, ability);
}

void SpineFigureController::ReadAnimation(const SkeletonAnimation& animation) {
    const std::string& name = animation.name;
    // The first idle animation found wins, while for the other single names below a later match
    // replaces an earlier one.
    if (animations.idle.empty() && name.starts_with("action/idle")) animations.idle = name;
    // Tested before the defend folders, so "defense/evade" counts as evading and isn't added to
    // `defenses`.
    if (name.ends_with("/evade")) {
        animations.evade = name;
    } else if (name.starts_with("defend/") || name.starts_with("defense/")) {
        if (name.ends_with("hit-die")) {
            animations.death = name;
        } else {
            animations.defenses.push_back(name);
        }
    }
    if (name == "action/move-back" || name == "action/move-backward")
        animations.moveBackward = ReadMove(animation);
    if (name == "action/move-forward") animations.moveForward = ReadMove(animation);
    if (name == "action/get-buff") animations.support = name;
    if (name.find("victory") != name.npos) animations.victory = name;
}

void SpineFigureController::SetAnimation(int track, const std::string& animation, bool loops, float start) {
    // Also covers a figure without a renderer, so `spine` can be used unchecked below.
    if (!HasAnimation(animation)) return;
    AnimationState& state = spine->GetState();
    if (track == 0) CancelCommands();
    state.Play(track, animation, loops)->time = start;
    if (track == 0 && !loops) state.Queue(track, animations.idle, true);
}

bool SpineFigureController::HasAnimation(const std::string& animation) const {
    return spine && spine->GetSkeleton().GetData()->FindAnimation(animation);
}

void SpineFigureController::PlayAnimation(const std::string& animation, bool loops) {
    if (!spine) return;
    const TrackEntry* current = spine->GetState().GetCurrent(0);
    // An idle figure isn't restarted. Otherwise, all figures would breathe in step after each attack.
    if (loops && current && current->loop && current->animation->name == animation) return;
    // Has to be read before Play puts a new entry on the track. Only a first loop starts at a
    // random time, which spreads out figures that are created together.
    const bool isFirst = !current;
    TrackEntry* entry = spine->GetState().Play(0, animation, loops);
    if (!entry) return;
    if (isFirst && loops) entry->time = Random::Float() * entry->animation->duration;
    currentTrack = entry;
}

float SpineFigureController::GetAnimationDuration(const std::string& animation) const {
    const auto* found = spine ? spine->GetSkeleton().GetData()->FindAnimation(animation) : nullptr;
    return found ? found->duration : 0.1f;
}

float SpineFigureController::SyncAnimationTrack(float progress) const {
    if (!currentTrack) return progress;
    const float duration = currentTrack->animation->duration;
    // An animation without length counts as finished, which also avoids a division by zero below.
    if (duration <= 0) return 1;
    // The animation can only push the progress forward: with `progress` at 0.3 and the track at
    // 0.5 of 1 second, the result is 0.5; at 0.2 it stays 0.3.
    return std::max(progress, static_cast<float>(currentTrack->time) / duration);
}

Vec2 SpineFigureController::GetPartWorldPosition(std::string_view part) const {
    const bool hasBone = std::ranges::find(PartsWithBones, part) != PartsWithBones.end();
    // "horn" is looked up as "@horn", while "tail" isn't in the list and falls back to "@body". If
    // the skeleton lacks the bone, the figure's own position is returned.
    const std::string bone = hasBone ? "@" + std::string(part) : std::string(Body);
    const auto place = spine ? spine->GetSkeleton().FindPosition(bone) : std::nullopt;
    return place ? GetTransform()->ToWorld(*place) : GetTransform()->GetPosition();
}

float SpineFigureController::GetFaceDirection() const {
    // Reads the sign of the local scale, so a mirrored parent isn't taken into account.
    return GetTransform()->GetLocalScale().x > 0 ? 1 : -1;
}

void SpineFigureController::SetVisible(bool isVisible) {
    GetObject()->SetActive(isVisible);
}

void SpineFigureController::SetSortingOrder(int order) {
    if (spine) spine->SetSortingOrder(order);
}

void SpineFigureController::SetGhostMode(bool isGhost) {
    const bool wasGhost = !livingSlots.empty(); // they are only kept while the figure is a ghost
    if (!spine || isGhost == wasGhost) return;
    Skeleton& skeleton = spine->GetSkeleton();
    // Saved before the loop changes the slots, because leaving ghost mode takes attachments and
    // colours from this copy.
    if (isGhost) livingSlots = skeleton.GetOwnPose().slots;
    const auto& slots = skeleton.GetData()->slots;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const SlotData& slot = slots[i];
        if (slot.name.starts_with("eyes") || slot.name == "mouth") continue;
        const SlotPose& living = livingSlots[i];
        // `attachment` is an index into the slot's attachments. A negative one means that the slot
        // showed nothing, so it mustn't be used for the lookup below.
        const bool isShown = !isGhost && living.attachment >= 0;
        skeleton.SetAttachment(slot.name,
                               isShown ? slot.attachments[static_cast<std::size_t>(living.attachment)] : "");
        // Hides the slot even if an animation shows something in it.
        skeleton.SetColor(slot.name, isGhost ? living.color.WithAlpha(0) : living.color);
    }
    // Emptied only after the loop, which still reads it. This also marks the figure as living for
    // the next call.
    if (!isGhost) livingSlots.clear();
}
