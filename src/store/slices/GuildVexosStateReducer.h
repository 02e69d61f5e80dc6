#pragma once

#include "models/social/GuildVexosData.h"
#include "store/slices/SliceReducer.h"

/// The creatures that members lend to the player's guild. The first page replaces the list.
class GuildVexosStateReducer final : public SliceReducer<GuildVexosStateReducer, GuildVexosData> {
public:
    static constexpr const char* key = "-guildVexosState.json";

    /// Whether creatures were lent or returned, so that all pages have to be loaded again
    static inline bool isGuildVexosDirty = true;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
