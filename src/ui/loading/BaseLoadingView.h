#pragma once

#include "ui/framework/BaseUIView.h"

class LoadingBar;

/// The loading screen of a battle. Its bar moves smoothly to the actual progress. The view stays while the
/// scenes change, and the battle's scene fades it out once there is something to see.
class BaseLoadingView : public BaseUIView {
public:
    // The progress is between 0 and 1.
    void SetTargetProcess(float process, bool isImmediate = false);
    float GetCurrentProcess() const { return currentProcess; }

    /// Fades the view out and then destroys it.
    void FadeOut();

protected:
    void OnFrame() override;

    /// Updates the bar.
    virtual void OnProcessChanged(float process);

private:
    friend Reflection;

    Ref<LoadingBar> loadingBar;
    float targetProcess = 0;
    float currentProcess = 0;
    bool isFading = false;
};
