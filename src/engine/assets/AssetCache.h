#pragma once

#include "engine/assets/AssetEntry.h"
#include "engine/assets/AssetFetcher.h"
#include "engine/core/Callback.h"

#include <map>
#include <optional>

/// The downloaded files on the device, each named by its checksum: equal files are there once, and a new
/// version never mixes with an old one.
class AssetCache {
public:
    AssetCache(std::string folder, AssetFetcher& fetcher);

    /// The bytes that still have to come.
    std::int64_t MissingBytes(const AssetEntry& entry) const;

    /// Downloads a file, or joins a download of it that is running, and goes on where an earlier one was cut
    /// off. The file counts as there once its checksum is right. `received` is told of each piece's size.
    Task<> Fetch(const AssetEntry& entry, const std::string& address, Callback<std::int64_t> received);

    /// The content of a file that is there. One that has been damaged is deleted and none.
    std::optional<std::string> Read(const AssetEntry& entry);

    /// Deletes all files but those with the given checksums.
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
    std::map<std::string, std::shared_ptr<Transfer>> transfers; ///< running ones by checksum
};
