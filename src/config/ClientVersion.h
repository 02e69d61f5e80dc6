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
    /// What can't be read keeps its default; the four numbers are read together or not at all.
    explicit ClientVersion(std::string_view text);

    /// Whatever the systems are.
    bool IsAtLeast(const ClientVersion& other) const;
    std::string ToString() const;
};
