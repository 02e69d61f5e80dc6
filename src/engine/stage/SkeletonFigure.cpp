/*
 * Turns an asset and its settings into a posed mesh and draws it. Initialize binds the skeleton to
 * the asset, applies the settings and builds the mesh. After that, Animate advances the state and
 * rebuilds the mesh, and DrawMesh issues one draw call per mesh range. The state acts on the
 * shared skeleton, from which the mesh is built, so posing has to come before building.
 */
#include "engine/stage/SkeletonFigure.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Renderer.h"

REFLECT(SkeletonFigure) {
    FIELDS(asset, skin, coat, animation, loops, start, isFlipped, usesUnscaledTime);
    PROPERTY(timeScale, GetTimeScale, SetTimeScale);
    PROPERTY(isFrozen, IsFrozen, SetFrozen);
}

void SkeletonFigure::Initialize() {
    // GetPage indexes the pages without a check, so an asset with fewer pages than its data lists
    // is treated like no asset at all.
    const bool isWhole = asset && asset->data && asset->pages.size() >= asset->data->pages.size();
    if (asset && !isWhole) Log::Error("Skeleton {} lacks data or pictures", asset->name);
    shown = isWhole ? asset : nullptr;
    state.StopAll();
    skeleton.SetData(shown ? shown->data : nullptr);
    if (shown) ApplySettings();
    // The figure must have the right pose even before the next animation step.
    state.ApplyPose();
    // The result is ignored here, unlike in Animate: after a restart, even an empty mesh has to
    // replace the old picture.
    mesh.Build(skeleton);
    OnMeshChanged();
}

void SkeletonFigure::ApplySettings() {
    const bool hasSkin = skeleton.SetSkin(skin);
    if (!hasSkin) Log::Warning("{} has no skin {}", asset->name, skin);
    skeleton.SetFlipped(isFlipped);
    if (TrackEntry* entry = state.Play(0, animation, loops)) {
        // With a start of 0.25 and a duration of 2, the entry begins at 0.5.
        entry->time = start * entry->animation->duration;
    } else if (!animation.empty()) {
        Log::Warning("{} has no animation {}", asset->name, animation);
    }
    coatColor = asset->slotsHaveCoats ? Color() : FindCoatColor();
}

/// The colour that tells the shader the coat's row in the palette.
Color SkeletonFigure::FindCoatColor() const {
    const auto& coats = asset->coats;
    const auto found = std::find(coats.begin(), coats.end(), coat.empty() ? skin : coat);
    // A coat that isn't in the list falls back to row 0. The third coat has row 2, so its red is
    // 2/255.
    const auto row = found == coats.end() ? 0 : found - coats.begin();
    return {static_cast<float>(row) / 255, 0, 1, 1};
}

void SkeletonFigure::Animate() {
    state.Update(usesUnscaledTime ? Clock::UnscaledDelta() : Clock::Delta());
    const bool hasChanged = mesh.Build(skeleton);
    if (hasChanged) OnMeshChanged();
}

void SkeletonFigure::DrawMesh(Renderer& renderer, const Affine& place, const Color& tint, int layer,
                              const std::shared_ptr<const Material>& instead) const {
    for (const SkeletonMesh::Range& range : mesh.GetRanges()) {
        const SkeletonAsset::Page& page = GetPage(range);
        renderer.Draw({mesh.GetMesh(), range.firstIndex, range.indexCount},
                      {.texture = page.texture,
                       .material = instead ? instead : page.material,
                       .blend = static_cast<BlendMode>(range.blend),
                       .layer = static_cast<std::uint8_t>(layer)},
                      place, tint);
    }
}
