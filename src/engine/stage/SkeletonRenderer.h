#pragma once

#include "engine/stage/Drawable.h"
#include "engine/stage/SkeletonFigure.h"

/// A skeletal figure in the world, sorted among the sprites. The layout tag is <figure>.
class SkeletonRenderer : public Drawable, public SkeletonFigure {
public:
    const Color& GetColor() const { return color; }
    /// Figures with coats take only its alpha.
    void SetColor(const Color& value);

    /// Covers its shape with so much white, as when it is struck. 0 takes that away.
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
