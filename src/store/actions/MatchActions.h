#pragma once

#include "store/StoreAction.h"

#include <string>

struct BattleGameInfo;

// Into battles and out of queues, challenges, and what came of it all. A team goes with its artifact, if the
// player still has one.
namespace StoreActions {

ActionPtr QueuePvE(int teamID, int stageID, const std::string& captchaToken = "",
                   bool isTriggerCaptcha = false);
ActionPtr QueuePvP(int teamID, const std::string& captchaToken = "", bool isTriggerCaptcha = false);
ActionPtr TournamentQueue(int teamID, int tournamentID);
ActionPtr QueueTower(int teamID, const std::string& towerID, int floorIndex, double difficulty);
ActionPtr ColiseumQueue();
ActionPtr MiniTournamentQueue(int teamID);
ActionPtr QueueBracket(int teamID, int bracketID, int matchID, const std::string& opponentID);
/// With a whole address and a whole body.
ActionPtr SandboxQueue(const std::string& url, const std::string& json);
/// `mode` as the player's state tells it.
ActionPtr DeleteTicketAssignment(const std::string& mode);

ActionPtr CreateChallenge(int teamID, const std::string& friendID, int artifactLevel,
                          bool evolutionPartEnabled);
ActionPtr CancelChallenge();
/// The team doesn't matter when refusing.
ActionPtr ConfirmChallenge(bool isAccept, int teamID);

/// What the player is doing, as the server sees it.
ActionPtr MyStates();
ActionPtr FriendStates(const std::string& friendID);
ActionPtr FriendsStates();

ActionPtr GetPvPBattlesHistory(int offset, int limit);
ActionPtr GetTowerBattlesHistory(int offset, int limit);
/// Notes a battle that has just ended, until the server's list has it.
ActionPtr InsertLocalBatteInfo(const BattleGameInfo& battleGameInfo, int result);
ActionPtr GetMorvaleBestScoreByWorld(int worldId);

} // namespace StoreActions
