#pragma once

#include "store/StoreAction.h"

#include <string>
#include <vector>

struct SaveTeamPayload;

// The player's teams, and teams that the game lends
namespace StoreActions {

/// Loads at most 20 teams.
ActionPtr GetPlayerTeams(int limit);
ActionPtr GetTeamDetail(const std::string& teamId);
ActionPtr CreateTeam(const SaveTeamPayload& team);
ActionPtr UpdateTeam(const std::string& teamId, const SaveTeamPayload& team);
ActionPtr DeleteTeam(const std::string& teamId);

ActionPtr GetFreeTeams(const std::vector<std::string>& tags, int offset, int limit);
ActionPtr TakeFreeTeam(int teamID);

} // namespace StoreActions
