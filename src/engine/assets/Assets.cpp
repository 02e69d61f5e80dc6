/*
 * Turns keys and labels into catalogue entries, asks the cache how many of their bytes are
 * missing, and downloads those files a few at a time. Download and Load meet in FetchMissing: the
 * former reports its state through a shared AssetDownload, the latter awaits it and then reads the
 * content. Load remembers contents by weak references, so a later load shares a content for as
 * long as somebody still holds it.
 */
#include "engine/assets/Assets.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/platform/DataFolder.h"

#include <algorithm>
#include <deque>
#include <numeric>
#include <stdexcept>

float AssetDownload::Progress() const {
    // With nothing to download, `total` is 0 and the result is 1, without a division by zero. 300
    // of 1200 bytes give 0.25.
    return received < total ? static_cast<float>(received) / static_cast<float>(total) : 1;
}

// `fetcher` must stay declared above `cache`, which is built from the object it owns. The
// parameter needs a name of its own, because `*fetcher` has to mean the member: the parameter is
// already empty by then.
Assets::Assets(std::unique_ptr<AssetFetcher> from)
    : fetcher(std::move(from))
    , cache(DataFolder::File("assets"), *fetcher) {}

bool Assets::Initialize() {
    try {
        if (const auto packaged = Resources::Read("content/catalog.json")) catalog.Add(*packaged);
        return true;
    } catch (...) {
        Log::Exception("Can't read the packaged asset catalogue");
        return false;
    }
}

Task<> Assets::LoadCatalog(std::string address, AssetCatalog::Move move) {
    const Task<AssetPiece> fetching = fetcher->Fetch(address, 0, 0);
    const AssetPiece file = co_await fetching;
    catalog.Add(file.bytes, move);
}

std::int64_t Assets::DownloadSize(const std::vector<std::string>& keysOrLabels) const {
    return MissingBytes(catalog.WithDependencies(keysOrLabels));
}

std::int64_t Assets::MissingBytes(const AssetEntries& entries) const {
    // The type of the start value is the type of the sum: a plain 0 would add up in int.
    return std::accumulate(
        entries.begin(), entries.end(), std::int64_t(0),
        [this](std::int64_t sum, const auto& entry) { return sum + cache.MissingBytes(*entry); });
}

std::shared_ptr<const AssetDownload> Assets::Download(const std::string& keyOrLabel) {
    const auto download = std::make_shared<AssetDownload>();
    const AssetEntries entries = catalog.WithDependencies({keyOrLabel});
    if (entries.empty()) {
        // An unknown key doesn't throw here. The caller gets a finished download whose Progress()
        // is 1, so only `error` tells it from a success.
        const std::runtime_error unknown("no catalogue lists " + keyOrLabel);
        *download = {.isDone = true, .error = std::make_exception_ptr(unknown)};
    } else {
        Run(download, entries);
    }
    return download;
}

// Takes its parameters by value, because the coroutine can outlive the call in Download that
// started it.
Task<> Assets::Run(std::shared_ptr<AssetDownload> download, AssetEntries entries) {
    download->total = MissingBytes(entries);
    const Callback<std::int64_t> received = [download](std::int64_t bytes) { download->received += bytes; };
    try {
        const Task<> fetching = FetchMissing(entries, received);
        co_await fetching;
        // Ends at exactly 1, whatever sum the callbacks have reported.
        download->received = download->total;
    } catch (...) {
        download->error = std::current_exception();
    }
    download->isDone = true;
}

Task<> Assets::FetchMissing(AssetEntries entries, Callback<std::int64_t> received) {
    constexpr std::size_t maxAtOnce = 4;
    std::deque<Task<>> running;
    // After an error, start no more downloads, but await the running ones: nobody else handles their errors.
    std::exception_ptr error;
    auto next = entries.begin();
    // Each pass looks at one more entry or awaits the oldest download. Of six missing files, four
    // start at once; the fifth waits for the first, even if the third is done sooner.
    while (true) {
        const bool hasNext = next != entries.end() && !error;
        const bool canStart = hasNext && running.size() < maxAtOnce;
        if (canStart) {
            const AssetEntry& entry = **next;
            ++next;
            if (cache.MissingBytes(entry) > 0) running.push_back(cache.Fetch(entry, entry.address, received));
            continue;
        }
        if (running.empty()) break;
        try {
            co_await running.front();
        } catch (...) {
            if (!error) error = std::current_exception();
        }
        running.pop_front();
    }
    if (error) std::rethrow_exception(error);
}

std::string Assets::Resolve(const std::string& key) const {
    const auto slash = key.find('/');
    const auto known = prefixes.find(key.substr(0, slash));
    // For "music/battle", `slash` is 5, and "/battle" is appended to the prefix. Without a slash,
    // the whole key is looked up and std::min makes the rest empty.
    return known == prefixes.end() ? key : known->second + key.substr(std::min(slash, key.size()));
}

Task<AssetBytes> Assets::Load(std::string key) {
    key = Resolve(key);
    const AssetEntries found = catalog.Locate(key);
    // The entry's own key must match, so a label isn't accepted even if it leads to a single
    // entry.
    if (found.size() != 1 || found[0]->key != key)
        throw std::runtime_error("no catalogue lists the asset " + key);
    const AssetEntry& entry = *found[0];
    if (AssetBytes shared = loaded[key].lock()) co_return shared;

    std::optional<std::string> content = Read(entry); // a damaged copy is deleted, and so downloaded below
    // Needed even if the content has been read, since dependencies may still be missing.
    const AssetEntries needed = catalog.WithDependencies({key});
    const Task<> fetching = FetchMissing(needed, {}); // without reporting the progress
    co_await fetching;
    if (!content) content = Read(entry);
    if (!content) throw std::runtime_error("the asset " + key + " is damaged or gone");

    // Drops the keys whose contents have been freed, or the map would keep growing.
    std::erase_if(loaded, [](const auto& known) { return known.second.expired(); });
    const AssetBytes bytes = std::make_shared<const std::string>(std::move(*content));
    loaded[key] = bytes;
    co_return bytes;
}

std::optional<std::string> Assets::Read(const AssetEntry& entry) {
    return entry.packaged.empty() ? cache.Read(entry) : Resources::Read(entry.packaged);
}

void Assets::DeleteUnused() {
    cache.DeleteExcept(catalog.Checksums());
}
