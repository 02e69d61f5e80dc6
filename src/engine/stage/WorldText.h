#pragma once

#include "engine/stage/Drawable.h"
#include "engine/stage/ShownText.h"

/// A text in the world, sorted among the sprites. What it says and how it looks is set through ShownText; its
/// lengths are units of the world.
class WorldText : public Drawable, public ShownText {
public:
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value);

    /// The room in which lines are broken and aligned; without one the text takes what it needs.
    Vec2 GetBox() const { return box; }
    void SetBox(Vec2 value);
    /// The point of that room, as a share of its size, that lies at the object's place.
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
