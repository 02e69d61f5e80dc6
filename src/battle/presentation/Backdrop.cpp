/*
 * Moves the sprites and skeleton figures on and below the object into an early drawing queue by
 * swapping in copied materials. This happens once, in OnCreated, so children added later keep
 * their own materials.
 */
#include "battle/presentation/Backdrop.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/stage/SpriteRenderer.h"

REFLECT(Backdrop, Component) {}

/// Copies a material, or the default one of sprites if `own` is null, and has the copy drawn first.
static std::shared_ptr<const Material> CopyForBackdrop(const std::shared_ptr<const Material>& own) {
    constexpr int drawnFirst = 2000;
    const auto material = own ? own->Copy() : Material::Create("UI/Default");
    material->queue = drawnFirst;
    return material;
}

void Backdrop::OnCreated() {
    // One copy of the default material is shared by the sprites of all backdrops.
    static const auto spriteMaterial = CopyForBackdrop(nullptr);
    for (auto* sprite : GetComponentsInChildren<SpriteRenderer>(true)) sprite->material = spriteMaterial;
    for (auto* figure : GetComponentsInChildren<SkeletonRenderer>(true)) {
        if (!figure->asset) continue;
        // The materials sit in the asset, which other figures may share, so the asset is copied
        // before its pages are changed.
        const auto ownAsset = std::make_shared<SkeletonAsset>(*figure->asset);
        for (SkeletonAsset::Page& page : ownAsset->pages) page.material = CopyForBackdrop(page.material);
        figure->asset = ownAsset;
        figure->Initialize();
    }
}
