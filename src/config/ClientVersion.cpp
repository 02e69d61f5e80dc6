/*
 * Parses, compares and prints client versions.
 */
#include "config/ClientVersion.h"

#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"

#include <fmt/format.h>

#include <tuple>

ClientVersion::ClientVersion(std::string_view text) {
    const auto halves = Letters::Split(text, '-'); // such as "1.2.3.45-android"
    if (halves.size() != 2) return;
    // Set before the numbers are parsed, so "1.2.x.4-linux" keeps "linux" but has the version
    // 0.0.0.0.
    os = halves[1];

    const auto parts = Letters::Split(halves[0], '.');
    if (parts.size() != 4) return;
    // Collected here first, so that a bad part can't leave the fields half filled.
    int numbers[4];
    for (int i = 0; i < 4; ++i) {
        const auto number = NumberText::Parse<std::int32_t>(parts[i]);
        if (!number) return;
        numbers[i] = *number;
    }
    major = numbers[0];
    minor = numbers[1];
    patch = numbers[2];
    build = numbers[3];
}

bool ClientVersion::IsAtLeast(const ClientVersion& other) const {
    return std::tie(major, minor, patch, build) >=
           std::tie(other.major, other.minor, other.patch, other.build);
}

std::string ClientVersion::ToString() const {
    return fmt::format("{}.{}.{}.{}-{}", major, minor, patch, build, os);
}
