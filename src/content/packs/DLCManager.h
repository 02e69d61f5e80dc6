#pragma once

#include "content/packs/DLCMetaData.h"
#include "engine/core/Task.h"
#include "engine/data/Json.h"
#include "store/ApiError.h"

/// Knows which content packs exist and which of them are installed.
namespace DLCManager {

using MetaPtr = std::shared_ptr<const DLCMetaData>;

/// Whether no pack is known yet.
bool IsEmpty();
/// Downloads the descriptions of the packs in `links`, a map from names to addresses, and registers the
/// packs. After an error it registers none.
Task<std::optional<ApiError>> FetchMetaStack(Json links);
/// Registers packs. A pack replaces an earlier one with the same name.
void Init(const std::vector<MetaPtr>& metas);
/// Null for an unknown pack.
MetaPtr GetMetaData(const std::string& packName);
/// The packs with these names that are known but not installed yet.
std::vector<MetaPtr> FetchRequiredMetaStack(const std::vector<std::string>& packNames);

/// Marks a pack as installed, with its large or its small pictures.
void SignalPackReady(const std::string& packName, bool isHighQuality);
/// Appends "@x2" for large or "@x1" for small pictures to the name of a group in the pack, if the
/// group has both.
std::string AddVariantSuffix(const std::string& name, const AddressableMeta::AddressableGroup& group,
                             bool isHighQuality);

/// Creates the catalogue of all content, Locator<Assets>. Returns false if the packaged catalogue is invalid;
/// the next call then tries again.
bool InitAssetCatalog();

/// Resets everything, for tests.
void Clear();

} // namespace DLCManager
