#pragma once

#include "engine/stage/SkeletonFigure.h"
#include "engine/ui/Graphic.h"

class TextureSlot;

/// A skeletal figure on a canvas. Its root is at the rectangle's pivot, and one unit of the asset is one
/// layout unit, so figures made for the world have to be scaled up. A material set here replaces those of the
/// asset's pages. The pointer hits the figure only where its mesh is. The layout tag is <skeleton>.
///
/// A figure has many pieces, which overlap and use several textures each. While the figure is frozen, they
/// are drawn only once if possible, into a snapshot that is then shown instead.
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

    /// The picture that is shown while the figure is frozen.
    struct Snapshot {
        std::shared_ptr<const TextureSlot> picture; ///< null if the pieces themselves are shown
        Rect area;                                  ///< of the figure, in its own units
        Affine toScreen;                            ///< when the snapshot was taken
        bool isOld = true;

        bool Fits(const Affine& now) const;
    };
    Snapshot snapshot;
    Affine lastToScreen;
};
