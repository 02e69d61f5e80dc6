#pragma once

#include "engine/assets/AssetEntry.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>

/// Lists all assets by key and by label. It is filled from catalogue files:
///
///     {"version": 1, "assets": [
///         {"key": "music@x2/battle", "labels": ["music@x2"], "address": "https://...", "size": 81234,
///          "sha256": "...", "dependencies": ["music@x2/intro"]},
///         {"key": "music@x2/home", "labels": ["music@x2"], "packaged": "sounds/Home.ogg"}]}
class AssetCatalog {
public:
    /// Receives a file's address in the catalogue, and returns the one from which to download it.
    using Move = std::function<std::string(const std::string& address)>;

    /// Adds the entries of a catalogue file. An entry replaces an earlier one with the same key. If the file
    /// is invalid, throws an exception and adds nothing.
    void Add(std::string_view json, const Move& move = {});

    /// Returns the entry with this key, or else all entries with this label.
    AssetEntries Locate(std::string_view keyOrLabel) const;

    /// Returns everything that Locate finds for these keys and labels, and all
    /// dependencies, without duplicates.
    AssetEntries WithDependencies(const std::vector<std::string>& keysOrLabels) const;

    /// Returns the checksums of all files in the catalogue.
    std::vector<std::string> Checksums() const;

private:
    void Put(std::shared_ptr<const AssetEntry> entry);

    std::map<std::string, std::shared_ptr<const AssetEntry>, std::less<>> entries; ///< by key
    std::map<std::string, AssetEntries, std::less<>> byLabel;
};
