#pragma once

#include "models/social/GuildDelegatedVexosData.h"
#include "store/slices/SliceReducer.h"

/// The creatures that the player's guild assigns to its members. The first page replaces the list.
class GuildDelegatedVexosReducer final
    : public SliceReducer<GuildDelegatedVexosReducer, GuildDelegatedVexosData> {
public:
    static constexpr const char* key = "-guildDelegatedVexos.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
    Value NextAfterError(const Value& old, StoreAction& action) override;
};
