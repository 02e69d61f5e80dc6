#pragma once

#include "app/kit/SingletonComponent.h"

class Label;

/// Shows the frame time on top of everything else, for developers. It is part of the first scene.
class FPSSettings : public SingletonComponent<FPSSettings> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::ExistsInScene};

    bool displayFps = false;

protected:
    void OnFrame() override;

private:
    /// How many seconds a frame takes, smoothed.
    float deltaTime = 0;
    Ref<Label> label;
};
