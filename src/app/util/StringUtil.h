#pragma once

#include "engine/data/Letters.h"

/// Names and ids as players read them.
namespace StringUtil {

/// "In Auditing" for "IN AUDITING".
inline std::string ToTitleCase(std::string_view text) {
    return Letters::Title(text);
}

inline bool HasPrefix(std::string_view text, std::string_view prefix) {
    return text.starts_with(prefix);
}

} // namespace StringUtil
