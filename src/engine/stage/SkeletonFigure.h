#pragma once

#include "engine/animation/AnimationState.h"
#include "engine/animation/SkeletonMesh.h"
#include "engine/core/Type.h"
#include "engine/stage/SkeletonAsset.h"

class Renderer;

/// A skeletal figure: what it shows and how it moves. SkeletonRenderer puts one into the world and
/// SkeletonGraphic onto a canvas; who moves a figure asks an object for this class and needn't know which.
///
/// A figure whose time stands still, or that has come to rest, isn't drawn anew.
class SkeletonFigure {
public:
    virtual ~SkeletonFigure() = default;

    // How it begins. After changing these, call Initialize.
    std::shared_ptr<const SkeletonAsset> asset;
    std::string skin = "default";
    std::string coat;      ///< of the asset's coats; empty for the one that is called like the skin
    std::string animation; ///< plays on track 0
    bool loops = true;
    float start = 0; ///< how much of it has passed already, from 0 to 1: keeps neighbours out of step
    bool isFlipped = false;

    bool usesUnscaledTime = false;

    /// Shows the asset from the beginning: in its set-up pose, its skin and its first animation.
    void Initialize();

    Skeleton& GetSkeleton() { return skeleton; }
    /// What plays on it, and what it tells.
    AnimationState& GetState() { return state; }

    float GetTimeScale() const { return state.timeScale; }
    void SetTimeScale(float scale) { state.timeScale = scale; }
    /// Frozen it keeps its pose.
    bool IsFrozen() const { return state.frozen; }
    void SetFrozen(bool value) { state.frozen = value; }

protected:
    /// The mesh is another one.
    virtual void OnMeshChanged() = 0;

    /// Moves time on by this frame; to be called in the animation step.
    void Animate();

    /// With another material in place of its own, if one is given.
    void DrawMesh(Renderer& renderer, const Affine& place, const Color& tint, int layer = 0,
                  const std::shared_ptr<const Material>& instead = {}) const;

    const SkeletonMesh& GetMesh() const { return mesh; }
    const SkeletonAsset::Page& GetPage(const SkeletonMesh::Range& range) const {
        return shown->pages[static_cast<std::size_t>(range.page)];
    }
    /// What the mesh is to be multiplied by for a component of this colour. Of figures with coats it brings
    /// the coat, and only the colour's alpha counts.
    Color Dye(const Color& color) const { return HasCoats() ? coatColor.WithAlpha(color.a) : color; }
    bool HasCoats() const { return shown && (shown->slotsHaveCoats || !shown->coats.empty()); }

private:
    void ApplySettings();
    Color FindCoatColor() const;

    Skeleton skeleton;
    AnimationState state{skeleton};
    SkeletonMesh mesh;
    std::shared_ptr<const SkeletonAsset> shown; ///< what the mesh was made from
    Color coatColor;
};
