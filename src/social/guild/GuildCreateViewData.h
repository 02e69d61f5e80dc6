#pragma once

#include "models/social/AllGuildData.h"

#include <string>

/// The data for ViewNames::GuildCreate: the guild to edit, or null to found a new one.
struct GuildCreateViewData {
    AllGuildData::Guild guild = nullptr;
    std::string redeemCode = {};
};
