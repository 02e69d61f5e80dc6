/*
 * Tracks content packs in two static containers: the descriptions by pack name, and the names
 * reported as ready. FetchMetaStack downloads and parses descriptions and passes them to Init, and
 * FetchRequiredMetaStack then picks those whose packs aren't ready. SignalPackReady connects a
 * pack to the asset catalogue by setting address prefixes. It does so only during that call, so
 * the description must be registered and InitAssetCatalog must have succeeded before it.
 */
#include "content/packs/DLCManager.h"

#include "app/Main.h"
#include "app/Runner.h"
#include "app/WebRequestQueue.h"
#include "app/kit/Locator.h"
#include "content/RemoteFileLoader.h"
#include "engine/assets/Assets.h"
#include "engine/assets/WebAssetFetcher.h"
#include "engine/net/WebRequest.h"

#include <map>
#include <set>

namespace DLCManager {

namespace {

std::map<std::string, MetaPtr> dlcMetaStack;
std::set<std::string> readyPacks;

// The timeout must be set first, because the move leaves `request` empty.
void SendDownload(std::shared_ptr<WebRequest> request) {
    request->stallTimeout = 15;
    WebRequestQueue::QueueRequest(std::move(request), WebRequestQueue::Lane::Downloads);
}

} // namespace

bool IsEmpty() {
    return dlcMetaStack.empty();
}

Task<std::optional<ApiError>> FetchMetaStack(Json links) {
    // Collected locally, so that a failure midway leaves dlcMetaStack untouched: if the third of
    // four downloads fails, the first two are dropped as well.
    std::vector<MetaPtr> metas;
    for (const auto& [name, link] : links.Members()) {
        Main::Log("Load dlc [{}]: {}", name, link.Text());
        const auto loading =
            RemoteFileLoader::LoadBytes(Runner::NoCache(link.Text()), RemoteFileLoader::Copy::None);
        const RemoteFileLoader::File file = co_await loading;
        if (file.error) co_return file.error;
        try {
            const MetaPtr meta = DLCMetaData::Read(*file.content);
            if (!meta) continue; // an unsupported version, or a pack without a name
            Main::Log("DLCMetaData.buildTime:{}", meta->buildTime);
            metas.push_back(meta);
        } catch (const std::exception& error) {
            co_return ApiError::Create(ApiErrorKind::RequestNotJson, error.what());
        }
    }
    Init(metas);
    co_return std::nullopt;
}

void Init(const std::vector<MetaPtr>& metas) {
    for (const MetaPtr& meta : metas) dlcMetaStack[meta->name] = meta;
}

MetaPtr GetMetaData(const std::string& packName) {
    const auto found = dlcMetaStack.find(packName);
    return found == dlcMetaStack.end() ? nullptr : found->second;
}

std::vector<MetaPtr> FetchRequiredMetaStack(const std::vector<std::string>& packNames) {
    std::vector<MetaPtr> required;
    for (const std::string& name : packNames) {
        const MetaPtr meta = GetMetaData(name);
        // Unknown names are skipped silently. A name that is listed twice is returned twice.
        if (meta && !readyPacks.contains(name)) required.push_back(meta);
    }
    return required;
}

void SignalPackReady(const std::string& packName, bool isHighQuality) {
    // Recorded before the checks below, so a pack without a description or labels also counts as
    // ready.
    readyPacks.insert(packName);
    const MetaPtr meta = GetMetaData(packName);
    Assets* assets = Locator<Assets>::Instance();
    if (!meta || !meta->addressableMeta || !assets) return;
    for (const auto& group : meta->addressableMeta->labelGroups)
        assets->SetPrefix(group.labelName, AddVariantSuffix(group.prefixAddress, group, isHighQuality));
}

std::string AddVariantSuffix(const std::string& name, const AddressableMeta::AddressableGroup& group,
                             bool isHighQuality) {
    // With `hasVariant`, "ui/cards" becomes "ui/cards@x2" or "ui/cards@x1"; without it, the name
    // is returned unchanged.
    if (!group.hasVariant) return name;
    return name + (isHighQuality ? "@x2" : "@x1");
}

bool InitAssetCatalog() {
    if (Locator<Assets>::Instance()) return true;
    const auto assets = std::make_shared<Assets>(std::make_unique<WebAssetFetcher>(&SendDownload));
    // A catalogue that fails here never reaches the Locator, so the check at the top lets the next
    // call build a new one.
    if (!assets->Initialize()) return false;
    Locator<Assets>::Set(assets);
    return true;
}

void Clear() {
    dlcMetaStack.clear();
    readyPacks.clear();
    Locator<Assets>::Set(nullptr);
}

} // namespace DLCManager
