#pragma once

#include "engine/core/Task.h"

#include <cstdint>
#include <stdexcept>
#include <string>

/// No server answered, or the line broke: there may be no network.
struct ConnectionLost : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Some bytes of a remote file and their place in it.
struct AssetPiece {
    std::int64_t from = 0;
    std::string bytes;
};

/// How remote files come in. The client uses WebAssetFetcher; tests bring their own.
class AssetFetcher {
public:
    virtual ~AssetFetcher() = default;

    /// Gets `count` bytes of the file at an address, or fewer at its end; 0 stands for all. A server that
    /// can't send a part sends the whole file, so the piece may begin at 0.
    virtual Task<AssetPiece> Fetch(std::string address, std::int64_t from, std::int64_t count) = 0;
};
