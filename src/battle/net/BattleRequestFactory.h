#pragma once

#include "battle/net/BattleMessages.h"

#include <string>
#include <vector>

/// Creates all requests that the client sends to a battle server.
namespace BattleRequestFactory {

BattleRequestMessage Authenticate(const std::string& clientId, const std::string& accessToken);

// Entering a battle
/// Leaves a queue. `type` is "dequeue", "dequeue_tournament" or "dequeue_colosseum".
BattleRequestMessage ClientInput(const std::string& type);
/// `mode` is the ticket's: "pvp", "pve", "tournament", "colosseum", "tower", "bracket" or "challenge".
BattleRequestMessage StartGame(const std::string& mode);
/// Watches this player's battle.
BattleRequestMessage RequestView(const std::string& clientId);
BattleRequestMessage CancelView();

// The battle's state. Except for GetGameInfo, each is answered with a text and a binary frame.
BattleRequestMessage GetGameInfo();
BattleRequestMessage GetCurrentRoundLog();
BattleRequestMessage GetRoundLog(int roundIndex);
BattleRequestMessage GetFirstLog();
/// Requests all changes from this number on.
BattleRequestMessage GetLogs(int from);

// The player's inputs. Cards are given by their unique ids.
BattleRequestMessage RoundReady(int round);
BattleRequestMessage CardInput(int round, int packedCardId, int card);
BattleRequestMessage UndoCards(int round, const std::vector<int>& cards);
BattleRequestMessage CastArtifact(int artifactId, int targetFighterId, int round);
BattleRequestMessage Discard(int round, const std::vector<int>& cards);
BattleRequestMessage Surrender();
BattleRequestMessage ToNextScene();
BattleRequestMessage SolveCaptcha(int clientResult);

} // namespace BattleRequestFactory
