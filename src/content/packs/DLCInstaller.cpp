/*
 * Runs the installation as a chain of coroutine steps, each of which reports failure by throwing.
 * Install goes through the packs in order and hands each step to RunUntilSuccess, which turns
 * exceptions into retries. The steps share two members: `labels`, which the catalogue step fills
 * and the download step reads, and `retryCount`, which also decides when optional tables may be
 * skipped. The order of the steps therefore matters.
 */
#include "content/packs/DLCInstaller.h"

#include "app/kit/Locator.h"
#include "content/RemoteFileLoader.h"
#include "content/packs/DynamicConfigManager.h"
#include "engine/assets/Assets.h"
#include "engine/core/Type.h"
#include "localization/LocText.h"
#include "store/ApiError.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr LocText::Text initializing{"locid.install.init", "Initializing data..."};
constexpr LocText::Text fetchingPack{"locid.install.pack", "Fetching... {N} ({N}/{N})"};
constexpr LocText::Text fetchingData{"locid.install.data", "Fetching dynamic data..."};
constexpr LocText::Text loadingCatalog{"locid.install.catalog", "Loading remote catalog"};
constexpr LocText::Text downloading{"locid.install.download", "Downloading resources: {N} MB ({N}%)"};

/// The platform whose files are used; packs contain files for several.
#ifdef __ANDROID__
constexpr const char* platform = "Android";
#else
constexpr const char* platform = "StandaloneLinux64";
#endif

/// Catalogues may contain addresses on other hosts, but the files of a pack are always beside its catalogue.
AssetCatalog::Move RelocateTo(const std::string& remotePath) {
    // Addresses that don't start with "http" stay as they are. Of the others, only the last folder
    // and the file name are kept and put behind `remotePath`.
    return [remotePath](const std::string& address) {
        if (!address.starts_with("http")) return address;
        const auto file = address.rfind('/');
        const auto folder = address.rfind('/', file - 1);
        return remotePath + address.substr(folder); // "/StandaloneLinux64/sprites.bundle"
    };
}

std::string DescribeFailure(const char* failure, const std::exception& error) {
    return std::string(failure) + " " + error.what();
}

/// Without these files, cards have no pictures and enemies have no bodies.
bool IsRequired(const DynamicFilesConfig& file) {
    return file.key == "spritesheets-atlas" || file.key == "skeleton-datas";
}

// The result has the order of `meta.items`, so an address and its file share the same index. As
// the checksum is part of the name, a file with a new checksum has a new address.
std::vector<std::string> GetAddresses(const DynamicConfigMeta& meta) {
    std::vector<std::string> addresses;
    for (const DynamicFilesConfig& file : meta.items)
        addresses.push_back(fmt::format("{}/{}_{}.bytes", meta.remotePath, file.key, file.crc));
    return addresses;
}

// The type of the exception matters: RunUntilSuccess reports ConnectionLost as a failed request
// and everything else as an invalid file.
Task<DynamicConfigManager::Text> FetchFile(std::string address, RemoteFileLoader::Copy copy) {
    const auto loading = RemoteFileLoader::LoadBytes(address, copy);
    const RemoteFileLoader::File loaded = co_await loading;
    if (loaded.error) {
        const std::string message = address + ": " + loaded.error->ToString();
        if (loaded.error->IsUnanswered()) throw ConnectionLost(message);
        throw std::runtime_error(message);
    }
    co_return loaded.content;
}

} // namespace

Task<> DLCInstaller::Install(std::vector<DLCManager::MetaPtr> packs) {
    // Both members start afresh, so an installer can be used for another installation after one
    // has ended.
    retryCount = 0;
    labels.clear();
    face.ShowPack(initializing());
    const Step start{&DLCInstaller::InitAssetCatalog, "Initializing data failed!"};
    // The first step belongs to no pack and ignores this argument.
    const DLCManager::MetaPtr noPack;
    const Task<> starting = RunUntilSuccess(start, noPack);
    co_await starting;
    for (std::size_t i = 0; i < packs.size(); ++i) {
        const DLCManager::MetaPtr pack = packs[i];
        face.ShowPack(fetchingPack({pack->name, int(i + 1), int(packs.size())}));
        // The catalogue has to come before the download, because it provides the labels to
        // download.
        static constexpr Step steps[] = {
            {&DLCInstaller::FetchDynamicData, "Fetch dynamic data failed!"},
            {&DLCInstaller::LoadAddressableCatalog, "Load remote catalog failed!"},
            {&DLCInstaller::DownloadResources, "Download resources failed!"}};
        for (const Step& step : steps) {
            const Task<> working = RunUntilSuccess(step, pack);
            co_await working;
        }
        // Reached only after all three steps have succeeded, so a pack is announced while later
        // ones are still being installed.
        DLCManager::SignalPackReady(pack->name, face.IsHighQuality());
    }
    Locator<Assets>::Instance()->DeleteUnused();
}

// Failures leave the loop only through another attempt. The handlers just build the error, because
// C++ doesn't allow `co_await` inside a handler; the waiting follows after them.
Task<> DLCInstaller::RunUntilSuccess(Step step, DLCManager::MetaPtr pack) {
    for (;;) {
        ApiError trouble;
        try {
            const Task<> working = (this->*step.work)(pack);
            co_await working;
            // Success leaves `retryCount` as it is, so the failures of all steps in an
            // installation add up.
            co_return;
        } catch (const ConnectionLost& error) {
            // This handler must stay before the general one, which would catch ConnectionLost as
            // well.
            trouble = ApiError::Create(ApiErrorKind::RequestFailed, DescribeFailure(step.failure, error));
        } catch (const std::exception& error) {
            trouble = ApiError::Create(ApiErrorKind::FileInvalid, DescribeFailure(step.failure, error));
        }
        Log::Error("Can't install the content: {}", trouble.errorMessage);
        ++retryCount;
        // With two silent retries, the first and second failure each wait a second. The third and
        // later ones ask the player.
        if (retryCount <= silentRetries) {
            co_await UnscaledSeconds(1);
        } else {
            const TaskSource<> answer; // finishes when the player wants to try again
            face.OnTrouble(trouble, {this, [answer] { answer.Finish(); }});
            const Task<> answering = answer.GetTask();
            // The installation stays suspended here until the callback runs. If that never
            // happens, it doesn't go on.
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
    constexpr float progress = 0;
    face.ShowStep(fetchingData(), progress);
    const std::vector<DynamicFilesConfig>& files = pack->dynamicConfigMeta->items;
    const std::vector<std::string> addresses = GetAddresses(*pack->dynamicConfigMeta);
    // All files are requested at once, so that a silent server is noticed after a single timeout. They are
    // added in their order, because later files may replace records of earlier ones.
    using RemoteFileLoader::Copy;
    // Holds one task per file, at the same index as in `files` and `addresses`.
    std::vector<Task<DynamicConfigManager::Text>> fetching;
    for (const std::string& address : addresses) fetching.push_back(FetchFile(address, Copy::Use));
    // Kept until the loop ends, so that one bad file doesn't prevent the rest from being added. If
    // several fail, the last failure is the one reported.
    std::exception_ptr failure;
    for (std::size_t i = 0; i < files.size(); ++i) {
        try {
            const auto content = co_await fetching[i];
            bool isAdded = DynamicConfigManager::AddFile(pack->name, files[i], content);
            if (!isAdded) { // the cached copy may be damaged
                const auto fetchingAnew = FetchFile(addresses[i], Copy::Renew);
                const auto renewed = co_await fetchingAnew;
                isAdded = DynamicConfigManager::AddFile(pack->name, files[i], renewed);
            }
            // Thrown inside the `try`, so a file that is still damaged after the renewed download
            // is skipped or reported just like one that couldn't be loaded.
            if (!isAdded) throw std::runtime_error(addresses[i] + " is damaged");
        } catch (const std::exception& error) {
            // From the last silent retry on, the game does without the files that aren't required.
            // `retryCount` isn't reset between steps, so that players don't wait in each of them.
            const bool mayBeSkipped = !IsRequired(files[i]) && retryCount >= silentRetries;
            // If nothing has failed before, an optional file can fail the step twice, with
            // `retryCount` at 0 and 1. On the third attempt the count is 2 and the file is
            // skipped.
            if (mayBeSkipped) {
                Log::Error("Skipped content: {}", error.what());
            } else {
                failure = std::current_exception();
            }
        }
    }
    // Makes RunUntilSuccess repeat the whole step, including the files that were added.
    if (failure) std::rethrow_exception(failure);
}

Task<> DLCInstaller::LoadAddressableCatalog(DLCManager::MetaPtr pack) {
    if (!pack->addressableMeta) co_return;
    const AddressableMeta& meta = *pack->addressableMeta;
    const auto* catalog = meta.items.Find(platform);
    // A pack without a catalogue for this platform counts as done, not as failed.
    if (!catalog) co_return;
    constexpr float progress = 0;
    face.ShowStep(loadingCatalog(), progress);
    Assets* assets = Locator<Assets>::Instance();
    const std::string address = meta.remotePath + "/" + platform + "/" + catalog->catalogName + ".json";
    const Task<> loading = assets->LoadCatalog(address, RelocateTo(meta.remotePath));
    co_await loading;

    // `labels` still holds those of earlier packs, so only the growth shows whether this pack has
    // added any.
    const std::size_t labelCountBefore = labels.size();
    for (const auto& group : meta.labelGroups) {
        const std::string label = DLCManager::AddVariantSuffix(group.labelName, group, face.IsHighQuality());
        // Labels that the catalogue can't resolve for the chosen quality are left out.
        if (!assets->Catalog().Locate(label).empty()) labels.push_back(label);
    }
    // Thrown only if nothing was added, so the retry doesn't leave duplicate labels behind.
    if (labels.size() == labelCountBefore) throw std::runtime_error("LoadRemoteCatalogEmpty");
}

Task<> DLCInstaller::DownloadResources(DLCManager::MetaPtr) {
    Assets* assets = Locator<Assets>::Instance();
    const std::int64_t size = assets->DownloadSize(labels);
    // Nothing is missing on the device, so the step ends without showing any progress.
    if (size == 0) co_return;
    std::vector<std::shared_ptr<const AssetDownload>> downloads;
    // All downloads are started before the loop below waits for them, one for each label.
    for (const std::string& label : labels) downloads.push_back(assets->Download(label));
    for (;;) {
        std::int64_t total = 0, received = 0;
        for (const auto& download : downloads) {
            total += download->total;
            received += download->received;
        }
        // Without a known total, the progress counts as complete, which also avoids dividing by
        // zero. With 30 of 120 million bytes received it is 0.25, and if `size` is 120 million
        // too, the text gets 120 MB and 25%.
        const float progress = total > 0 ? float(received) / float(total) : 1;
        face.ShowStep(downloading({int(size / 1'000'000), int(progress * 100)}), progress);
        // Checked after the display is updated, so the final state is shown too.
        if (std::ranges::all_of(downloads, &AssetDownload::isDone)) break;
        co_await NextFrame();
    }
    // Errors are looked at only when all downloads have ended. The first one found goes to
    // RunUntilSuccess, which starts the step again with a newly measured size.
    for (const auto& download : downloads) {
        if (download->error) std::rethrow_exception(download->error);
    }
}
