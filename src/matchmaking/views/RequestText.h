#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

/// What developers type on the test screens: a line "key = value" for each setting.
class RequestText {
public:
    /// Lines that lack either are passed over; of several with one key the last counts.
    explicit RequestText(std::string_view text);

    /// Or else the other value.
    std::string Get(const std::string& key, const std::string& otherwise = "") const;

private:
    OrderedMap<std::string, std::string> values;
};
