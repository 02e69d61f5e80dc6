#include "engine/animation/Tween.h"

#include "engine/animation/KeyedCurve.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"

#include <cmath>
#include <vector>

REFLECT(LoopType) {
    VALUES(Restart, Yoyo, Incremental);
}

namespace {

std::vector<std::shared_ptr<TweenState>> running;
int stepDepth = 0;

void Step(TweenState& tween) {
    if (!tween.life.IsAlive()) {
        tween.isOver = true;
        return;
    }
    // A tween that was started in this frame begins now and moves from the next frame on.
    if (tween.startFrame != Clock::Frame())
        tween.time += tween.isUnscaled ? Clock::UnscaledDelta() : Clock::Delta();
    if (!tween.GoTo(tween.time)) tween.End();
}

void StepAll(bool isLate) {
    ++stepDepth;
    // By index, because tweens may start others, which are stepped from the next frame on.
    const std::size_t count = running.size();
    for (std::size_t i = 0; i < count; ++i) {
        TweenState& tween = *running[i];
        // A part is advanced by its sequence.
        if (!tween.isOver && !tween.isPart && tween.isLate == isLate) Step(tween);
    }
    --stepDepth;
    if (stepDepth == 0)
        std::erase_if(running, [](const auto& tween) { return tween->isOver || tween->isPart; });
}

[[maybe_unused]] const bool isPartOfFrame = [] {
    Frame::Add(Frame::Step::Tweens, [] { StepAll(false); });
    Frame::Add(Frame::Step::LateUpdates, [] { StepAll(true); });
    return true;
}();

/// Returns the transform if `object` is a SceneObject, otherwise `object` itself.
const Object* ResolveTarget(const Object* object) {
    const auto* owner = dynamic_cast<const SceneObject*>(object);
    return owner ? owner->GetTransform() : object;
}

template <class F>
void ForEachTweenOf(const Object* target, F action) {
    target = ResolveTarget(target);
    if (!target) return;
    // By index, because the action may start other tweens.
    const std::size_t count = running.size();
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<TweenState> tween = running[i];
        if (!tween->isOver && !tween->isPart && tween->IsOn(target)) action(*tween);
    }
}

/// Replaces coordinates that are Tween::Keep with the current ones.
Vec2 ResolveKeep(Vec2 value, Vec2 present) {
    return {std::isnan(value.x) ? present.x : value.x, std::isnan(value.y) ? present.y : value.y};
}

/// Changes a value of `place` to `to`. The tween ends with the object that the caller has given, and can be
/// stopped through that object or `place`.
template <class Place, class Get, class Set>
Tween Change(const Tween::Target& target, Place* place, float seconds, Get get, Set set, Vec2 to) {
    return Tween::Make(
               place ? target.given : nullptr, seconds, [=] { return (place->*get)(); },
               [=](Vec2 from, double part) {
                   const Vec2 value = Lerp(from, to, static_cast<float>(part));
                   (place->*set)(ResolveKeep(value, (place->*get)()));
               })
        .On(place);
}

/// Adds `change` to the current value in small steps, so that other tweens can change it at the same time.
template <class Value, class Add>
Tween Increase(const Tween::Target& target, float seconds, Value change, Add add) {
    // Each step adds the difference to the previous one, so no start value is needed.
    return Tween::Make(
               target.given, seconds, [] { return 0; },
               [=, place = target.transform, done = Value()](int, double part) mutable {
                   const Value now = change * static_cast<float>(part);
                   add(*place, now - done);
                   done = now;
               })
        .On(target.transform);
}

/// A damped oscillation that starts and ends at 0. Every second swing goes to the other side, reduced by
/// the factor `elasticity`.
float Swing(float time, int vibrations, float elasticity) {
    if (time >= 1) return 0;
    const int swingCount = std::max(1, vibrations * 2 - 1);
    const float swingsDone = time * static_cast<float>(swingCount);
    const int swing = std::min(static_cast<int>(swingsDone), swingCount - 1);
    const float partOfSwing = swingsDone - static_cast<float>(swing);
    const float strength = 1 - static_cast<float>(swing) / static_cast<float>(swingCount);
    const float side = swing % 2 == 0 ? 1 : -elasticity;
    return std::sin(partOfSwing * std::numbers::pi_v<float>) * strength * side;
}

/// Returns the rotation at this part of the change. It stays below ten full turns, because large angles would
/// lose precision in endless rotations.
float Turn(float from, float degrees, double part) {
    return static_cast<float>(std::fmod(from + degrees * part, 3600));
}

} // namespace

bool TweenState::GoTo(double now) try {
    now -= delay;
    if (now < 0 && !hasBegun) return true; // still delayed
    if (!hasBegun) {
        hasBegun = true;
        Begin();
    }
    now = std::max(now, 0.0); // a sequence that plays backwards may return to this tween's delay
    const bool isAtEnd = seconds <= 0 || (loops >= 0 && now >= seconds * loops);
    const int lastLoopIndex = std::max(loops, 1) - 1;
    const int newLoopIndex = isAtEnd ? lastLoopIndex : static_cast<int>(now / seconds);
    if (newLoopIndex > loopIndex) {
        Show(1); // completes the previous loop
        if (loopType == LoopType::Restart) Rewind();
    }
    loopIndex = newLoopIndex;
    Show(isAtEnd ? 1 : now / seconds - loopIndex);
    return !isAtEnd;
} catch (...) {
    Log::Exception("A tween failed");
    return false;
}

void TweenState::Show(double part) {
    if (loopType == LoopType::Yoyo && loopIndex % 2 == 1) part = 1 - part;
    const auto time = static_cast<float>(part);
    const float eased = curve ? curve->At(time) : ApplyEase(ease, time);
    Apply(loopType == LoopType::Incremental ? loopIndex + static_cast<double>(eased) : eased);
}

void TweenState::GoToEnd() {
    if (isOver || !life.IsAlive()) return;
    if (loops < 0) loops = loopIndex + 1;
    GoTo(GetLength());
    End();
}

void TweenState::End() {
    if (isOver) return;
    isOver = true;
    onEnd();
}

Tween::Tween(std::shared_ptr<TweenState> started)
    : state(std::move(started)) {
    state->target = ResolveTarget(state->target);
    if (state->target) state->life = state->target->GetLife();
    state->startFrame = Clock::Frame();
    running.push_back(state);
}

Tween& Tween::Ease(::Ease ease) {
    state->ease = ease;
    return *this;
}
Tween& Tween::Ease(KeyedCurve curve) {
    state->curve = std::make_shared<const KeyedCurve>(std::move(curve));
    return *this;
}
Tween& Tween::Delay(float seconds) {
    state->delay = seconds;
    return *this;
}
Tween& Tween::Loop(int count, LoopType type) {
    state->loops = count;
    state->loopType = type;
    return *this;
}
Tween& Tween::Unscaled() {
    state->isUnscaled = true;
    return *this;
}
Tween& Tween::Late() {
    state->isLate = true;
    return *this;
}
Tween& Tween::On(const Object* other) {
    state->otherTarget = ResolveTarget(other);
    return *this;
}
Tween& Tween::Then(Callback<> action) {
    state->onEnd.Add(std::move(action));
    return *this;
}

bool Tween::IsRunning() const {
    return state && !state->isOver && state->life.IsAlive();
}
void Tween::Stop() {
    if (state) state->isOver = true;
}
void Tween::Finish() {
    if (state) state->GoToEnd();
}
void Tween::StopAll(const Object* target) {
    ForEachTweenOf(target, [](TweenState& tween) { tween.isOver = true; });
}
void Tween::FinishAll(const Object* target) {
    ForEachTweenOf(target, [](TweenState& tween) { tween.GoToEnd(); });
}

Wait Tween::AsWait() const {
    return Until([tween = *this] { return !tween.IsRunning(); });
}

Tween Tween::MoveTo(Target target, Vec2 to, float seconds) {
    return Change(target, target.transform, seconds, &Transform::GetPosition, &Transform::SetPosition, to);
}
Tween Tween::MoveLocalTo(Target target, Vec2 to, float seconds) {
    return Change(target, target.transform, seconds, &Transform::GetLocalPosition,
                  &Transform::SetLocalPosition, to);
}
Tween Tween::MoveAnchoredTo(Target target, Vec2 to, float seconds) {
    RectTransform* rect = target.transform ? target.transform->GetRectTransform() : nullptr;
    return Change(target, rect, seconds, &RectTransform::GetAnchoredPosition,
                  &RectTransform::SetAnchoredPosition, to);
}
Tween Tween::ScaleTo(Target target, Vec2 to, float seconds) {
    return Change(target, target.transform, seconds, &Transform::GetLocalScale, &Transform::SetLocalScale,
                  to);
}

Tween Tween::MoveBy(Target target, Vec2 way, float seconds) {
    return Increase(target, seconds, way,
                    [](Transform& t, Vec2 step) { t.SetLocalPosition(t.GetLocalPosition() + step); });
}
Tween Tween::ScaleBy(Target target, Vec2 scale, float seconds) {
    return Increase(target, seconds, scale,
                    [](Transform& t, Vec2 step) { t.SetLocalScale(t.GetLocalScale() + step); });
}

Tween Tween::JumpTo(Target target, Vec2 to, float height, float seconds) {
    Transform* place = target.transform;
    return Make(
               target.given, seconds, [place] { return place->GetPosition(); },
               [=](Vec2 from, double done) { // along a parabola
                   const auto part = static_cast<float>(done);
                   place->SetPosition(Lerp(from, to, part) + Vec2{0, height * 4 * part * (1 - part)});
               })
        .On(place);
}

Tween Tween::PunchScale(Target target, Vec2 strength, float seconds, int vibrations, float elasticity) {
    Transform* place = target.transform;
    return Make(
               target.given, seconds, [place] { return place->GetLocalScale(); },
               [=](Vec2 rest, double part) {
                   const float swing = Swing(static_cast<float>(part), vibrations, elasticity);
                   place->SetLocalScale(rest + strength * swing);
               })
        .Ease(::Ease::Linear)
        .On(place);
}

Tween Tween::RotateTo(Target target, float degrees, float seconds) {
    Transform* place = target.transform;
    return Make(
               target.given, seconds, [place] { return place->GetLocalRotation(); },
               [=](float from, double part) { place->SetLocalRotation(Turn(from, degrees - from, part)); })
        .On(place);
}
Tween Tween::RotateBy(Target target, float degrees, float seconds) {
    Transform* place = target.transform;
    return Make(
               target.given, seconds, [place] { return place->GetLocalRotation(); },
               [=](float from, double part) { place->SetLocalRotation(Turn(from, degrees, part)); })
        .On(place);
}
