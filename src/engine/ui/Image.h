#pragma once

#include "engine/graphics/SpriteMesh.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

#include <memory>

struct Sprite;

/// A sprite on a canvas; without one a plain rectangle of its colour.
class Image : public Graphic, public ILayoutElement {
public:
    enum class Type {
        Auto, ///< sliced when the sprite has a border, else simple
        Simple,
        Sliced,
        Tiled,
        Filled
    };

    const std::shared_ptr<const Sprite>& GetSprite() const { return sprite; }
    void SetSprite(const std::shared_ptr<const Sprite>& value);
    /// Shows another sprite in its place until told none, or until it gets a new one of its own.
    void SetOverrideSprite(const std::shared_ptr<const Sprite>& other);

    Type GetType() const { return type; }
    void SetType(Type value);
    /// How much of a filled image shows, from 0 to 1.
    float GetFillAmount() const { return fill.amount; }
    void SetFillAmount(float amount);
    const SpriteMesh::Fill& GetFill() const { return fill; }
    void SetFill(const SpriteMesh::Fill& value);
    SpriteMesh::FillMethod GetFillMethod() const { return fill.method; }
    void SetFillMethod(SpriteMesh::FillMethod method);
    SpriteMesh::FillOrigin GetFillOrigin() const { return fill.origin; }
    void SetFillOrigin(SpriteMesh::FillOrigin origin);
    bool KeepsAspect() const { return keepsAspect; }
    void SetKeepsAspect(bool value);

    /// Makes the rectangle as large as the sprite was drawn.
    void SetNativeSize();

    /// A sprite asks for the size at which it was drawn.
    float GetPreferredSize(int axis) override;

protected:
    void Paint(Painter& painter) override;

private:
    std::shared_ptr<const Sprite> sprite;
    std::shared_ptr<const Sprite> overrideSprite;
    Type type = Type::Auto;
    SpriteMesh::Fill fill;
    bool keepsAspect = false;
};
