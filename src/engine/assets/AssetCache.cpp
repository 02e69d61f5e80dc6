/*
 * Downloads assets piece by piece into a folder and checks their size and SHA-256 before handing
 * out their content. Fetch keeps one transfer per checksum in `transfers`, Run removes it when it
 * ends, and Receive fills an unfinished file that gets its final name only after the check. Read
 * checks the content again each time.
 */
#include "engine/assets/AssetCache.h"

#include "engine/data/Hash.h"
#include "engine/platform/Files.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

constexpr std::int64_t maxPieceSize = 1 << 20;
constexpr std::string_view unfinishedEnding = ".part";

std::int64_t SizeOf(const std::string& path) {
    std::error_code error;
    const auto size = fs::file_size(path, error);
    return error ? 0 : static_cast<std::int64_t>(size);
}

void Append(const std::string& path, const AssetPiece& piece) {
    std::ofstream file(path, std::ios::binary | (piece.from == 0 ? std::ios::trunc : std::ios::app));
    // Flushes so that a failed write shows in the stream's state before it is tested.
    file << piece.bytes << std::flush;
    if (!file) throw std::runtime_error("can't write the download to " + path);
}

bool IsIntact(const std::optional<std::string>& content, const AssetEntry& entry) {
    return content && std::ssize(*content) == entry.size && Hash::Hex(Hash::Sha256(*content)) == entry.sha256;
}

} // namespace

AssetCache::AssetCache(std::string folder, AssetFetcher& fetcher)
    : folder(std::move(folder))
    , fetcher(fetcher) {}

// Compares sizes only, without hashing. With 2000 of 5000 bytes in the unfinished file it gives
// 3000. If that file is complete but not yet checked and renamed, it gives 1, so that 0 still
// means there is nothing to fetch.
std::int64_t AssetCache::MissingBytes(const AssetEntry& entry) const {
    if (!entry.packaged.empty() || SizeOf(PathOf(entry)) == entry.size) return 0;
    return std::max<std::int64_t>(entry.size - SizeOf(PathOf(entry).append(unfinishedEnding)), 1);
}

Task<> AssetCache::Fetch(const AssetEntry& entry, const std::string& address,
                         Callback<std::int64_t> received) {
    if (const auto running = transfers.find(entry.sha256); running != transfers.end()) {
        running->second->received.Add(std::move(received));
        return *running->second->task;
    }
    const auto transfer = std::make_shared<Transfer>();
    // Must come before Run: if Run ends without waiting, it erases this entry, and adding it
    // afterwards would leave a finished transfer in the map.
    transfers[entry.sha256] = transfer;
    transfer->received.Add(std::move(received));
    transfer->task = Run(transfer, entry, address);
    return *transfer->task;
}

// Takes copies, because the coroutine can outlive the arguments of Fetch.
Task<> AssetCache::Run(std::shared_ptr<Transfer> transfer, AssetEntry entry, std::string address) {
    std::exception_ptr error;
    try {
        const Task<> receiving = Receive(transfer, entry, address);
        co_await receiving;
    } catch (...) {
        error = std::current_exception();
    }
    // Reached after success and failure alike, so that a later Fetch starts afresh instead of
    // joining a finished task.
    transfers.erase(entry.sha256);
    if (error) std::rethrow_exception(error);
}

Task<> AssetCache::Receive(std::shared_ptr<Transfer> transfer, AssetEntry entry, std::string address) {
    fs::create_directories(folder);
    const std::string unfinished = PathOf(entry).append(unfinishedEnding);
    // Resumes behind the bytes already on disk. From 0, a file of 2,500,000 bytes is requested as
    // 1,048,576, 1,048,576 and 402,848.
    std::int64_t received = SizeOf(unfinished);
    while (received < entry.size) {
        const Task<AssetPiece> fetching =
            fetcher.Fetch(address, received, std::min(maxPieceSize, entry.size - received));
        const AssetPiece piece = co_await fetching;
        Append(unfinished, piece); // replaces the file if the piece starts at 0
        transfer->received(std::ssize(piece.bytes));
        // Stop if the server has nothing left, or has sent the whole file instead of the requested part.
        if (piece.bytes.empty() || piece.from != received) break;
        received += std::ssize(piece.bytes);
    }
    if (!IsIntact(Files::Read(unfinished), entry)) {
        // Otherwise the next attempt would resume from the bad bytes.
        Files::Delete(unfinished);
        throw std::runtime_error(address + " doesn't match the size or checksum in the catalogue");
    }
    fs::rename(unfinished, PathOf(entry));
}

std::optional<std::string> AssetCache::Read(const AssetEntry& entry) {
    std::optional<std::string> content = Files::Read(PathOf(entry));
    if (IsIntact(content, entry)) return content;
    Files::Delete(PathOf(entry));
    return {};
}

void AssetCache::DeleteExcept(const std::vector<std::string>& checksums) {
    for (const std::string& name : Files::List(folder)) {
        // Cutting at the dot also keeps the unfinished download of a wanted checksum.
        const std::string checksum = name.substr(0, name.find('.'));
        if (std::ranges::find(checksums, checksum) == checksums.end()) Files::Delete(folder + "/" + name);
    }
}
