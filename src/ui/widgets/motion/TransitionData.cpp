/*
 * Plays a change of colour, opacity, scale or position as a tween. The Create methods fill in the
 * data for a single kind of change. Play builds a tween whose only output is the share of the
 * change that is done, and Apply turns that share into a value between begin and target and writes
 * it to the object.
 */
#include "ui/widgets/motion/TransitionData.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"

REFLECT(UITransitionType) {
    VALUES(None, Color, Alpha, Scale, Move);
}
REFLECT(TransitionData) {
    FIELDS(transitionType, duration, delay, moveBack, animationCurve, beginFloat, targetFloat, beginColor,
           targetColor, beginVector2, targetVector2);
}

// Runs at constant speed, while the other two Create methods keep the default curve, which eases
// in and out.
TransitionData TransitionData::CreateAlpha(float begin, float target, float duration, bool moveBack,
                                           float delay) {
    return {.transitionType = UITransitionType::Alpha,
            .duration = duration,
            .delay = delay,
            .moveBack = moveBack,
            .animationCurve = KeyedCurve::Linear(0, 0, 1, 1),
            .beginFloat = begin,
            .targetFloat = target};
}

TransitionData TransitionData::CreateScale(float begin, float target, float duration, bool moveBack,
                                           float delay) {
    return {.transitionType = UITransitionType::Scale,
            .duration = duration,
            .delay = delay,
            .moveBack = moveBack,
            .beginFloat = begin,
            .targetFloat = target};
}

TransitionData TransitionData::CreateMove(Vec2 begin, Vec2 target, float duration, bool moveBack,
                                          float delay) {
    return {.transitionType = UITransitionType::Move,
            .duration = duration,
            .delay = delay,
            .moveBack = moveBack,
            .beginVector2 = begin,
            .targetVector2 = target};
}

Tween TransitionData::Play(SceneObject& object) const {
    // Without this, the object could show its old state until the tween's first update.
    if (delay <= 0) Apply(object, animationCurve.At(0));
    // The tween needs a start value, but Apply works from begin and target, so it is a dummy.
    const auto noStartValue = [] { return 0; };
    // The copy lets the tween outlive this TransitionData, which is often a temporary. The object
    // is held by reference.
    const auto apply = [&object, data = *this](int, double share) {
        data.Apply(object, static_cast<float>(share));
    };
    // Two yoyo rounds run there and back, so a duration of 0.25 with moveBack takes 0.5 s, plus
    // the delay.
    return Tween::Make(&object, duration, noStartValue, apply)
        .Ease(animationCurve)
        .Delay(delay)
        .Loop(moveBack ? 2 : 1, LoopType::Yoyo)
        .Unscaled();
}

static void SetColors(const SceneObject& object, const Color& color) {
    constexpr bool withInactive = true;
    object.Walk(withInactive, [&](const SceneObject& one) {
        for (Component* component : one.GetComponents()) {
            auto* graphic = dynamic_cast<Graphic*>(component);
            // A failed cast gives null, and so does casting that null again, so components of
            // other kinds are skipped.
            if (dynamic_cast<Image*>(graphic) || dynamic_cast<RawImage*>(graphic)) graphic->SetColor(color);
        }
        return false; // continue with the next object
    });
}

void TransitionData::Apply(SceneObject& object, float share) const {
    // Cuts off a curve that overshoots: a share of 1.1 counts as 1.
    share = std::clamp(share, 0.0f, 1.0f);
    const float value = Lerp(beginFloat, targetFloat, share);
    switch (transitionType) {
    case UITransitionType::Color:
        return SetColors(object, Lerp(beginColor, targetColor, share));
    case UITransitionType::Alpha:
        // The group is added on first use, so objects needn't have one in advance.
        return CommonExtensions::GetOrAddComponent<CanvasGroup>(&object)->SetAlpha(value);
    case UITransitionType::Scale:
        return object.GetTransform()->SetLocalScale({value, value});
    case UITransitionType::Move:
        return object.GetRectTransform()->SetAnchoredPosition(Lerp(beginVector2, targetVector2, share));
    case UITransitionType::None:
        return;
    }
}
