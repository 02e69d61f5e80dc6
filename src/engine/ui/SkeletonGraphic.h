#pragma once

#include "engine/stage/SkeletonFigure.h"
#include "engine/ui/Graphic.h"

class PicturePlace;

/// A skeletal figure on a canvas. Its root stands at the pivot of the rectangle, and one unit of the asset is
/// one of the layout, so figures made for the world are scaled up. A material of its own takes the place of
/// the pages'. The pointer finds it where its picture is. The layout tag is <skeleton>.
///
/// A figure has many pieces, which overlap and read several textures each. While it is frozen they are drawn
/// once, into a picture that then takes their place.
class SkeletonGraphic : public Graphic, public SkeletonFigure {
protected:
    void OnFieldsSet() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMeshChanged() override;

    void Paint(Painter& painter) override;
    Color GetTint() const override;
    bool Covers(Vec2 world) const override;

private:
    void Step() { Animate(); }
    bool CanUseSnapshot() const;
    void UpdateSnapshot(Renderer& renderer);
    void TakeSnapshot(Renderer& renderer, const Affine& toScreen);
    Rect FindPixels(const Affine& toScreen) const;
    void DropSnapshot();

    /// What it looks like while it is frozen.
    struct Snapshot {
        std::shared_ptr<const PicturePlace> picture; ///< none where the pieces themselves are shown
        Rect area;                                   ///< of the figure, in its own units
        Affine toScreen;                             ///< as it was then
        bool isOld = true;

        bool Fits(const Affine& now) const;
    };
    Snapshot snapshot;
    Affine lastToScreen;
};
