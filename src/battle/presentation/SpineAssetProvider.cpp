/*
 * Wraps a skeleton from the DataHub in a new object. An unknown path yields a placeholder instead,
 * which FighterMarks recognizes by its lack of a SkeletonRenderer.
 */
#include "battle/presentation/SpineAssetProvider.h"

#include "battle/presentation/DebugGameObject.h"
#include "content/DataHub.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonRenderer.h"

SceneObject* SpineAssetProvider::Provide(const std::string& path) const {
    const auto asset = DataHub::Get<const SkeletonAsset>(path);
    if (!asset) return DebugGameObject::Create(path);
    SceneObject* root = SceneObject::CreateDetached(path, false);
    auto* figure = SceneObject::Create("figure", root)->AddComponent<SkeletonRenderer>();
    figure->asset = asset;
    figure->Initialize();
    return root;
}
