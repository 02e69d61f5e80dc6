#pragma once

#include "engine/assets/AssetEntry.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>

/// Which assets there are, by key and by label. It is filled from catalogue files:
///
///     {"version": 1, "assets": [
///         {"key": "music@x2/battle", "labels": ["music@x2"], "address": "https://...", "size": 81234,
///          "sha256": "...", "dependencies": ["music@x2/intro"]},
///         {"key": "music@x2/home", "labels": ["music@x2"], "packaged": "sounds/Home.ogg"}]}
class AssetCatalog {
public:
    /// From the address that a catalogue names to the one where the file lies.
    using Move = std::function<std::string(const std::string& address)>;

    /// Adds the entries of a catalogue file; one whose key is known replaces the older one. Throws, with
    /// nothing added, when the file isn't right.
    void Add(std::string_view json, const Move& move = {});

    /// The entry with this key, else those with this label.
    AssetEntries Locate(std::string_view keyOrLabel) const;

    /// What Locate finds for these and everything that it depends on, each once.
    AssetEntries WithDependencies(const std::vector<std::string>& keysOrLabels) const;

    /// The checksums of all files that it lists.
    std::vector<std::string> Checksums() const;

private:
    void Put(std::shared_ptr<const AssetEntry> entry);

    std::map<std::string, std::shared_ptr<const AssetEntry>, std::less<>> entries; ///< by key
    std::map<std::string, AssetEntries, std::less<>> byLabel;
};
