#include "battle/presentation/Backdrop.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/stage/SpriteRenderer.h"

REFLECT(Backdrop, Component) {}

static std::shared_ptr<const Material> BehindAll(const std::shared_ptr<const Material>& own) {
    const auto material = own ? own->Copy() : Material::Create("UI/Default");
    material->queue = 2000;
    return material;
}

void Backdrop::OnCreated() {
    static const auto plain = BehindAll(nullptr);
    for (auto* sprite : GetComponentsInChildren<SpriteRenderer>(true)) sprite->material = plain;
    for (auto* figure : GetComponentsInChildren<SkeletonRenderer>(true)) {
        if (!figure->asset) continue;
        const auto own = std::make_shared<SkeletonAsset>(*figure->asset);
        for (SkeletonAsset::Page& page : own->pages) page.material = BehindAll(page.material);
        figure->asset = own;
        figure->Initialize();
    }
}
