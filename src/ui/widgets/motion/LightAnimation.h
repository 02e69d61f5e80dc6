#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

class Graphic;

/// Makes a glow pulse. By default, its colour and pace are random, so that several glows in a dialog differ.
class LightAnimation : public Component {
public:
    Ref<Graphic> graphic;
    Ref<Graphic> insideGraphic; ///< not animated
    float minAlpha = 0.5f;
    float maxAlpha = 1;
    int loop = -1; ///< -1 repeats it forever
    LoopType loopType = LoopType::Yoyo;
    Ease ease = Ease::InOutSine;
    bool randomColor = true;
    bool randomDuration = true;
    float duration = 2;
    float durationFrom = 1.8f;
    float durationTo = 3;
    bool randomDelay = true;
    float delay = 0;
    float delayFrom = 0;
    float delayTo = 1;

protected:
    void OnFirstFrame() override;
};
