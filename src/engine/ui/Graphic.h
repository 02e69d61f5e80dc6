#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/graphics/DrawState.h"
#include "engine/graphics/MeshData.h"

#include <memory>
#include <optional>
#include <vector>

class Canvas;
class MeshBuffer;

/// Takes what a graphic paints: one mesh for each texture or material.
class Painter {
public:
    /// An empty mesh to be filled, in the coordinates of the graphic's rectangle (its pivot is the origin).
    MeshData& Add(std::shared_ptr<Texture> texture, std::shared_ptr<const Material> material = nullptr,
                  BlendMode blend = BlendMode::Normal);

private:
    friend class Graphic;

    struct Piece {
        MeshData mesh;
        DrawState state;
        int item = -1;
        int maskEnd = -1;
    };
    std::vector<Piece> pieces;
    std::size_t used = 0;
};

/// Something seen on a canvas. Subclasses say what they look like; it is painted again only when they call
/// MarkChanged.
class Graphic : public Component {
public:
    const Color& GetColor() const { return color; }
    virtual void SetColor(const Color& value);
    /// What all of it is multiplied by for a while: how widgets show their state. It isn't copied.
    const Color& GetShade() const { return shade; }
    virtual void SetShade(const Color& value);
    const std::shared_ptr<const Material>& GetMaterial() const { return material; }
    void SetMaterial(std::shared_ptr<const Material> value);

    /// Whether the pointer finds it. What it can't use goes on to the objects above.
    bool isPointerTarget = true;
    /// Whether masks around it hide it.
    bool isMaskable = true;

    /// The canvas on whose sheet it is drawn; none outside of canvases.
    Canvas* GetCanvas() const { return canvas; }

    /// Whether a point of the world hits it: where it covers something, and no mask hides that.
    bool IsHit(Vec2 world) const;

    /// The share of its own alpha that the groups around it leave.
    float GetGroupAlpha() const { return groupAlpha; }

    /// It looks different now.
    void MarkChanged();

protected:
    /// Fills the painter's meshes. White is tinted by GetTint.
    virtual void Paint(Painter& painter) = 0;
    /// What all of it is multiplied by, with its shade. Changing the colour alone doesn't paint anew.
    virtual Color GetTint() const { return color * shade; }
    /// The pointer finds it in its rectangle, unless its picture has another shape.
    virtual bool Covers(Vec2 world) const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnResized() override { MarkChanged(); }
    void OnParentChanged() override;

private:
    friend class Canvas;
    friend class Mask;

    void JoinCanvas();
    void LeaveCanvas();
    void QueueUpdate();
    /// Brings the canvas's sheet up to date. True when there are new items to be ordered.
    bool Update(MeshBuffer& buffer, const Affine& toCanvas);
    void AddItems(std::vector<int>& order, bool isMaskEnd) const;
    bool IsMaskedOut(Vec2 world) const;

    Color color;
    Color shade;
    std::shared_ptr<const Material> material;

    Canvas* canvas = nullptr;
    Painter painter;
    bool needsPainting = true;
    bool isQueued = false;

    // What the canvas found around it.
    float groupAlpha = 1;
    std::optional<Rect> clip;
    std::uint8_t maskLevel = 0;
    MaskStep maskStep = MaskStep::None;
};
