#pragma once

#include "store/StoreAction.h"

#include <string>
#include <vector>

struct SaveTeamPayload;

// The player's teams, and those that the game lends.
namespace StoreActions {

/// At most 20 of them.
ActionPtr GetPlayerTeams(int limit);
ActionPtr GetTeamDetail(const std::string& teamId);
ActionPtr CreateTeam(const SaveTeamPayload& team);
ActionPtr UpdateTeam(const std::string& teamId, const SaveTeamPayload& team);
ActionPtr DeleteTeam(const std::string& teamId);

ActionPtr GetFreeTeams(const std::vector<std::string>& tags, int offset, int limit);
ActionPtr TakeFreeTeam(int teamID);

} // namespace StoreActions
