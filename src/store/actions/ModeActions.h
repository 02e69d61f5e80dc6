#pragma once

#include "engine/core/OrderedMap.h"
#include "store/StoreAction.h"

#include <cstdint>
#include <string>
#include <vector>

struct Tournament;

// The modes in which players compete: tournaments, towers, the coliseum and the season. Their battles begin
// with MatchActions.
namespace StoreActions {

ActionPtr Tour_GetList();
/// Those in which the player takes part.
ActionPtr Tour_GetListByPlayer();
/// With its players.
ActionPtr Tour_GetDetail(int id);
/// Both durations are in seconds.
ActionPtr Tour_Create(const Tournament& tournament, std::int64_t registrationDuration,
                      std::int64_t battleDuration);
ActionPtr Tour_Register(int id, const std::string& password);
ActionPtr Tour_Cancel(int id);
/// With `ban` the player can't come back.
ActionPtr Tour_KickMember(int id, const std::string& address, bool ban);
ActionPtr GetMiniTournament();
/// Of the bracket service. Without an id or a key the configured ones are used.
ActionPtr Bracket_GetTournament(const std::string& tournamentId = "", const std::string& authorization = "");

/// Those for an ordinary account, or for one with the chain's tokens.
ActionPtr GetTowers(bool isWeb2);
/// With its floors.
ActionPtr GetTowerDetail(const std::string& towerID);
ActionPtr GetUserTowers(const std::vector<std::string>& towerIDs);

// The session in the coliseum.
ActionPtr ColiseumCheck();
ActionPtr ColiseumCreateSession(int teamID, const std::string& mode);
/// What the player has chosen for each kind of part.
ActionPtr ColiseumSolveCursed(const OrderedMap<std::string, std::string>& selectedParts);
/// The position of each creature.
ActionPtr ColiseumUpdateTeamPosition(const OrderedMap<int, int>& positions);
/// What the player's collectible creatures bring.
ActionPtr ColiseumExtraRewardCheck();

ActionPtr GetSeason();
ActionPtr GetTiersConfig();
ActionPtr GetUserHighestTier();
ActionPtr GetLeaderboardV2(int offset, int limit);
ActionPtr GetUserTiers(const std::vector<std::string>& clientIds);

} // namespace StoreActions
