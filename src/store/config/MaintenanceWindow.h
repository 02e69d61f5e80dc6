#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// When the servers are closed, and what players are told.
struct MaintenanceWindow {
    // Unix seconds by the servers' clock, both included. Without an end it lasts until the file changes.
    std::int64_t from = 0;
    std::optional<std::int64_t> to;
    std::string message;

    bool Includes(std::int64_t second) const { return second >= from && (!to || second <= *to); }

    /// Reads the maintenance file. None when the environment's servers are open.
    static std::optional<MaintenanceWindow> Parse(std::string_view text, const std::string& profileName);
};
