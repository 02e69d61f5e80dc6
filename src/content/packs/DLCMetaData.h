#pragma once

#include "engine/core/OrderedMap.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The files of a pack that rarely change and may be large, such as pictures and music.
struct AddressableMeta {
    struct CatalogConfig {
        std::string catalogName; ///< without ".json"
        std::string hashValue;
        std::string crc;
    };
    /// Files that the client finds under `labelName`, whatever their names in the pack are.
    struct AddressableGroup {
        std::string labelName;
        std::string objectType;
        std::string prefixAddress;
        bool hasVariant = false; ///< whether there are two variants, "@x1" and "@x2"
    };

    std::string remotePath;
    OrderedMap<std::string, CatalogConfig> items; ///< by platform
    std::vector<AddressableGroup> labelGroups;
};

/// A file with tables and other texts.
struct DynamicFilesConfig {
    std::string format; ///< the records of a "pak" are kept in memory, those of a "zip" on disk
    std::string key;
    std::string crc;
    std::int64_t size = 0;
};

struct DynamicConfigMeta {
    std::string remotePath;
    std::vector<DynamicFilesConfig> items;
};

/// The description of a content pack. The remote configuration contains the addresses of all descriptions.
struct DLCMetaData {
    std::string name;
    std::string buildTime;
    std::optional<AddressableMeta> addressableMeta;
    std::optional<DynamicConfigMeta> dynamicConfigMeta;

    /// Null if the format version isn't supported or the name is missing. Throws if the text
    /// isn't valid JSON.
    static std::shared_ptr<const DLCMetaData> Read(std::string_view text);
};
