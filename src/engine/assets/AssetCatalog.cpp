/*
 * Turns catalogue files into two indexes, one by key and one by label, which share the same entry
 * objects. Add reads and checks a whole file before Put changes either index. Locate looks up one
 * name, and WithDependencies starts from such lookups and follows the dependencies of what they
 * find.
 */
#include "engine/assets/AssetCatalog.h"

#include "engine/data/Json.h"

#include <fmt/format.h>

#include <set>
#include <stdexcept>

namespace {

std::vector<std::string> Texts(const Json& list) {
    std::vector<std::string> texts;
    for (const Json& item : list.Items()) texts.push_back(item.Text());
    return texts;
}

/// Checksums become file names, so nothing else may be accepted as one.
bool IsChecksum(const std::string& text) {
    return text.size() == 64 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

// Requires a key of every asset. A packaged one needs nothing more; any other must have an
// address, a size above 0 and a well-formed checksum, since AssetCache works with these.
AssetEntry ReadEntry(const Json& json) {
    AssetEntry entry = {.key = json["key"].Text(),
                        .labels = Texts(json["labels"]),
                        .dependencies = Texts(json["dependencies"]),
                        .packaged = json["packaged"].Text(),
                        .address = json["address"].Text(),
                        .size = json["size"].Integer(),
                        .sha256 = json["sha256"].Text()};
    if (entry.key.empty()) throw std::runtime_error("an asset lacks a key");
    if (entry.packaged.empty() && (entry.address.empty() || entry.size <= 0 || !IsChecksum(entry.sha256))) {
        throw std::runtime_error(fmt::format("asset \"{}\" lacks an address, size or checksum", entry.key));
    }
    return entry;
}

} // namespace

void AssetCatalog::Add(std::string_view json, const Move& move) {
    std::string error;
    const Json file = Json::Parse(json, &error);
    if (file.IsAbsent()) throw std::runtime_error(error);
    if (file["version"].Integer() != 1) throw std::runtime_error("unknown version");

    AssetEntries added;
    for (const Json& item : file["assets"].Items()) {
        AssetEntry entry = ReadEntry(item);
        // An asset without an address has nothing to download, so `move` isn't asked about it.
        if (move && !entry.address.empty()) entry.address = move(entry.address);
        added.push_back(std::make_shared<AssetEntry>(std::move(entry)));
    }
    for (const auto& entry : added) Put(entry); // only now, so that a faulty file changes nothing
}

void AssetCatalog::Put(std::shared_ptr<const AssetEntry> entry) {
    auto& place = entries[entry->key];
    if (place) { // an earlier catalogue has an asset with this key
        // Uses the old entry's own labels, which may differ from the new ones, and must run before
        // `place` is overwritten, because the lists are searched for the old pointer. If the
        // labels change from a and b to just b, list a loses the old entry, and list b gets the
        // new one at its end.
        for (const std::string& label : place->labels) std::erase(byLabel[label], place);
    }
    place = entry;
    for (const std::string& label : entry->labels) byLabel[label].push_back(entry);
}

// A key hides a label of the same name. An unknown name gives an empty list.
AssetEntries AssetCatalog::Locate(std::string_view keyOrLabel) const {
    if (const auto found = entries.find(keyOrLabel); found != entries.end()) return {found->second};
    const auto labelled = byLabel.find(keyOrLabel);
    return labelled == byLabel.end() ? AssetEntries() : labelled->second;
}

AssetEntries AssetCatalog::WithDependencies(const std::vector<std::string>& keysOrLabels) const {
    AssetEntries result;
    // Thanks to this set, an entry found by both its key and a label is added once, and
    // dependencies that form a circle come to an end.
    std::set<const AssetEntry*> seen;
    const auto add = [&](const std::vector<std::string>& wanted) {
        for (const std::string& keyOrLabel : wanted) {
            for (const auto& entry : Locate(keyOrLabel)) {
                if (seen.insert(entry.get()).second) result.push_back(entry);
            }
        }
    };
    add(keysOrLabels);
    // The result grows during this loop, which therefore also reaches indirect dependencies.
    for (std::size_t i = 0; i < result.size(); ++i) add(result[i]->dependencies);
    return result;
}

// Gives one checksum per key, so a file listed under two keys appears twice.
std::vector<std::string> AssetCatalog::Checksums() const {
    std::vector<std::string> checksums;
    for (const auto& [key, entry] : entries) checksums.push_back(entry->sha256);
    return checksums;
}
