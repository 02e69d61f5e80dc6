#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

/// One file of the content, as a catalogue lists it. A variant of a file for another resolution is an entry
/// of its own, whose key and labels carry "@x1" or "@x2".
struct AssetEntry {
    std::string key;
    std::vector<std::string> labels;
    /// Keys of what must be there before this can be used.
    std::vector<std::string> dependencies;

    /// The path of a file that comes with the client. It needs no download and nothing of what follows.
    std::string packaged;
    std::string address;
    std::int64_t size = 0;
    std::string sha256;
};

using AssetEntries = std::vector<std::shared_ptr<const AssetEntry>>;
