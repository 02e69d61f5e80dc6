#pragma once

#include "engine/animation/KeyedCurve.h"
#include "engine/core/Component.h"

#include <string>

class CanvasGroup;
class Label;

/// Lets the text on its object pop up for two seconds, such as the last seconds of the player's time.
class BalloonTextController : public Component {
public:
    static constexpr float MaxLifeTime = 2;

    void SetText(const std::string& text);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<Label> msg;
    Ref<CanvasGroup> canvasGroup;
    float lifeTime = 0;
    /// Its size and opacity over its life.
    KeyedCurve animationCurve = {{0, 0.5f}, {0.2f, 1.1f}, {0.7f, 1}, {1, 0}};
};
