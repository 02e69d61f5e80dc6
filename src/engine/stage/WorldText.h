#pragma once

#include "engine/stage/Drawable.h"
#include "engine/stage/ShownText.h"

/// A text in the world, sorted among the sprites. Its content and style are set through ShownText; lengths
/// are in world units.
class WorldText : public Drawable, public ShownText {
public:
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value);

    /// The size of the area in which lines are broken and aligned. Without one, the text takes the space
    /// that it needs.
    Vec2 GetBox() const { return box; }
    void SetBox(Vec2 value);
    /// The point of that area that is at the object's position, as a fraction of the area's size.
    Vec2 GetPivot() const { return pivot; }
    void SetPivot(Vec2 value);

    void Draw(Renderer& renderer) override;

protected:
    void OnLookChanged() override;
    void Repaint() override;

private:
    Color color;
    Vec2 box;
    Vec2 pivot = {0.5f, 0.5f};
};
