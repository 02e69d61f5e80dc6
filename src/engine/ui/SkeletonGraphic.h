#pragma once

#include "engine/stage/SkeletonFigure.h"
#include "engine/ui/Graphic.h"

/// A skeletal figure on a canvas. Its root stands at the pivot of the rectangle, and one unit of the asset is
/// one of the layout, so figures made for the world are scaled up. A material of its own takes the place of
/// the pages'. The pointer finds it where its picture is. The layout tag is <skeleton>.
class SkeletonGraphic : public Graphic, public SkeletonFigure {
protected:
    void OnFieldsSet() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMeshChanged() override { MarkChanged(); }

    void Paint(Painter& painter) override;
    Color GetTint() const override { return Dye(GetColor()); }
    bool Covers(Vec2 world) const override;

private:
    void Step() { Animate(); }
};
