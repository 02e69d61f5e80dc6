/*
 * Registers the guild settings and takes the picture folders from one service address. The banner
 * folder copies the avatar folder, so avatarUrl has to stay declared before bannerUrl.
 */
#include "store/config/GuildConfig.h"

#include "config/Services.h"
#include "engine/core/Reflect.h"

REFLECT(GuildConfig) {
    FIELDS(createCost, createCostStr, createCurrency, borrowCost, borrowCostStr, borrowCurrency, maxLend,
           maxAssign, gpPerVexo, maxGpFromSupport, donationInCaps, donationOutCaps, donationAmounts,
           cacheUserGuildTimeout, cacheGuildTimeout, cacheVexoTimeout, cacheMemberTimeout, cacheConfigTimeout,
           cacheDonationTimeout, gainGPAfterJoinDays, avatarUrl, bannerUrl);
}

GuildConfig::GuildConfig()
    : avatarUrl(Services::Get("guildAvatarPrefix"))
    , bannerUrl(avatarUrl) {}
