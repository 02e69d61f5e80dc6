#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// When the servers are closed, and what players are told.
struct MaintenanceWindow {
    // Unix seconds, both included.
    std::int64_t from = 0;
    std::int64_t to = 0;
    std::string message;

    /// Reads the maintenance file. None when the environment's servers are open.
    static std::optional<MaintenanceWindow> Parse(std::string_view text, const std::string& profileName);
};
