#pragma once

#include "engine/assets/AssetCache.h"
#include "engine/assets/AssetCatalog.h"
#include "engine/core/Task.h"

#include <memory>

/// The content of a loaded asset, shared by all code that has loaded it. It is freed with the last reference.
using AssetBytes = std::shared_ptr<const std::string>;

/// A running download, for the screen that shows its progress.
struct AssetDownload {
    /// From 0 to 1.
    float Progress() const;

    std::int64_t total = 0; ///< bytes to be downloaded
    std::int64_t received = 0;
    bool isDone = false;
    std::exception_ptr error; ///< why it failed
};

/// Content that can change without a new client. Catalogues list all assets, and code loads them by their
/// keys. Remote files are downloaded once and then kept. A task that fails throws an exception with the
/// reason. Main thread only.
class Assets {
public:
    explicit Assets(std::unique_ptr<AssetFetcher> fetcher);

    /// Reads the catalogue that comes with the client, if there is one. If it is broken, logs that
    /// and returns false.
    bool Initialize();

    /// Adds the catalogue at a remote address. `move` can change the addresses of its files.
    Task<> LoadCatalog(std::string address, AssetCatalog::Move move = {});

    const AssetCatalog& Catalog() const { return catalog; }

    /// Replaces the beginning of keys in Load: after SetPrefix("music", "music@x2"), Load("music/battle")
    /// loads "music@x2/battle". The other functions take full keys.
    void SetPrefix(const std::string& group, std::string prefix) { prefixes[group] = std::move(prefix); }

    /// The number of bytes that still have to be downloaded for these keys or labels and their dependencies.
    std::int64_t DownloadSize(const std::vector<std::string>& keysOrLabels) const;

    /// Downloads what is missing for a key or label and its dependencies. If it is interrupted, even by a
    /// restart, the next download continues from there.
    std::shared_ptr<const AssetDownload> Download(const std::string& keyOrLabel);

    /// Loads an asset by its key. Downloads what is missing first.
    Task<AssetBytes> Load(std::string key);

    /// Deletes the downloads that no catalogue lists any more. Call it after all catalogues have been loaded.
    void DeleteUnused();

private:
    std::string Resolve(const std::string& key) const;
    std::int64_t MissingBytes(const AssetEntries& entries) const;
    Task<> FetchMissing(AssetEntries entries, Callback<std::int64_t> received);
    std::optional<std::string> Read(const AssetEntry& entry);
    Task<> Run(std::shared_ptr<AssetDownload> download, AssetEntries entries);

    std::unique_ptr<AssetFetcher> fetcher;
    AssetCache cache;
    AssetCatalog catalog;
    std::map<std::string, std::string> prefixes;
    std::map<std::string, std::weak_ptr<const std::string>> loaded;
};
