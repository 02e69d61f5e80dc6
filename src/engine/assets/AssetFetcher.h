#pragma once

#include "engine/core/Task.h"

#include <cstdint>
#include <stdexcept>
#include <string>

/// No server answered, or the connection dropped: the device may be offline.
struct ConnectionLost : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Some bytes of a remote file, and their offset in it.
struct AssetPiece {
    std::int64_t from = 0;
    std::string bytes;
};

/// Downloads remote files. The client uses WebAssetFetcher; tests have fetchers of their own.
class AssetFetcher {
public:
    virtual ~AssetFetcher() = default;

    /// Downloads `count` bytes of a file, or fewer at its end; 0 means all. A server that can't send a part
    /// sends the whole file, so the piece may start at 0.
    virtual Task<AssetPiece> Fetch(std::string address, std::int64_t from, std::int64_t count) = 0;
};
