#pragma once

#include "content/creatures/LentVexosLoader.h"
#include "models/social/GuildVexosData.h"

/// Loads the Vexos that members lend to the player's guild.
class GuildVexosLoader : public LentVexosLoader<GuildVexosLoader, GuildVexosData, &GuildVexo::fighterID> {
protected:
    std::string GetSliceName() const override;
    ActionPtr FluxAction(int offset, int limit) override;
    bool MustRestart() override;
};
