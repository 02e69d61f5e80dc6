/*
 * Runs one hit of a skill as a sequence of events. Play resets the state and starts the clip,
 * whose events call the On methods; these inform the listeners and move the projectile. OnEndLoop
 * can replay the clip from the loop's start, and OnBack schedules End for one second later. When
 * the clip ends, OnClipEnded supplies the hit and the way back if the clip hasn't raised them.
 */
#include "battle/presentation/effects/SkillEffect.h"

#include "battle/presentation/FighterEffect.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/stage/SpriteRenderer.h"

REFLECT(SkillEffect, VfxEffect) {
    FIELDS(rotateProjectile);
    METHODS(OnStartLoop, OnAttack, OnThrow, OnHit, OnEndLoop, OnBack);
}

void SkillEffect::Play(const std::string& attackAnimation, const std::string& hitAnimation) {
    overrideAttack = attackAnimation;
    overrideHit = hitAnimation;
    loopCount = std::max(loopCount, 1);
    isGoingBack = false;
    // The effect can be played again within the second before End. The old call would then end the
    // new play.
    Later::Cancel(endCallId);
    endCallId = 0;
    flight.Stop();

    const Clip::Event* loopStart = FindEvent("OnStartLoop");
    if (!loopStart) loopStart = FindEvent("OnStart");
    // An event at 0.5 in a clip of length 2 gives 0.25. Without such an event, loops repeat the
    // whole clip.
    startLoop = loopStart && clip->length > 0 ? loopStart->time / clip->length : 0;

    if (SceneObject* atAttacker = GetObject()->Find("@attacker")) atAttacker->SetActive(attacker);
    if (SceneObject* atDefender = GetObject()->Find("@defender")) atDefender->SetActive(!isMissed);
    PlayFrom(0);
    PlaceMarkers();
    onStart(*this);
}

void SkillEffect::PlayFrom(float start) {
    // Reset for each round, because OnClipEnded must know whether the current round had its hit.
    hasHit = false;
    PlayClip(start, {this, &SkillEffect::OnClipEnded});
}

const Clip::Event* SkillEffect::FindEvent(std::string_view operation) const {
    if (!clip) return nullptr;
    const auto found = std::ranges::find(clip->events, operation, &Clip::Event::operation);
    return found == clip->events.end() ? nullptr : &*found;
}

void SkillEffect::OnStartLoop() {
    onStartLoop(*this);
}

void SkillEffect::OnAttack(const std::string& animation) {
    if (!overrideAttack.empty()) Log::Info("===== override attack: {} <= {}", overrideAttack, animation);
    onAttack(*this, overrideAttack.empty() ? animation : overrideAttack);
}

void SkillEffect::OnThrow(float seconds) {
    onThrow(*this, seconds);
    projectile = GetObject()->Find("@projectile");
    if (!projectile) return;
    // An earlier throw may have left the projectile at its target.
    projectile->GetTransform()->SetLocalPosition({});
    const auto arrow = SpriteCatalogue::Find("arrow");
    if (arrow && !projectile->GetComponent<SpriteRenderer>()) {
        auto* picture = projectile->AddComponent<SpriteRenderer>();
        picture->SetSprite(arrow);
        picture->SetSortingLayer("Effect");
    }
    // Also restores the scale, which is zero after an earlier hit or miss.
    RotateProjectile();
    if (isMissed) return FlyPast(seconds);
    flight = Tween::MoveTo(projectile, GetTargetPosition(), seconds).Ease(Ease::Linear);
}

/// The projectile flies as fast as if it hit, but continues for some distance past the target and
/// then shrinks away.
void SkillEffect::FlyPast(float seconds) {
    constexpr float extraDistance = 3.5f; // the target has stepped back
    constexpr float shrinkTime = 0.1f;
    const Vec2 target = GetTargetPosition();
    const Vec2 way = target - projectile->GetTransform()->GetPosition();
    // If the target is 7 units away, this is 1.5: the projectile flies 10.5 units in 1.5 times the
    // time. For targets nearer than 3.5 units, the limit keeps the factor below 2 and avoids a
    // division by zero.
    const float lengthening = 1 + extraDistance / std::max(way.Length(), extraDistance); // at most 2
    const Vec2 end = target + way * (lengthening - 1);
    const float flightTime = seconds * lengthening;
    flight = Tween::MoveTo(projectile, end, flightTime).Ease(Ease::Linear);
    Tween::ScaleTo(projectile, {}, shrinkTime).Delay(flightTime - shrinkTime);
}

void SkillEffect::RotateProjectile() {
    Transform* transform = projectile->GetTransform();
    // The projectile is drawn flying to the left, so it is turned around before it's rotated. Fighters on the
    // left are mirrored: their projectiles already fly to the right, but rotate in the opposite direction.
    const bool isMirrored = GetTransform()->GetScale().x < 0;
    const Vec2 way = GetTargetPosition() - GetTransform()->GetPosition();
    const float angle = rotateProjectile ? Degrees(std::atan2(way.y, way.x)) : 0;
    // Example: a fighter who isn't mirrored aims straight to the left. The angle is 180 degrees
    // and the negative scale turns the picture by another 180, so it appears as drawn.
    const float scale = rotateProjectile && !isMirrored ? -1.f : 1.f; // -1 in both directions turns it around
    transform->SetLocalRotation(isMirrored ? -angle : angle);
    transform->SetLocalScale({scale, scale});
}

void SkillEffect::OnHit(const std::string& animation) {
    hasHit = true;
    onHit(*this, overrideHit.empty() ? animation : overrideHit);
    // Hides the projectile without deactivating it. After a miss it stays visible, since FlyPast
    // shrinks it later.
    if (projectile && !isMissed) projectile->GetTransform()->SetLocalScale({});
}

void SkillEffect::OnEndLoop() {
    onEndLoop(*this);
    if (loopCount <= 1) return;
    // The count includes the round that has just ended, so a loopCount of 3 leads to two replays.
    --loopCount;
    // This cuts off the running clip. PlayClip ignores the end of a replaced clip, so OnClipEnded
    // isn't called for it.
    PlayFrom(startLoop);
    // A clip that starts later than at 0 doesn't raise the events at its start, so this one is raised here.
    if (startLoop > 0 && FindEvent("OnStartLoop")) OnStartLoop();
}

void SkillEffect::OnBack() {
    // Ignored while rounds remain. The flag prevents a second onBack when the clip ends after its
    // own OnBack event.
    if (loopCount > 1 || isGoingBack) return;
    isGoingBack = true;
    onBack(*this);
    endCallId = Later::Call(1.0, {this, &SkillEffect::End});
}

void SkillEffect::End() {
    endCallId = 0;
    // Comes before onEnd, so that a listener can play the effect again without having it hidden
    // afterwards.
    if (multipleEffect) GetObject()->SetActive(false);
    onEnd(*this);
}

void SkillEffect::OnClipEnded() {
    if (!hasHit) OnHit({});
    // Drops the remaining rounds, because OnBack would otherwise return early and End would never
    // be scheduled.
    loopCount = 1;
    OnBack();
}

Vec2 SkillEffect::GetTargetPosition() const {
    std::vector<Vec2> targets;
    for (const auto& defender : defenders)
        if (defender) targets.push_back(defender->GetTransform()->GetPosition());
    const bool isRanged = FindEvent("OnThrow") != nullptr;
    return GetTargetPosition(isRanged, targets);
}

Vec2 SkillEffect::GetTargetPosition(bool isRanged, std::span<const Vec2> targets) {
    // Without targets, the effect aims at the world's origin.
    if (targets.empty()) return {};
    if (isRanged) {
        Vec2 sum;
        for (const Vec2 target : targets) sum += target;
        return sum / static_cast<float>(targets.size());
    }
    // Other skills aim at the leftmost target, but at a height between all of them. This isn't the average:
    // the last targets have the most weight.
    constexpr float tolerance = 0.05f;
    const auto hasOtherHeight = [](Vec2 a, Vec2 b) { return std::abs(a.y - b.y) >= tolerance; };
    Vec2 position = *std::ranges::min_element(targets, {}, &Vec2::x);
    const bool areLevel = std::ranges::adjacent_find(targets, hasOtherHeight) == targets.end();
    if (areLevel) return position;
    // Example: the leftmost target is at height 0 and the others follow at 2 and 4. The height
    // becomes 1, then 2.5, while the average would be 2. The order of the targets therefore
    // matters.
    for (const Vec2 target : targets)
        if (hasOtherHeight(target, position)) position.y = (position.y + target.y) / 2;
    return position;
}

void SkillEffect::PlaceMarkers() {
    SceneObject* atAttacker = GetObject()->Find("@attacker");
    if (atAttacker && attacker)
        atAttacker->GetTransform()->SetPosition(attacker->GetTransform()->GetPosition());
    SceneObject* atDefender = GetObject()->Find("@defender");
    if (atDefender) atDefender->GetTransform()->SetPosition(GetTargetPosition());
}

void SkillEffect::OnLateFrame() {
    // Repeated in each frame, so that the markers follow fighters who move during the clip.
    PlaceMarkers();
    VfxEffect::OnLateFrame();
}
