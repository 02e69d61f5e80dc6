#pragma once

#include "engine/core/OrderedMap.h"
#include "store/StoreAction.h"

#include <cstdint>
#include <string>
#include <vector>

struct Tournament;

// The competitive modes: tournaments, towers, the coliseum and the season. MatchActions starts their battles.
namespace StoreActions {

ActionPtr Tour_GetList();
/// Loads the tournaments in which the player takes part.
ActionPtr Tour_GetListByPlayer();
/// Loads a tournament with its players.
ActionPtr Tour_GetDetail(int id);
/// Both durations are in seconds.
ActionPtr Tour_Create(const Tournament& tournament, std::int64_t registrationDuration,
                      std::int64_t battleDuration);
ActionPtr Tour_Register(int id, const std::string& password);
ActionPtr Tour_Cancel(int id);
/// If `ban` is set, the player can't register again.
ActionPtr Tour_KickMember(int id, const std::string& address, bool ban);
ActionPtr GetMiniTournament();
/// Loads a tournament from the bracket service. Without an id or a key, uses the configured ones.
ActionPtr Bracket_GetTournament(const std::string& tournamentId = "", const std::string& authorization = "");

/// Loads the towers for ordinary accounts if `isWeb2` is set, or else those for accounts
/// with blockchain tokens.
ActionPtr GetTowers(bool isWeb2);
/// Loads the floors of a tower.
ActionPtr GetTowerDetail(const std::string& towerID);
ActionPtr GetUserTowers(const std::vector<std::string>& towerIDs);

// The player's session in the coliseum
ActionPtr ColiseumCheck();
ActionPtr ColiseumCreateSession(int teamID, const std::string& mode);
/// Sends the option that the player has chosen for each type of part.
ActionPtr ColiseumSolveCursed(const OrderedMap<std::string, std::string>& selectedParts);
/// Sends the position of each creature, by its id.
ActionPtr ColiseumUpdateTeamPosition(const OrderedMap<int, int>& positions);
/// Loads the extra rewards for the player's collectible creatures.
ActionPtr ColiseumExtraRewardCheck();

ActionPtr GetSeason();
ActionPtr GetTiersConfig();
ActionPtr GetUserHighestTier();
ActionPtr GetLeaderboardV2(int offset, int limit);
ActionPtr GetUserTiers(const std::vector<std::string>& clientIds);

} // namespace StoreActions
