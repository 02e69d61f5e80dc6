#pragma once

#include "app/kit/SingletonComponent.h"

class Label;

/// Writes over everything else how long frames take, for developers. It stands in the first scene.
class FPSSettings : public SingletonComponent<FPSSettings> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::ExistsInScene};

    bool displayFps = false;

protected:
    void OnFrame() override;

private:
    /// Seconds of a frame, evened out.
    float deltaTime = 0;
    Ref<Label> label;
};
