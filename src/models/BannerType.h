#pragma once

#include <string_view>

/// Whose banner a player shows. Servers call them by their names.
enum class BannerType { user, guild, none };

/// Guilds' banners are files, the players' own are not.
BannerType GetBannerType(std::string_view banner);
