#pragma once

#include "content/packs/DLCMetaData.h"
#include "engine/core/Task.h"
#include "engine/data/Json.h"
#include "store/ApiError.h"

/// Which content packs there are, and which of them are installed.
namespace DLCManager {

using MetaPtr = std::shared_ptr<const DLCMetaData>;

/// Whether no pack is known yet.
bool IsEmpty();
/// Asks what is in the packs at these addresses, by name, and makes them known. None of them is after an
/// error.
Task<std::optional<ApiError>> FetchMetaStack(Json links);
/// Makes packs known. A later one takes the place of another of its name.
void Init(const std::vector<MetaPtr>& metas);
/// None for an unknown pack.
MetaPtr GetMetaData(const std::string& packName);
/// Those of the named packs that are known and not installed.
std::vector<MetaPtr> FetchRequiredMetaStack(const std::vector<std::string>& packNames);

/// The pack is installed, with its large pictures or the small ones.
void SignalPackReady(const std::string& packName, bool isHighQuality);
/// What a pack calls a group, for players who want large pictures or small ones.
std::string AddVariantSuffix(const std::string& name, const AddressableMeta::AddressableGroup& group,
                             bool isHighQuality);

/// Publishes the catalogue of all content as Locator<Assets>. False when the packaged one is broken; the next
/// call tries again.
bool InitAssetCatalog();

/// Forgets everything, for tests.
void Clear();

} // namespace DLCManager
