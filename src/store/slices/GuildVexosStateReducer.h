#pragma once

#include "models/social/GuildVexosData.h"
#include "store/slices/SliceReducer.h"

/// The creatures that the members of the player's guild lend. The first page begins the list anew.
class GuildVexosStateReducer final : public SliceReducer<GuildVexosStateReducer, GuildVexosData> {
public:
    static constexpr const char* key = "-guildVexosState.json";

    /// Something was lent or taken back, so that all pages have to be fetched again.
    static inline bool isGuildVexosDirty = true;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
