#include "engine/platform/FileNames.h"

#include "engine/data/Hash.h"

#include <fmt/format.h>

namespace FileNames {

namespace {

constexpr std::size_t maxLength = 200; // file systems allow 255 bytes, and writing adds an ending

bool IsPlain(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
           c == '_' || c == '.';
}

/// Each byte becomes itself, "+" for a slash, or "%" and its code, so different names stay different. A dot
/// at the start is always encoded, to avoid ".." and hidden files.
std::string Encode(std::string_view name) {
    if (name.empty()) return "%";
    std::string result;
    for (const char c : name) {
        if (c == '/') {
            result += '+';
        } else if (IsPlain(c) && !(c == '.' && result.empty())) {
            result += c;
        } else {
            result += fmt::format("%{:02X}", static_cast<unsigned char>(c));
        }
    }
    return result;
}

} // namespace

std::string PathFor(std::string_view folder, std::string_view externalName) {
    std::string name = Encode(externalName);
    // Only shortened names contain "=", so they can't be the same as others.
    if (name.size() > maxLength) name = name.substr(0, 100) + "=" + Hash::Hex(Hash::Sha256(externalName));
    return std::string(folder).append("/").append(name);
}

} // namespace FileNames
