#pragma once

#include "models/social/AllGuildData.h"

#include <string>

/// What the form for guilds is opened with: the guild that is edited, or none to found one.
struct GuildCreateViewData {
    AllGuildData::Guild guild = nullptr;
    std::string redeemCode = {};
};
