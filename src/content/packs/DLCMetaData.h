#pragma once

#include "engine/core/OrderedMap.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The files of a pack that change seldom and may be large: pictures, music.
struct AddressableMeta {
    struct CatalogConfig {
        std::string catalogName; ///< without ".json"
        std::string hashValue;
        std::string crc;
    };
    /// Files that others know by one name, whatever the pack calls them.
    struct AddressableGroup {
        std::string labelName;
        std::string objectType;
        std::string prefixAddress;
        bool hasVariant = false; ///< there are "@x1" and "@x2" of it
    };

    std::string remotePath;
    OrderedMap<std::string, CatalogConfig> items; ///< by platform
    std::vector<AddressableGroup> labelGroups;
};

/// A file of tables and other texts.
struct DynamicFilesConfig {
    std::string format; ///< "pak" is kept in memory, "zip" on disk
    std::string key;
    std::string crc;
    std::int64_t size = 0;
};

struct DynamicConfigMeta {
    std::string remotePath;
    std::vector<DynamicFilesConfig> items;
};

/// What a content pack consists of. The remote configuration tells where these descriptions lie.
struct DLCMetaData {
    std::string name;
    std::string buildTime;
    std::optional<AddressableMeta> addressableMeta;
    std::optional<DynamicConfigMeta> dynamicConfigMeta;

    /// None for another version, or without a name. Throws when it is no JSON at all.
    static std::shared_ptr<const DLCMetaData> Read(std::string_view text);
};
