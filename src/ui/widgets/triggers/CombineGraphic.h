#pragma once

#include "engine/ui/Graphic.h"

/// Stands for several graphics that fade together, such as the picture and the text of one widget. It draws
/// nothing itself.
class CombineGraphic : public Graphic {
public:
    std::vector<Ref<Graphic>> children;

    void SetShade(const Color& value) override;

    /// Fades what all are multiplied by, from whatever each has now.
    void CrossFadeAlpha(float alpha, float duration, bool ignoreTimeScale);
    void CrossFadeColor(const Color& color, float duration, bool ignoreTimeScale, bool useAlpha,
                        bool useRGB = true);

protected:
    void Paint(Painter&) override {}
};
