#pragma once

#include <cstdint>
#include <string>

/// "3 hours ago", in the player's language.
std::string FormatTimeAgo(std::int64_t seconds);
