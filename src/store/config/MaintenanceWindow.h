#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// When the servers are closed for maintenance, and the message for players
struct MaintenanceWindow {
    // Unix time in seconds, by the servers' clock. Both are inclusive. Without `to`, the maintenance lasts
    // until the file changes.
    std::int64_t from = 0;
    std::optional<std::int64_t> to;
    std::string message;

    bool Includes(std::int64_t second) const { return second >= from && (!to || second <= *to); }

    /// Reads the maintenance file. Empty if the environment's servers are open.
    static std::optional<MaintenanceWindow> Parse(std::string_view text, const std::string& profileName);
};
