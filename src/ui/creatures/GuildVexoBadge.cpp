/*
 * Shows the guild view only while the player has a guild and its pool contains the chosen id.
 * Setup refreshes at once, and the follower from the first frame repeats this when the guild Vexos
 * or the users' guilds change.
 */
#include "ui/creatures/GuildVexoBadge.h"

#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "models/LoginData.h"
#include "models/social/AllUserGuildData.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/GuildVexoView.h"
#include "ui/framework/Follow.h"

REFLECT(GuildVexoBadge, Component) {
    FIELDS(view);
}

void GuildVexoBadge::OnFirstFrame() {
    Follow<GuildVexosData, AllUserGuildData>(this, &GuildVexoBadge::Refresh);
}

void GuildVexoBadge::Setup(int id) {
    vexoId = id;
    Refresh();
}
void GuildVexoBadge::Setup(const std::string& id) {
    Setup(FormatUtil::ParseInt(id));
}

void GuildVexoBadge::Refresh() {
    const auto store = GameServerAPI::Store();
    const bool hasGuild = store->GetAllUserGuild()->Get(store->GetLoginData()->userId).HasGuild();
    const auto pool = store->GetGuildVexos();
    // Without a guild the pool isn't even searched, so entries that it still holds can't show the
    // badge.
    const GuildVexo* lent = hasGuild ? pool->Get(vexoId) : nullptr;
    view->GetObject()->SetActive(lent);
    if (lent) view->Setup(*lent);
}
