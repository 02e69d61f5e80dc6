#pragma once

#include "engine/ui/Graphic.h"

/// Tints and fades several graphics together, such as a widget's image and text. It draws nothing itself.
class CombineGraphic : public Graphic {
public:
    std::vector<Ref<Graphic>> children;

    void SetShade(const Color& value) override;

    /// Fades the children's tints, each from its current one.
    void CrossFadeAlpha(float alpha, float duration, bool ignoreTimeScale);
    void CrossFadeColor(const Color& color, float duration, bool ignoreTimeScale, bool useAlpha,
                        bool useRGB = true);

protected:
    void Paint(Painter&) override {}
};
