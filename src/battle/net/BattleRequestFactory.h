#pragma once

#include "battle/net/BattleMessages.h"

#include <string>
#include <vector>

/// Every request that the client makes of a battle server.
namespace BattleRequestFactory {

BattleRequestMessage Authenticate(const std::string& clientId, const std::string& accessToken);

// The way into a battle
/// Leaves a queue: "dequeue", "dequeue_tournament" or "dequeue_colosseum".
BattleRequestMessage ClientInput(const std::string& type);
/// With the mode that the ticket is for: "pvp", "pve", "tournament", "colosseum", "tower", "bracket" or
/// "challenge".
BattleRequestMessage StartGame(const std::string& mode);
/// Watches the battle of that player.
BattleRequestMessage RequestView(const std::string& clientId);
BattleRequestMessage CancelView();

// What has happened. Each is answered by a frame besides, but for the first.
BattleRequestMessage GetGameInfo();
BattleRequestMessage GetCurrentRoundLog();
BattleRequestMessage GetRoundLog(int roundIndex);
BattleRequestMessage GetFirstLog();
/// Everything from this message on.
BattleRequestMessage GetLogs(int from);

// What the player does. Cards go by their unique ids.
BattleRequestMessage RoundReady(int round);
BattleRequestMessage CardInput(int round, int packedCardId, int card);
BattleRequestMessage UndoCards(int round, const std::vector<int>& cards);
BattleRequestMessage CastArtifact(int artifactId, int targetFighterId, int round);
BattleRequestMessage Discard(int round, const std::vector<int>& cards);
BattleRequestMessage Surrender();
BattleRequestMessage ToNextScene();
BattleRequestMessage SolveCaptcha(int clientResult);

} // namespace BattleRequestFactory
