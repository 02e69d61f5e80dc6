#pragma once

#include "ui/framework/BaseUIView.h"

class LoadingBar;

/// How far a battle has come, on the screen that waits for it. What it shows follows the truth calmly. It
/// outlives the change of scenes: the battle's scene has it fade out once there is something to be seen.
class BaseLoadingView : public BaseUIView {
public:
    // From 0 to 1.
    void SetTargetProcess(float process, bool isImmediate = false);
    float GetCurrentProcess() const { return currentProcess; }

    /// And ends it.
    void FadeOut();

protected:
    void OnFrame() override;

    /// Fills the bar.
    virtual void OnProcessChanged(float process);

private:
    friend Reflection;

    Ref<LoadingBar> loadingBar;
    float targetProcess = 0;
    float currentProcess = 0;
    bool isFading = false;
};
