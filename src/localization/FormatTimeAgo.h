#pragma once

#include <cstdint>
#include <string>

/// Returns a text such as "3 hours ago", in the player's language.
std::string FormatTimeAgo(std::int64_t seconds);
