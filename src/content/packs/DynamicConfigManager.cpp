#include "content/packs/DynamicConfigManager.h"

#include "engine/core/Log.h"
#include "engine/data/Gzip.h"
#include "engine/data/Letters.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/FileNames.h"
#include "engine/platform/Files.h"

#include <map>
#include <stdexcept>

namespace DynamicConfigManager {

namespace {

struct Group {
    Text raw;
    Records records;
};
std::map<std::string, Group, std::less<>> groups;

/// Reads unpacked records. Each consists of the length of its name, the name in UTF-16, the length of its
/// content, and the content.
class RecordList {
public:
    explicit RecordList(std::string_view bytes)
        : unread(bytes) {}

    /// Returns false at the end, or at a record with an empty name or content.
    bool Next() {
        if (unread.size() < 4) return false;
        name = Letters::FromUtf16(Take(2 * TakeLength()));
        if (name.empty()) return false;
        content = Take(TakeLength());
        return !content.empty();
    }

    std::string name;
    std::string_view content;

private:
    std::size_t TakeLength() {
        std::size_t length = 0; // stored in four bytes, the lowest first
        int shift = 0;
        for (const char byte : Take(4)) {
            length |= std::size_t(static_cast<unsigned char>(byte)) << shift;
            shift += 8;
        }
        return length;
    }
    std::string_view Take(std::size_t count) {
        if (count > unread.size()) throw std::runtime_error("a record is truncated");
        const std::string_view taken = unread.substr(0, count);
        unread.remove_prefix(count);
        return taken;
    }

    std::string_view unread;
};

/// Removes folders and the last extension: "sheets/slime.atlas.txt" becomes "slime.atlas".
std::string BareName(std::string name) {
    name.erase(0, name.rfind('/') + 1);
    if (const auto dot = name.rfind('.'); dot != std::string::npos) name.resize(dot);
    return name;
}

/// Writes a record to a file of its own and returns the path.
std::string Extract(const std::string& group, const std::string& crc, const RecordList& record) {
    const std::string name = Letters::Lower(group + "/" + crc + "/" + record.name);
    const std::string path = FileNames::PathFor(DataFolder::File("packs"), name);
    if (Files::Read(path) != record.content) Files::Write(path, record.content);
    return path;
}

/// Whether a record is extracted. Hidden files and names that lead out of the folder aren't.
bool IsContent(const std::string& recordName) {
    return !recordName.starts_with('.') && (recordName + '/').find("/../") == std::string::npos;
}

Records ReadToMemory(std::string_view unpacked) {
    Records records;
    for (RecordList list(unpacked); list.Next();)
        records[BareName(list.name)] = std::make_shared<const std::string>(list.content);
    return records;
}

Records ExtractToDisk(std::string_view unpacked, const std::string& group, const std::string& crc) {
    Records records;
    for (RecordList list(unpacked); list.Next();) {
        if (!IsContent(list.name)) continue;
        records[list.name] = std::make_shared<const std::string>(Extract(group, crc, list));
    }
    return records;
}

} // namespace

bool AddFile(const std::string& packName, const DynamicFilesConfig& file, Text bytes) {
    const std::string key = packName + "/" + file.key;
    const bool isOnDisk = file.format == "zip";
    Records records;
    if (isOnDisk || file.format == "pak") {
        const auto unpacked = Gzip::Unpack(*bytes);
        if (!unpacked) return false;
        try {
            records = isOnDisk ? ExtractToDisk(*unpacked, key, file.crc) : ReadToMemory(*unpacked);
        } catch (const std::exception& error) {
            Log::Error("Can't read the pack file {}: {}", key, error.what());
            return false;
        }
    }
    Group& group = groups[key];
    group.raw = std::move(bytes);
    if (isOnDisk) {
        group.records = std::move(records);
    } else { // several files may form one group, in which later records replace earlier ones
        for (const auto& [name, text] : records) group.records[name] = text;
    }
    return true;
}

Text GetFileData(std::string_view path) {
    // A path consists of the pack, the file and the record. The first two name the group.
    const auto firstSlash = path.find('/');
    if (firstSlash == path.npos) return nullptr;
    const auto secondSlash = path.find('/', firstSlash + 1);
    if (secondSlash == path.npos) return nullptr;
    const auto group = groups.find(path.substr(0, secondSlash));
    if (group == groups.end()) return nullptr;
    const std::string record(path.substr(secondSlash + 1));
    const Text* found = group->second.records.Find(record);
    return found ? *found : nullptr;
}

const Records& GetAllFileInGroup(const std::string& groupKey) {
    static const Records none;
    const auto found = groups.find(groupKey);
    return found == groups.end() ? none : found->second.records;
}

Text GetRawFileData(const std::string& groupKey) {
    const auto found = groups.find(groupKey);
    return found == groups.end() ? nullptr : found->second.raw;
}

} // namespace DynamicConfigManager
