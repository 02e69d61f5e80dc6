#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

/// One file in a catalogue. Each resolution of a file has an entry of its own, with "@x1" or "@x2" in its
/// key and labels.
struct AssetEntry {
    std::string key;
    std::vector<std::string> labels;
    /// Keys of the assets that this one needs.
    std::vector<std::string> dependencies;

    /// The path of a file that comes with the client. It isn't downloaded, so the members below are empty.
    std::string packaged;
    std::string address;
    std::int64_t size = 0;
    std::string sha256;
};

using AssetEntries = std::vector<std::shared_ptr<const AssetEntry>>;
