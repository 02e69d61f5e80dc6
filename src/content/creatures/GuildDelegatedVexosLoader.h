#pragma once

#include "content/creatures/LentVexosLoader.h"
#include "models/social/GuildDelegatedVexosData.h"

/// Loads the Vexos that the guild can assign to its members.
class GuildDelegatedVexosLoader : public LentVexosLoader<GuildDelegatedVexosLoader, GuildDelegatedVexosData,
                                                         &GuildDelegatedVexo::fighterID> {
protected:
    std::string GetSliceName() const override;
    ActionPtr FluxAction(int offset, int limit) override;
};
