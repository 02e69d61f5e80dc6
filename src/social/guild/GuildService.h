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

/// What a reader of the store's copies wants.
enum class FetchMode {
    Auto,  ///< The copy while it is fresh, else the server's answer.
    Twice, ///< The copy at once, and the server's answer too unless the copy is fresh.
    Get,   ///< The copy, whatever it is.
    Fetch, ///< The server's answer.
};

/// A page of the guilds that were searched for or recommended.
struct GuildListPage {
    std::vector<GuildData> items;
    Pagination pagination;
};

/// All that screens read of guilds. The store keeps copies, which the remote configuration lets grow old;
/// many that want the same at once cause one request.
///
///     GuildService::GetMembers(guildId, {this, &GuildView::OnMembers}, FetchMode::Twice);
///
/// Each read returns the copy as it is now. After a request that failed, callers are told the copy again.
namespace GuildService {

using Guild = AllGuildData::Guild;
using Members = AllGuildMembersData::Members;
using Donations = std::shared_ptr<const PlayerCurrencyCache>;
using Vexos = std::shared_ptr<const GuildVexosData>;

/// What the signed-in player is in which guild; without an id in none.
UserGuild MyGuild();

UserGuild GetUserGuild(const std::string& address, Callback<const UserGuild&> callback, FetchMode mode);
/// None for a guild that isn't known; callers are told none when it can't be had.
Guild GetGuild(const std::string& guildId, Callback<const Guild&> callback, FetchMode mode);
Members GetMembers(const std::string& guildId, Callback<const Members&> callback, FetchMode mode);
/// Who is online is known for a minute. Whoever shows it asks here first: older members are read anew, and
/// the store tells of them. False until then.
bool CheckWhoIsOnline(const std::string& guildId);
/// What the members of the player's guild gave one another today; nothing before the first answer.
Donations GetDonations(Callback<const Donations&> callback, FetchMode mode);

/// The Vexos that members lend. While they are being read, callers are told those that are there.
void GetVexos(Callback<const Vexos&> callback, bool isForced = false);
/// Those that the guild gives to its members. The callback comes once the store has them, or can't have them.
void GetDelegatedVexos(Callback<> callback, bool isForced = false);
/// Waits until all that members lend can be shown, or for so many seconds.
void CheckEnoughVexoStats(Callback<> callback, double timeout = 20);

/// Reads the player's guild, and what belongs to it before he looks at it.
void CheckMyGuild(Callback<const UserGuild&> callback = {}, bool isForced = false);
void LoadGuild(const UserGuild& mine, bool isForced = false);
/// The same as CheckMyGuild, but reads it even if the copy is fresh.
inline void ReloadMyGuild(Callback<const UserGuild&> callback = {}) {
    CheckMyGuild(std::move(callback), true);
}

/// The season in which guilds compete. When it can't be read, the last one is given, and the player is told
/// if he waits for it.
Task<GuildSeason> GetSeason(bool isForced = false, bool isAwaited = true);

// Whether the player ranks high enough above a member of his own guild.
bool ICanKick(const GuildMember& member);
bool ICanChangeRole(const GuildMember& member);

} // namespace GuildService
