#pragma once

#include "engine/animation/KeyedCurve.h"
#include "engine/core/Component.h"

#include <string>

class CanvasGroup;
class Label;

/// Makes the text on its object pop up for two seconds. Battles use it to count down the last seconds in
/// which players can pick cards.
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
    /// The text's scale and opacity over its lifetime, which goes from 0 to 1.
    KeyedCurve animationCurve = {{0, 0.5f}, {0.2f, 1.1f}, {0.7f, 1}, {1, 0}};
};
