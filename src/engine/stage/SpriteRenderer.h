#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/MeshData.h"
#include "engine/stage/Drawable.h"

#include <memory>

class Material;
struct Sprite;

/// Shows a sprite in the world: at its own size, or sliced or tiled to fill another.
class SpriteRenderer : public Drawable {
public:
    enum class DrawMode { Simple, Sliced, Tiled };

    const std::shared_ptr<const Sprite>& GetSprite() const { return sprite; }
    void SetSprite(const std::shared_ptr<const Sprite>& value);
    const Color& GetColor() const { return color; }
    void SetColor(const Color& value);
    DrawMode GetDrawMode() const { return drawMode; }
    void SetDrawMode(DrawMode mode);
    /// The size to fill, in world units. Simple sprites have their own size.
    Vec2 GetSize() const;
    void SetSize(Vec2 value);
    void SetFlip(bool x, bool y);

    std::shared_ptr<const Material> material;

    void Draw(Renderer& renderer) override;

private:
    friend Reflection;

    void MarkMeshOutdated();
    void BuildMesh();

    std::shared_ptr<const Sprite> sprite;
    Color color;
    DrawMode drawMode = DrawMode::Simple;
    Vec2 size = {1, 1};
    bool flipX = false;
    bool flipY = false;

    MeshData mesh;
    bool isMeshOld = true;
};
