#pragma once

#include "engine/data/Letters.h"

/// Helpers for names and ids.
namespace StringUtil {

/// Converts "IN AUDITING" to "In Auditing".
inline std::string ToTitleCase(std::string_view text) {
    return Letters::Title(text);
}

inline bool HasPrefix(std::string_view text, std::string_view prefix) {
    return text.starts_with(prefix);
}

} // namespace StringUtil
