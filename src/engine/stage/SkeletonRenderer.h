#pragma once

#include "engine/stage/Drawable.h"
#include "engine/stage/SkeletonFigure.h"

/// A skeletal figure in the world, sorted among the sprites. The layout tag is <figure>.
class SkeletonRenderer : public Drawable, public SkeletonFigure {
public:
    const Color& GetColor() const { return color; }
    /// For figures with coats, only the alpha is used.
    void SetColor(const Color& value);

    /// Covers the shape with this much white, from 0 to 1, as when the figure is hit.
    void SetWhiteness(float value);

    void Draw(Renderer& renderer) override;

protected:
    void OnFieldsSet() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnMeshChanged() override;

private:
    void Step() { Animate(); }

    Color color;
    float whiteness = 0;
};
