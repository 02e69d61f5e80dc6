/*
 * Builds a skeleton asset from a texture, a description and an atlas. LoadSkeleton waits for these
 * one after another and throws if they don't yield a skeleton. ExecuteCoroutine turns an exception
 * into an error text, and otherwise registers the asset in DataHub under the path it was given.
 */
#include "ui/loading/SkeletonDataUrlLoader.h"

#include "config/AssetGroups.h"
#include "content/DataHub.h"
#include "engine/animation/SkeletonAtlas.h"
#include "engine/animation/SkeletonBuilder.h"
#include "engine/animation/SkeletonReader.h"
#include "engine/graphics/Texture.h"
#include "engine/stage/SkeletonAsset.h"
#include "ui/creatures/SkeletonSpawner.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

#include <stdexcept>

static constexpr float worldScale = 1.0f / 320;

static Task<std::shared_ptr<const SkeletonAsset>> LoadSkeleton(std::string path) {
    // "chimeras/slime/slime-s1" gives "slime-s1". Without a slash, rfind returns npos, and npos +
    // 1 wraps to 0, so the whole path is the name. Only the texture is found by its full path, so
    // figures with the same last part share their texts.
    const std::string name = path.substr(path.rfind('/') + 1);
    const std::string text = "dynamic-config://vexo-vintrel/skeleton-datas/" + name;
    constexpr bool isCache = true;
    const auto picture = DataHub::LoadDataAsync<Texture>(
        fmt::format("addressable://{}/{}", AssetGroups::SkeletonTextures, path), isCache);
    const std::shared_ptr<Texture> texture = co_await picture;
    const auto description = DataHub::LoadDataAsync<DataHub::Text>(text, isCache);
    const std::shared_ptr<DataHub::Text> json = co_await description;
    const auto places = DataHub::LoadDataAsync<DataHub::Text>(text + ".atlas", isCache);
    const std::shared_ptr<DataHub::Text> atlas = co_await places;

    // A missing file leaves the sample empty, so it ends in the same exception below as a
    // description that can't be read.
    const auto sample = texture && json && atlas ? SkeletonReader::Read(*json) : std::nullopt;
    auto asset = std::make_shared<SkeletonAsset>();
    if (sample) asset->data = SkeletonBuilder::Build(*sample, SkeletonAtlas(*atlas), worldScale);
    if (!asset->data) throw std::runtime_error(fmt::format("Could not load spine data [{}]", name));
    asset->name = name + "_SkeletonData";
    asset->pages = {{texture, UIHelper::Assets().vexoSpawner->materialPropertySource}};
    co_return asset;
}

Routine SkeletonDataUrlLoader::ExecuteCoroutine() {
    try {
        const auto loading = LoadSkeleton(path);
        result = co_await loading;
        constexpr bool isPrimary = true;
        DataHub::Insert(path, result, isPrimary);
    } catch (const std::exception& failure) {
        error = failure.what();
        Log::Error("Can't load figure {}: {}", path, error);
    }
}
