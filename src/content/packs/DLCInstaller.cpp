#include "content/packs/DLCInstaller.h"

#include "app/kit/Locator.h"
#include "content/RemoteFileLoader.h"
#include "content/packs/DynamicConfigManager.h"
#include "engine/assets/Assets.h"
#include "engine/core/Type.h"
#include "localization/LocText.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr LocText::Text initializing{"locid.install.init", "Initializing data..."};
constexpr LocText::Text fetchingPack{"locid.install.pack", "Fetching... {N} ({N}/{N})"};
constexpr LocText::Text fetchingData{"locid.install.data", "Fetching dynamic data..."};
constexpr LocText::Text loadingCatalog{"locid.install.catalog", "Loading remote catalog"};
constexpr LocText::Text downloading{"locid.install.download", "Downloading resources: {N} MB ({N}%)"};

/// Packs are made for several platforms.
#ifdef __ANDROID__
constexpr const char* platform = "Android";
#else
constexpr const char* platform = "StandaloneLinux64";
#endif

/// Catalogues may name another host, but a pack's files lie beside its catalogue.
AssetCatalog::Move MoveTo(const std::string& remotePath) {
    return [remotePath](const std::string& address) {
        if (!address.starts_with("http")) return address;
        const auto file = address.rfind('/');
        return remotePath + address.substr(address.rfind('/', file - 1));
    };
}

Task<> FetchFile(std::string packName, std::string remotePath, DynamicFilesConfig file) {
    using RemoteFileLoader::Copy;
    const std::string address = remotePath + "/" + file.key + "_" + file.crc + ".bytes";
    for (const Copy copy : {Copy::Use, Copy::Renew}) { // the copy on the device may be damaged
        const auto loading = RemoteFileLoader::LoadBytes(address, copy);
        const RemoteFileLoader::File loaded = co_await loading;
        if (loaded.error) {
            Log::Warning("{} can't be had: {}", address, loaded.error->ToString());
            co_return;
        }
        if (DynamicConfigManager::AddFile(packName, file, loaded.content)) co_return;
    }
    throw std::runtime_error(address + " is damaged");
}

} // namespace

Task<> DLCInstaller::Install(std::vector<DLCManager::MetaPtr> packs) {
    retryCount = 0;
    labels.clear();
    face.ShowPack(initializing());
    const Task<> starting = Complete(&DLCInstaller::InitAssetCatalog, nullptr);
    co_await starting;
    for (std::size_t i = 0; i < packs.size(); ++i) {
        const DLCManager::MetaPtr pack = packs[i];
        face.ShowPack(fetchingPack({pack->name, int(i + 1), int(packs.size())}));
        for (const Step step : {&DLCInstaller::FetchDynamicData, &DLCInstaller::LoadAddressableCatalog,
                                &DLCInstaller::DownloadResources}) {
            const Task<> working = Complete(step, pack);
            co_await working;
        }
        DLCManager::SignalPackReady(pack->name, face.IsHighQuality());
    }
    Locator<Assets>::Instance()->DeleteUnused();
}

Task<> DLCInstaller::Complete(Step step, DLCManager::MetaPtr pack) {
    for (;;) {
        std::string trouble;
        try {
            const Task<> working = (this->*step)(pack);
            co_await working;
            co_return;
        } catch (const std::exception& error) {
            trouble = error.what();
        }
        Log::Error("Content: {}", trouble);
        if (++retryCount <= 2) {
            co_await UnscaledSeconds(1);
        } else {
            const TaskSource<> answer;
            face.OnTrouble(trouble, {this, [answer] { answer.Finish(); }});
            const Task<> answering = answer.GetTask();
            co_await answering;
        }
    }
}

Task<> DLCInstaller::InitAssetCatalog(DLCManager::MetaPtr) {
    if (!DLCManager::InitAssetCatalog()) throw std::runtime_error("The packaged catalogue is broken");
    co_return;
}

Task<> DLCInstaller::FetchDynamicData(DLCManager::MetaPtr pack) {
    if (!pack->dynamicConfigMeta) co_return;
    face.ShowStep(fetchingData(), 0);
    for (const DynamicFilesConfig& file : pack->dynamicConfigMeta->items) {
        const Task<> fetching = FetchFile(pack->name, pack->dynamicConfigMeta->remotePath, file);
        co_await fetching;
    }
}

Task<> DLCInstaller::LoadAddressableCatalog(DLCManager::MetaPtr pack) {
    if (!pack->addressableMeta) co_return;
    const AddressableMeta& meta = *pack->addressableMeta;
    const auto* catalog = meta.items.Find(platform);
    if (!catalog) co_return;
    face.ShowStep(loadingCatalog(), 0);
    Assets* assets = Locator<Assets>::Instance();
    const Task<> loading = assets->LoadCatalog(
        meta.remotePath + "/" + platform + "/" + catalog->catalogName + ".json", MoveTo(meta.remotePath));
    try {
        co_await loading;
    } catch (const std::exception& error) {
        throw std::runtime_error(std::string("Load remote catalog failed! ") + error.what());
    }

    const std::size_t before = labels.size();
    for (const auto& group : meta.labelGroups) {
        const std::string label = DLCManager::WithVariant(group.labelName, group, face.IsHighQuality());
        if (!assets->Catalog().Locate(label).empty()) labels.push_back(label);
    }
    if (labels.size() == before) throw std::runtime_error("LoadRemoteCatalogEmpty");
}

Task<> DLCInstaller::DownloadResources(DLCManager::MetaPtr) {
    Assets* assets = Locator<Assets>::Instance();
    const std::int64_t size = assets->DownloadSize(labels);
    if (size == 0) co_return;
    std::vector<std::shared_ptr<const AssetDownload>> downloads;
    for (const std::string& label : labels) downloads.push_back(assets->Download(label));
    for (;;) {
        std::int64_t total = 0, received = 0;
        for (const auto& download : downloads) {
            total += download->total;
            received += download->received;
        }
        const float progress = total > 0 ? float(received) / float(total) : 1;
        face.ShowStep(downloading({int(size / 1'000'000), int(progress * 100)}), progress);
        if (std::ranges::all_of(downloads, &AssetDownload::isDone)) break;
        co_await NextFrame();
    }
    for (const auto& download : downloads) {
        if (!download->error.empty())
            throw std::runtime_error("Download resources failed! " + download->error);
    }
}
