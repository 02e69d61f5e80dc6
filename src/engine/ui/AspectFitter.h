#pragma once

#include "engine/core/Component.h"

/// Keeps its rectangle at a fixed aspect ratio, for instance for a backdrop that fills every screen.
class AspectFitter : public Component {
public:
    enum class Mode {
        None,
        WidthControlsHeight,
        HeightControlsWidth,
        FitInParent,   ///< as large as fits into the parent
        EnvelopeParent ///< as small as possible while covering the parent
    };

    Mode GetMode() const { return mode; }
    void SetMode(Mode value);
    /// Width divided by height.
    float GetRatio() const { return ratio; }
    void SetRatio(float value);

protected:
    void OnEnabled() override { Fit(); }
    void OnResized() override { Fit(); }
    void OnParentChanged() override { Fit(); }

private:
    friend Reflection;
    void Fit();

    Mode mode = Mode::FitInParent;
    float ratio = 1;
    bool isFitting = false;
};
