#pragma once

#include "engine/core/Component.h"

class CanvasGroup;
class Label;

/// The controls of a replay: how fast it runs, a pause, and the way out. They fade when nobody touches the
/// screen.
class BattleReplayLayer : public Component {
public:
    // For the layout's buttons
    void OnPauseButtonClicked() { SetPausing(!isPausing); }
    void OnSpeedButtonClicked();
    void OnQuitButtonClicked();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void SetPausing(bool value);
    void ApplyTimeScale() const;
    void OnQuitConfirmed(bool isSure);

    Ref<Label> speedText;
    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> playingLayer;
    Ref<SceneObject> pausingLayer;

    bool isPausing = false;
    std::size_t speedStep = 1;
    double lastTouchTime = 0; ///< in unscaled time
};
