#pragma once

#include <compare>
#include <string>
#include <string_view>

/// A version such as "1.2.3.45-android".
struct ClientVersion {
    int major = 0;
    int minor = 0;
    int patch = 0;
    int build = 0;
    std::string os = "unknown";

    ClientVersion() = default;
    /// Fields that can't be parsed keep their defaults. The numbers are only set if all four can be parsed.
    explicit ClientVersion(std::string_view text);

    /// Compares the four numbers, but not the operating systems.
    bool IsAtLeast(const ClientVersion& other) const;
    std::string ToString() const;
};
