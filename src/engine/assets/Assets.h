#pragma once

#include "engine/assets/AssetCache.h"
#include "engine/assets/AssetCatalog.h"
#include "engine/core/Task.h"

#include <memory>

/// The content of a loaded asset. It is shared by all who asked for it and goes with the last of them.
using AssetBytes = std::shared_ptr<const std::string>;

/// A download under way, for the screen that shows it.
struct AssetDownload {
    /// From 0 to 1.
    float Progress() const;

    std::int64_t total = 0; ///< bytes that had to come
    std::int64_t received = 0;
    bool isDone = false;
    std::exception_ptr error; ///< why it failed
};

/// The content that may change without a new client. Catalogues say what there is; what is remote is
/// downloaded once and kept; everybody else asks for an asset by its key. A task that fails ends with an
/// exception that says why. Main thread only.
class Assets {
public:
    explicit Assets(std::unique_ptr<AssetFetcher> fetcher);

    /// Reads the catalogue that comes with the client, if one does. False, after a log line, when it is
    /// broken.
    bool Initialize();

    /// Adds the catalogue at a remote address. `move` may say where its files lie instead.
    Task<> LoadCatalog(std::string address, AssetCatalog::Move move = {});

    const AssetCatalog& Catalog() const { return catalog; }

    /// Callers may ask for "music/battle" and get "music@x2/battle": what a group of keys begins with instead
    /// of its name, from now on.
    void SetPrefix(const std::string& group, std::string prefix) { prefixes[group] = std::move(prefix); }

    /// The bytes that still have to come for these keys or labels and what they depend on.
    std::int64_t DownloadSize(const std::vector<std::string>& keysOrLabels) const;

    /// Fetches what is missing for a key or label and what it depends on. After an interruption, also by a
    /// restart, the next download goes on where this one ended.
    std::shared_ptr<const AssetDownload> Download(const std::string& keyOrLabel);

    /// Gets an asset by its key, after downloading what is missing.
    Task<AssetBytes> Load(std::string key);

    /// Deletes the downloads that no catalogue lists any more. To be called when all catalogues are loaded.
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
