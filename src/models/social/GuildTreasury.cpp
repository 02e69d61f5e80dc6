/*
 * Reads a guild's balances from the list under "treasuries".
 */
#include "models/social/GuildTreasury.h"

#include "engine/core/Reflect.h"

REFLECT(GuildTreasury) {
    FIELD(items).Key("treasuries");
}
