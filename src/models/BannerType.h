#pragma once

#include <string_view>

/// Whose banner a player shows. Servers use these names.
enum class BannerType { user, guild, none };

/// Guild banners are file names with an extension, players' own banners aren't.
BannerType GetBannerType(std::string_view banner);
