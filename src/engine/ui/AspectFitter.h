#pragma once

#include "engine/core/Component.h"

/// Keeps the sides of its rectangle in one proportion, as for a backdrop that fills every screen.
class AspectFitter : public Component {
public:
    enum class Mode {
        None,
        WidthControlsHeight,
        HeightControlsWidth,
        FitInParent,   ///< as large as fits into the parent
        EnvelopeParent ///< as small as covers the parent
    };

    Mode GetMode() const { return mode; }
    void SetMode(Mode value);
    /// The width divided by the height.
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
