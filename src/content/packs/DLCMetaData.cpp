/*
 * Turns the JSON text of a pack description into a DLCMetaData. Read checks the version and the
 * name itself, then lets JsonRecord fill the two optional parts, whose fields are listed in the
 * REFLECT blocks.
 */
#include "content/packs/DLCMetaData.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"

#include <stdexcept>

REFLECT(AddressableMeta::CatalogConfig) {
    FIELDS(catalogName, hashValue, crc);
}
REFLECT(AddressableMeta::AddressableGroup) {
    FIELDS(labelName, objectType, prefixAddress, hasVariant);
}
REFLECT(AddressableMeta) {
    FIELDS(remotePath, items, labelGroups);
}
REFLECT(DynamicFilesConfig) {
    FIELDS(format, key, crc, size);
}
REFLECT(DynamicConfigMeta) {
    FIELDS(remotePath, items);
}

std::shared_ptr<const DLCMetaData> DLCMetaData::Read(std::string_view text) {
    constexpr int versionNumber = 2;
    std::string error;
    const Json json = Json::Parse(text, &error);
    // This also rejects valid JSON that isn't an object, such as a list.
    if (!json.IsObject()) throw std::runtime_error("The description of a pack can't be read: " + error);
    if (json["version"].Integer() != versionNumber || json["name"].Text().empty()) return nullptr;

    auto meta = std::make_shared<DLCMetaData>();
    meta->name = json["name"].Text();
    meta->buildTime = json["buildTime"].Text();
    const auto read = [&](const char* part, auto& to) {
        const Json& found = json["items"][part];
        // `emplace` runs only if the part is there, so a missing part stays empty, which
        // SignalPackReady relies on.
        if (found.IsObject()) JsonRecord::Fill(to.emplace(), found);
    };
    read("addressableMeta", meta->addressableMeta);
    read("dynamicConfigMeta", meta->dynamicConfigMeta);
    return meta;
}
