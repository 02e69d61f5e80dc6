/*
 * Tells guild banners from players' own by their file extension.
 */
#include "models/BannerType.h"

#include "engine/core/Reflect.h"

REFLECT(BannerType) {
    VALUES(user, guild, none);
}

BannerType GetBannerType(std::string_view banner) {
    // Without a slash, npos + 1 wraps to 0 and the whole text is kept. "a.b/c" gives "c", so dots
    // in folders don't count.
    const std::string_view file = banner.substr(banner.find_last_of("/\\") + 1);
    const std::size_t dot = file.find_last_of('.');
    return dot != file.npos && dot + 1 < file.size() ? BannerType::guild : BannerType::user;
}
