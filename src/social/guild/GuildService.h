#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "models/Pagination.h"
#include "models/economy/PlayerCurrencyCache.h"
#include "models/social/AllGuildData.h"
#include "models/social/AllGuildMembersData.h"
#include "models/social/AllUserGuildData.h"
#include "models/social/GuildSeason.h"
#include "models/social/GuildVexosData.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

/// Whether a read uses the copy in the store, the server, or both.
enum class FetchMode {
    Auto,  ///< the copy if it is fresh, or else the server's response
    Twice, ///< the copy at once and, unless it is fresh, also the server's response
    Get,   ///< the copy, even if it is old or empty
    Fetch, ///< the server's response
};

/// A page of search results or recommendations.
struct GuildListPage {
    std::vector<GuildData> items;
    Pagination pagination;
};

/// Reads everything about guilds. The store keeps copies, which are fresh for as long as the remote
/// configuration says. Simultaneous calls share one request.
///
///     GuildService::GetMembers(guildId, {this, &GuildView::OnMembers}, FetchMode::Twice);
///
/// Reads return the current copy. If a request fails, callbacks get the old copy.
namespace GuildService {

using Guild = AllGuildData::Guild;
using Members = AllGuildMembersData::Members;
using Donations = std::shared_ptr<const PlayerCurrencyCache>;
using Vexos = std::shared_ptr<const GuildVexosData>;

/// The player's guild and role. Without a guild, guildID is empty.
UserGuild MyGuild();

UserGuild GetUserGuild(const std::string& address, Callback<const UserGuild&> callback, FetchMode mode);
/// Returns null if the guild isn't in the store. The callback gets null if it can't be loaded.
Guild GetGuild(const std::string& guildId, Callback<const Guild&> callback, FetchMode mode);
Members GetMembers(const std::string& guildId, Callback<const Members&> callback, FetchMode mode);
/// Whether the members' online states are known. They are valid for a minute. Older ones are requested again,
/// at most once a minute, and arrive in the store. Lists that were never loaded aren't requested.
bool CheckWhoIsOnline(const std::string& guildId);
/// Today's donations among the members of the player's guild; empty until they have loaded.
Donations GetDonations(Callback<const Donations&> callback, FetchMode mode);

/// The Vexos that members lend. While they are loading, callers get those loaded so far.
void GetVexos(Callback<const Vexos&> callback, bool isForced = false);
/// Loads the Vexos that the guild assigns to its members, and calls back once that is done or has failed.
void GetDelegatedVexos(Callback<> callback, bool isForced = false);
/// Calls back once all Vexos that members lend have their genes, or after `timeout` seconds.
void CheckEnoughVexoStats(Callback<> callback, double timeout = 20);

/// Finds out which guild the player is in, and loads its members and Vexos in advance for its pages.
void CheckMyGuild(Callback<const UserGuild&> callback = {}, bool isForced = false);
void LoadGuild(const UserGuild& mine, bool isForced = false);
/// The same as CheckMyGuild, but ignores copies.
inline void ReloadMyGuild(Callback<const UserGuild&> callback = {}) {
    CheckMyGuild(std::move(callback), true);
}

/// Returns the guilds' current season. If it can't be loaded, returns the last known one and, if `isAwaited`
/// is true, shows an error.
Task<GuildSeason> GetSeason(bool isForced = false, bool isAwaited = true);

// Whether the player has this right over `member`, who must be in the same guild and have a lower role.
bool ICanKick(const GuildMember& member);
bool ICanChangeRole(const GuildMember& member);

} // namespace GuildService
