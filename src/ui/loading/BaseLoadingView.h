#pragma once

#include "engine/core/Component.h"

/// How far a battle has come, on the screen that waits for it. What it shows follows the truth calmly.
class BaseLoadingView : public Component {
public:
    // From 0 to 1.
    void SetTargetProcess(float process, bool isImmediate = false);
    float GetCurrentProcess() const { return currentProcess; }

protected:
    void OnFrame() override;

private:
    float targetProcess = 0;
    float currentProcess = 0;
};
