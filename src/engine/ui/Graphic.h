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

/// Receives what a graphic paints: one mesh per texture or material.
class Painter {
public:
    /// Returns an empty mesh to be filled, in coordinates relative to the pivot of the graphic's rectangle.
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

/// Base of everything visible on a canvas. Subclasses implement Paint, which is only called
/// again after MarkChanged.
class Graphic : public Component {
public:
    const Color& GetColor() const { return color; }
    virtual void SetColor(const Color& value);
    /// An additional tint, with which widgets show their state. Copies of the object don't have it.
    const Color& GetShade() const { return shade; }
    virtual void SetShade(const Color& value);
    const std::shared_ptr<const Material>& GetMaterial() const { return material; }
    void SetMaterial(std::shared_ptr<const Material> value);

    /// Whether the pointer can hit it. Events that its object doesn't handle go to the object's parents.
    bool isPointerTarget = true;
    /// Whether masks around it apply to it.
    bool isMaskable = true;

    /// The root canvas that draws it; null outside of canvases.
    Canvas* GetCanvas() const { return canvas; }

    /// Whether the graphic covers this point of the world and no mask hides it there.
    bool IsHit(Vec2 world) const;

    /// The combined alpha of the groups around it.
    float GetGroupAlpha() const { return groupAlpha; }

    /// Call if its appearance has changed: it will be painted again.
    void MarkChanged();

protected:
    /// Fills the painter's meshes. Their colours are multiplied by GetTint.
    virtual void Paint(Painter& painter) = 0;
    /// The colour by which the painted meshes are multiplied. If only this changes, Paint isn't called again.
    virtual Color GetTint() const { return color * shade; }
    /// Whether the graphic covers this point of the world. By default its whole rectangle does.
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
    /// Writes changes to the canvas's mesh buffer. Returns true if there are new items, which the canvas then
    /// has to order.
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

    // Set by the canvas, from the groups and masks around the graphic.
    float groupAlpha = 1;
    std::optional<Rect> clip;
    std::uint8_t maskLevel = 0;
    MaskStep maskStep = MaskStep::None;
};
