#pragma once

#include "engine/core/Component.h"

class CanvasGroup;
class Label;

/// The controls of a replay: speed, pause and quit. They fade out while nobody touches the screen.
class BattleReplayLayer : public Component {
public:
    // Called by the layout's buttons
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
    double lastTouchTime = 0; ///< in unscaled time, as the replay's speed changes the time scale
};
