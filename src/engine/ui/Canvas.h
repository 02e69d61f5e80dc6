#pragma once

#include "engine/core/Math.h"
#include "engine/stage/Drawable.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class Graphic;
class MeshBuffer;

/// The sheet on which everything in its tree is drawn. What rests on it costs nothing.
///
/// A canvas inside another draws with it, unless it sorts by itself. Switched off it hides what lies on it;
/// when it is taken off its object, that goes to the canvas above. On an overlay canvas one unit of the world
/// is one pixel, with the origin at the lower left of the screen; a CanvasScaler decides how many pixels the
/// units of its layouts are.
class Canvas : public Drawable {
public:
    enum class Mode {
        /// Over everything, in pixels.
        Overlay,
        /// Fills what the main camera sees.
        /// It is sorted among the things of the world: behind them all it is a backdrop.
        /// As long as there is no camera it lies over everything.
        Camera,
        /// A thing of the world itself.
        World,
    };

    Canvas();
    ~Canvas() override;

    /// What lies in another canvas is shown as that is.
    Mode GetMode() const;
    void SetMode(Mode value);
    /// Inside another canvas: whether its own sorting layer and order count.
    bool SortsItself() const { return sortsItself; }
    void SetSortsItself(bool value);

    /// Pixels a unit of the layout.
    float GetScaleFactor() const;
    void SetScaleFactor(float factor);

    /// Whether it has a sheet of its own.
    bool IsRoot() const;
    /// The canvas on whose sheet things below the object are drawn; none outside of canvases.
    static Canvas* Of(const SceneObject* object);

    /// Its graphics from back to front.
    const std::vector<Graphic*>& GetGraphics();

    /// From the canvas's own units to the screen's pixels.
    Affine GetToScreen() const;
    /// The same from the world in which it lies.
    Affine GetWorldToScreen() const;
    /// A point of the screen in the world's coordinates in which the canvas lies.
    Vec2 ScreenToWorld(Vec2 pixel) const;

    /// Graphics came, went, changed places or what surrounds them (groups, masks).
    void MarkStructure();

    void Draw(Renderer& renderer) override;
    bool IsOverlay() const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    /// Follows the camera, and stays where it is when what it lies in moves.
    void OnLateFrame() override;
    void OnParentChanged() override;

private:
    friend class Graphic;
    struct InheritedState;

    /// The canvas on an object or the next above.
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
    /// What is drawn, from back to front. A mask comes once more behind what it holds, to close it.
    struct Step {
        const Graphic* graphic;
        bool isMaskEnd;
    };
    std::vector<Step> steps;
    std::vector<Graphic*> changedGraphics;
    std::vector<int> itemOrder;
    bool isArranged = false;
};
