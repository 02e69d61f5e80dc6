#pragma once

#include "engine/animation/AnimationState.h"
#include "engine/animation/SkeletonMesh.h"
#include "engine/core/Type.h"
#include "engine/stage/SkeletonAsset.h"

class Renderer;

/// A skeletal figure: what it shows and how it moves. SkeletonRenderer puts one into the world, and
/// SkeletonGraphic onto a canvas. Code that animates figures asks an object for this class and needn't know
/// which of the two it has.
///
/// A figure that is frozen or has stopped moving doesn't request any drawing.
class SkeletonFigure {
public:
    virtual ~SkeletonFigure() = default;

    // The initial state. Call Initialize after changing it.
    std::shared_ptr<const SkeletonAsset> asset;
    std::string skin = "default";
    std::string coat;      ///< one of the asset's coats; empty for the one with the skin's name
    std::string animation; ///< played on track 0
    bool loops = true;
    float start = 0; ///< fraction of the animation to skip, from 0 to 1; keeps neighbours out of step
    bool isFlipped = false;

    bool usesUnscaledTime = false;

    /// Shows the asset from the beginning: with its setup pose, its skin and its first animation.
    void Initialize();

    Skeleton& GetSkeleton() { return skeleton; }
    /// Plays the figure's animations and raises their events.
    AnimationState& GetState() { return state; }

    float GetTimeScale() const { return state.timeScale; }
    void SetTimeScale(float scale) { state.timeScale = scale; }
    /// A frozen figure keeps its pose.
    bool IsFrozen() const { return state.frozen; }
    void SetFrozen(bool value) { state.frozen = value; }

protected:
    /// Called when the mesh has changed.
    virtual void OnMeshChanged() = 0;

    /// Advances time by this frame. Call this in the animation step.
    void Animate();

    /// Draws the mesh, with `instead` in place of its own material if that is set.
    void DrawMesh(Renderer& renderer, const Affine& place, const Color& tint, int layer = 0,
                  const std::shared_ptr<const Material>& instead = {}) const;

    const SkeletonMesh& GetMesh() const { return mesh; }
    const SkeletonAsset::Page& GetPage(const SkeletonMesh::Range& range) const {
        return shown->pages[static_cast<std::size_t>(range.page)];
    }
    /// Returns the colour by which the mesh must be multiplied if the component's colour is `color`. For
    /// figures with coats, the result selects the coat and takes only the alpha from `color`.
    Color Dye(const Color& color) const { return HasCoats() ? coatColor.WithAlpha(color.a) : color; }
    bool HasCoats() const { return shown && (shown->slotsHaveCoats || !shown->coats.empty()); }

private:
    void ApplySettings();
    Color FindCoatColor() const;

    Skeleton skeleton;
    AnimationState state{skeleton};
    SkeletonMesh mesh;
    std::shared_ptr<const SkeletonAsset> shown; ///< the asset from which the mesh was built
    Color coatColor;
};
