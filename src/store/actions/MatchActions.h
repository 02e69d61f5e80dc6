#pragma once

#include "store/StoreAction.h"

#include <string>

struct BattleGameInfo;

// Queues for battles, challenges, and battle histories. A team brings its artifact if the player
// has any left.
namespace StoreActions {

ActionPtr QueuePvE(int teamID, int stageID, const std::string& captchaToken = "",
                   bool isTriggerCaptcha = false);
ActionPtr QueuePvP(int teamID, const std::string& captchaToken = "", bool isTriggerCaptcha = false);
ActionPtr TournamentQueue(int teamID, int tournamentID);
ActionPtr QueueTower(int teamID, const std::string& towerID, int floorIndex, double difficulty);
ActionPtr ColiseumQueue();
ActionPtr MiniTournamentQueue(int teamID);
ActionPtr QueueBracket(int teamID, int bracketID, int matchID, const std::string& opponentID);
/// `url` is the complete address, and `json` the complete body.
ActionPtr SandboxQueue(const std::string& url, const std::string& json);
/// `mode` is MyStatesData::mode.
ActionPtr DeleteTicketAssignment(const std::string& mode);

ActionPtr CreateChallenge(int teamID, const std::string& friendID, int artifactLevel,
                          bool evolutionPartEnabled);
ActionPtr CancelChallenge();
/// `teamID` is ignored when declining.
ActionPtr ConfirmChallenge(bool isAccept, int teamID);

/// Loads what the player is currently doing, such as waiting or fighting.
ActionPtr MyStates();
ActionPtr FriendStates(const std::string& friendID);
ActionPtr FriendsStates();

ActionPtr GetPvPBattlesHistory(int offset, int limit);
ActionPtr GetTowerBattlesHistory(int offset, int limit);
/// Adds a battle that has just ended to the history, until the server's list contains it.
ActionPtr InsertLocalBatteInfo(const BattleGameInfo& battleGameInfo, int result);
ActionPtr GetMorvaleBestScoreByWorld(int worldId);

} // namespace StoreActions
