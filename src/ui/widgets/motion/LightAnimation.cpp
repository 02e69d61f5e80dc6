/*
 * Makes the random choices once, in the first frame, then starts a single looping fade of the
 * graphic's alpha. The random delay and duration overwrite their fields, so values set there count
 * only while the matching flag is off.
 */
#include "ui/widgets/motion/LightAnimation.h"

#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Graphic.h"

REFLECT(LightAnimation, Component) {
    OPTIONAL(graphic, insideGraphic);
    FIELDS(minAlpha, maxAlpha, loop, loopType, ease, randomColor, randomDuration, duration, durationFrom,
           durationTo, randomDelay, delay, delayFrom, delayTo);
}

static constexpr Color colorPanel[] = {{0, 0, 1}, {0, 1, 0}, {0, 1, 1}, {1, 0, 0}, {1, 0, 1}, {1, 1, 0}};

void LightAnimation::OnFirstFrame() {
    if (!graphic) graphic = GetComponent<Graphic>();
    if (!graphic) return;
    // Random::Int never returns the upper limit.
    if (randomColor) graphic->SetColor(colorPanel[Random::Int(0, std::size(colorPanel))]);
    if (randomDelay) delay = Random::Float(delayFrom, delayTo);
    if (randomDuration) duration = Random::Float(durationFrom, durationTo);
    // The fade runs from the current alpha to minAlpha, so the upper end must be set before it
    // starts.
    graphic->SetColor(graphic->GetColor().WithAlpha(maxAlpha));
    Tween::FadeTo(graphic, minAlpha, duration).Delay(delay).Loop(loop, loopType).Ease(ease);
}
