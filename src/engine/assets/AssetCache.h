#pragma once

#include "engine/assets/AssetEntry.h"
#include "engine/assets/AssetFetcher.h"
#include "engine/core/Callback.h"

#include <map>
#include <optional>

/// The downloaded files on the device. They are named by their checksums. So equal files are stored only
/// once, and a new version never mixes with an old one.
class AssetCache {
public:
    AssetCache(std::string folder, AssetFetcher& fetcher);

    /// The number of bytes that still have to be downloaded.
    std::int64_t MissingBytes(const AssetEntry& entry) const;

    /// Downloads a file. Joins a download that is already running, and continues one that was interrupted.
    /// If the size or the checksum is wrong, deletes the file and fails. `received` is called with the size
    /// of each piece.
    Task<> Fetch(const AssetEntry& entry, const std::string& address, Callback<std::int64_t> received);

    /// Returns the content of a downloaded file. If it is damaged, deletes it and returns nothing.
    std::optional<std::string> Read(const AssetEntry& entry);

    /// Deletes all files except those with these checksums.
    void DeleteExcept(const std::vector<std::string>& checksums);

private:
    struct Transfer {
        Event<std::int64_t> received;
        std::optional<Task<>> task;
    };

    std::string PathOf(const AssetEntry& entry) const { return folder + "/" + entry.sha256; }
    Task<> Run(std::shared_ptr<Transfer> transfer, AssetEntry entry, std::string address);
    Task<> Receive(std::shared_ptr<Transfer> transfer, AssetEntry entry, std::string address);

    std::string folder;
    AssetFetcher& fetcher;
    std::map<std::string, std::shared_ptr<Transfer>> transfers; ///< running downloads by checksum
};
