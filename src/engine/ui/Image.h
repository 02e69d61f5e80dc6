#pragma once

#include "engine/graphics/SpriteMesh.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutElement.h"

#include <memory>

struct Sprite;

/// A sprite on a canvas. Without a sprite it is a plain rectangle.
class Image : public Graphic, public ILayoutElement {
public:
    enum class Type {
        Auto, ///< sliced if the sprite has a border, otherwise simple
        Simple,
        Sliced,
        Tiled,
        Filled
    };

    const std::shared_ptr<const Sprite>& GetSprite() const { return sprite; }
    void SetSprite(const std::shared_ptr<const Sprite>& value);
    /// Shows another sprite instead of its own, until this is called with null or SetSprite changes its own.
    void SetOverrideSprite(const std::shared_ptr<const Sprite>& other);

    Type GetType() const { return type; }
    void SetType(Type value);
    /// The visible share of a filled image, from 0 to 1.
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

    /// Gives the rectangle the original size of the sprite.
    void SetNativeSize();

    /// The original size of the sprite, or 0 if it has a border and can be stretched. Negative
    /// without a sprite.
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
