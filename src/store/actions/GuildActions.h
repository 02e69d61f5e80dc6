#pragma once

#include "store/StoreAction.h"

#include <string>
#include <vector>

/// The settings of a guild that its owner can change
struct GuildSettings {
    std::string name;
    std::string description;
    std::string avatar;
    std::string countryCode;
    bool passwordRequired = false;
    std::string password; ///< Empty to keep the current one
};

// Guilds: search and administration, lent creatures, donations and chat. Requests without a guild's id are
// about the player's own guild.
namespace StoreActions {

ActionPtr Guild_Create(const GuildSettings& settings, const std::string& redeemCode);
ActionPtr Guild_Update(const GuildSettings& settings);
ActionPtr Guild_Delete();
ActionPtr Guild_GetRecommends(int offset, int limit);
ActionPtr Guild_Search(const std::string& name, int offset, int limit);
ActionPtr Guild_Get(const std::string& guildID);
ActionPtr Guild_Leaderboard(int offset, int limit);
ActionPtr Guild_Season();

ActionPtr Guild_GetMembers_MyGuild();
ActionPtr Guild_GetMembers(const std::string& guildID);
/// Loads the guild and role of a player.
ActionPtr Guild_CheckUserGuild(const std::string& address);
ActionPtr Guild_Join(const std::string& guildID, const std::string& password);
ActionPtr Guild_Leave();
ActionPtr Guild_KickMember(const std::string& address);
ActionPtr Guild_ChangeMemberRole(const std::string& address, const std::string& role);
/// Loads the guild points that the player has earned today.
ActionPtr Guild_TodayGP();

// Creatures that members lend to the guild, and that other members can borrow
ActionPtr Guild_GetAllVexos(int offset, int limit);
ActionPtr Guild_LendVexos(const std::vector<int>& vexoIDs);
ActionPtr Guild_StopLendVexos(const std::vector<int>& vexoIDs);
/// Borrows a creature, or extends the loan.
ActionPtr Guild_BorrowVexo(int vexoID);

// Creatures that the guild assigns to its members
ActionPtr Guild_GetDelegatedVexos(int offset, int limit);
ActionPtr Guild_Delegation_Assign(const std::string& clientID, const std::vector<int>& vexoIDs);
ActionPtr Guild_Delegation_Revoke(const std::vector<int>& vexoIDs);

/// Loads what these players have donated and received today.
ActionPtr Guild_GetAllDonations(const std::vector<std::string>& clientIds);
ActionPtr Guild_Donate(const std::string& receiver, const std::string& currency, int amount);
ActionPtr Guild_GetTreasury();
/// Sends `amount` to each receiver.
ActionPtr Guild_TreasuryTransfer(const std::vector<std::string>& receivers, const std::string& currency,
                                 int amount);

ActionPtr GuildChat_Send(const std::string& content);
/// Loads the messages after ("next") or before ("prev") the one with the number `lastIndex`.
ActionPtr GuildChat_ListMessage(const std::string& direction, int limit, int lastIndex);
ActionPtr Guild_Mute(const std::string& member);
ActionPtr Guild_Unmute(const std::string& member);

} // namespace StoreActions
