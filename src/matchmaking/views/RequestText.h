#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

/// Parses the settings that developers type on the test screens, one "key = value" per line.
class RequestText {
public:
    /// Ignores lines without a key or a value. If a key occurs several times, its last value is used.
    explicit RequestText(std::string_view text);

    /// Returns `otherwise` if the key is missing.
    std::string Get(const std::string& key, const std::string& otherwise = "") const;

private:
    OrderedMap<std::string, std::string> values;
};
