#include "models/social/GuildRole.h"

#include "localization/LocText.h"

std::string GuildRole::GetName(std::string_view role) {
    return LocText::Get("guild.role." + std::string(role));
}
