#pragma once

#include "engine/animation/KeyedCurve.h"
#include "engine/animation/Tween.h"
#include "engine/core/Math.h"

/// What a transition changes.
enum class UITransitionType {
    None,
    Color, ///< the colour of the object's image and of all images below it
    Alpha, ///< the opacity of the object with everything below it
    Scale,
    Move ///< the anchored position
};

/// An animated change of an object on a canvas. CommonUIEffect plays several together. To play a single one:
///
///     TransitionData::CreateScale(1, 1.25f, 0.25f, true).Play(*counter);
struct TransitionData {
    UITransitionType transitionType = UITransitionType::None;
    float duration = 1;
    float delay = 0;
    /// Whether the change is then reversed, which takes the same time again.
    bool moveBack = false;
    /// The progress over time, both from 0 to 1.
    KeyedCurve animationCurve = KeyedCurve::EaseInOut(0, 0, 1, 1);

    float beginFloat = 1; ///< for Alpha and Scale
    float targetFloat = 1;
    Color beginColor;
    Color targetColor;
    Vec2 beginVector2; ///< for Move
    Vec2 targetVector2;

    static TransitionData CreateAlpha(float begin, float target, float duration, bool moveBack = false,
                                      float delay = 0);
    static TransitionData CreateScale(float begin, float target, float duration, bool moveBack = false,
                                      float delay = 0);
    static TransitionData CreateMove(Vec2 begin, Vec2 target, float duration, bool moveBack = false,
                                     float delay = 0);

    /// Plays the transition. The object takes on the initial value at once, or after the delay if there is
    /// one. The game's time scale has no effect.
    Tween Play(SceneObject& object) const;

private:
    /// Shows the object with this share of the change done, from 0 to 1.
    void Apply(SceneObject& object, float share) const;
};
