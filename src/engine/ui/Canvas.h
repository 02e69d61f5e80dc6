#pragma once

#include "engine/core/Math.h"
#include "engine/stage/Drawable.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Graphic;
class MeshBuffer;

/// Draws all graphics below it in the tree. Graphics that don't change cost nothing.
///
/// A canvas inside another one is drawn as a part of it, unless it sorts itself. A disabled canvas hides its
/// graphics; if the component is removed, they move to the canvas above. On an overlay canvas one world unit
/// is one pixel, and the origin is at the lower left of the screen. A CanvasScaler sets the number of pixels
/// per layout unit.
class Canvas : public Drawable {
public:
    enum class Mode {
        /// On top of everything, in pixels.
        Overlay,
        /// Fills what the main camera sees and is sorted among the objects of the world, so it can be a
        /// backdrop behind them. While there's no camera, it is drawn on top of everything.
        Camera,
        /// An object of the world like any other.
        World,
    };

    Canvas();
    ~Canvas() override;

    /// A nested canvas has the mode of the one around it.
    Mode GetMode() const;
    void SetMode(Mode value);
    /// For a nested canvas: whether it is drawn separately, by its own sorting layer and order.
    bool SortsItself() const { return sortsItself; }
    void SetSortsItself(bool value);

    /// Pixels per layout unit.
    float GetScaleFactor() const;
    void SetScaleFactor(float factor);

    /// Whether it draws its graphics itself rather than as a part of another canvas.
    bool IsRoot() const;
    /// The root canvas that draws the graphics of this object; null outside of canvases.
    static Canvas* Of(const SceneObject* object);

    /// All its graphics, from back to front.
    const std::vector<Graphic*>& GetGraphics();

    /// Transforms the canvas's own units to pixels of the screen.
    Affine GetToScreen() const;
    /// Transforms world coordinates to pixels of the screen. For an overlay, these are the same.
    Affine GetWorldToScreen() const;
    /// The reverse of GetWorldToScreen.
    Vec2 ScreenToWorld(Vec2 pixel) const;

    /// Call if graphics were added, removed or reordered, or if the groups or masks around them have changed.
    void MarkStructure();

    void Draw(Renderer& renderer) override;
    bool IsOverlay() const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    /// Follows the camera, and keeps its place on the screen if its parent moves.
    void OnLateFrame() override;
    void OnParentChanged() override;

private:
    friend class Graphic;
    struct InheritedState;

    /// The canvas on this object, or else on the nearest parent that has one.
    static Canvas* FindNearest(const SceneObject* object);
    Canvas* GetParentCanvas() const;
    void FitToScreen();
    void Arrange();
    void Collect(const SceneObject& object, InheritedState inherited);
    Graphic* CollectGraphics(const SceneObject& object, const InheritedState& inherited);

    Mode mode = Mode::Overlay;
    bool sortsItself = false;
    bool isRemoved = false;
    float scaleFactor = 1;
    std::unique_ptr<MeshBuffer> buffer;
    std::vector<Graphic*> graphics;
    /// What is drawn, from back to front. The graphic of a mask is listed again after the mask's content, to
    /// end the masking.
    struct Step {
        const Graphic* graphic;
        bool isMaskEnd;
    };
    std::vector<Step> steps;
    std::vector<Graphic*> changedGraphics;
    std::vector<int> itemOrder;
    bool isArranged = false;
};
