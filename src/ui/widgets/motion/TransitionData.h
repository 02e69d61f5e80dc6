#pragma once

#include "engine/animation/KeyedCurve.h"
#include "engine/animation/Tween.h"
#include "engine/core/Math.h"

/// What a transition changes.
enum class UITransitionType {
    None,
    Color, ///< of the object's picture and of all pictures below it
    Alpha, ///< of the object with everything below it
    Scale,
    Move ///< the anchored position
};

/// One change of something on a canvas. A CommonUIEffect plays several together; one alone can be played too:
///
///     TransitionData::CreateScale(1, 1.25f, 0.25f, true).Play(*counter);
struct TransitionData {
    UITransitionType transitionType = UITransitionType::None;
    float duration = 1;
    float delay = 0;
    /// Whether it then goes back the same way, in as much time again.
    bool moveBack = false;
    /// How it spreads over its time, both from 0 to 1.
    KeyedCurve animationCurve = KeyedCurve::EaseInOut(0, 0, 1, 1);

    float beginFloat = 1; ///< the alpha or the scale
    float targetFloat = 1;
    Color beginColor;
    Color targetColor;
    Vec2 beginVector2; ///< the place
    Vec2 targetVector2;

    static TransitionData CreateAlpha(float begin, float target, float duration, bool moveBack = false,
                                      float delay = 0);
    static TransitionData CreateScale(float begin, float target, float duration, bool moveBack = false,
                                      float delay = 0);
    static TransitionData CreateMove(Vec2 begin, Vec2 target, float duration, bool moveBack = false,
                                     float delay = 0);

    /// The object looks as at the beginning at once, or when the delay is over. The game's time scale has no
    /// effect.
    Tween Play(SceneObject& object) const;

private:
    /// Shows it with this part of the change done.
    void Apply(SceneObject& object, float part) const;
};
