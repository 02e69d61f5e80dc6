/*
 * Rehearses one effect and then replaces it with the next. The effect's clip calls the methods
 * listed under METHODS: an attack or a hit starts an animation on a figure, and a throw starts the
 * clock by which OnLateFrame moves the projectile. OnBack ends the pass and starts GoOn.
 */
#include "app/EffectRehearsal.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(EffectRehearsal, Component) {
    FIELDS(defender, others);
    METHODS(OnAttack, OnThrow, OnHit, OnBack);
}

namespace {

void PlayOnce(SkeletonFigure* figure, const std::string& animation) {
    if (!figure || !figure->GetState().Play(0, animation, false)) return;
    // Afterwards the figure returns to its usual animation, in a loop. If Play fails, nothing is
    // queued.
    figure->GetState().Queue(0, figure->animation, true);
}

} // namespace

void EffectRehearsal::OnAttack(const std::string& animation) {
    PlayOnce(GetComponentInParents<SkeletonFigure>(), animation);
}

void EffectRehearsal::OnThrow(float seconds) {
    throwTime = seconds;
    thrown = 0;
}

void EffectRehearsal::OnHit(const std::string& animation) {
    PlayOnce(defender, animation);
}

void EffectRehearsal::OnBack() {
    StartRoutine(GoOn());
}

Routine EffectRehearsal::GoOn() {
    co_await Seconds(1);
    const auto next = others.empty() ? nullptr : Layout::Get(others.front());
    if (!next) co_return;
    auto* following = next->Create(GetObject()->GetParent())->AddComponent<EffectRehearsal>();
    following->defender = defender;
    following->others = others;
    // A, B, C becomes B, C, A, so the effects keep taking turns.
    std::rotate(following->others.begin(), following->others.begin() + 1, following->others.end());
    // Comes last, because this routine runs on the object that is destroyed here.
    GetObject()->Destroy();
}

void EffectRehearsal::OnLateFrame() {
    const auto* target = dynamic_cast<Component*>(defender.Get());
    if (!target) return;
    const Vec2 place = target->GetTransform()->GetPosition();
    if (SceneObject* struck = GetObject()->Find("@defender")) struck->GetTransform()->SetPosition(place);
    SceneObject* projectile = thrown < 0 ? nullptr : GetObject()->Find("@projectile");
    if (!projectile) return;
    thrown += Clock::Delta();
    // With a throw time of 0.5 s, the projectile is halfway after 0.25 s. From 0.5 s on, it stays
    // at the defender's place.
    const float part = std::min(thrown / throwTime, 1.f);
    projectile->GetTransform()->SetPosition(Lerp(GetTransform()->GetPosition(), place, part));
}
