#pragma once

#include "engine/core/Callback.h"
#include "models/modes/TournamentPlayersData.h"

#include <string>
#include <vector>

struct TournamentConfig;

enum class TournamentState { NotStarted, Running, Cancelled, Ended };

/// What screens want to know of the tournaments that players make. The store has them; the remote
/// configuration says how old its copies may be.
namespace TournamentService {

/// What the player can narrow a list to. PassesFilter takes the place in this list; another lets all pass.
std::vector<std::string> GetFilters();
bool PassesFilter(const Tournament& tournament, int filter);

TournamentState GetState(const Tournament& tournament);
bool IsJoined(int id);
/// Whether the player is its host.
bool IsMine(const Tournament& tournament);
/// What players of this rank win; none for nothing.
const RewardSchema* FindReward(const Tournament& tournament, int rank);

const TournamentConfig& GetConfig();

std::string GetTypeText(TourType type);
/// "Top 3"
std::string GetTopText(int rank);

struct ReadOptions {
    bool isForced = false;     ///< Asks the server however fresh the copy is.
    bool showsLoading = false; ///< The player waits for it.
};

// Tell the copy while it is fresh, else what the server says. What fails is told to the player, and calls
// back with an empty record.
void GetPlayers(int id, Callback<const TournamentPlayers&> onComplete = {}, ReadOptions options = {});
void GetTournament(int id, Callback<const Tournament&> onComplete = {}, ReadOptions options = {});

} // namespace TournamentService
