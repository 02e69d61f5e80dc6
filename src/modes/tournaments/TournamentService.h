#pragma once

#include "engine/core/Callback.h"
#include "models/modes/TournamentPlayersData.h"

#include <string>
#include <vector>

struct TournamentConfig;

enum class TournamentState { NotStarted, Running, Cancelled, Ended };

/// Loads player-made tournaments into the store, and answers questions about them. The remote configuration
/// says how old the store's copies may be.
namespace TournamentService {

/// Returns the labels of all filters for lists of tournaments.
std::vector<std::string> GetFilters();
/// `filter` is an index of GetFilters. With any other value, all tournaments pass.
bool PassesFilter(const Tournament& tournament, int filter);

TournamentState GetState(const Tournament& tournament);
bool IsJoined(int id);
/// Whether the player is the tournament's host.
bool IsMine(const Tournament& tournament);
/// Returns the reward for this rank; null if there is none.
const RewardSchema* FindReward(const Tournament& tournament, int rank);

const TournamentConfig& GetConfig();

std::string GetTypeText(TourType type);
/// Returns "Top 3" for rank 3.
std::string GetTopText(int rank);

struct ReadOptions {
    bool isForced = false;     ///< load it even if the store's copy is fresh
    bool showsLoading = false; ///< show the loading screen meanwhile
};

// Both pass the store's copy to `onComplete`, and load it first if it's outdated. If loading fails, they show
// the error, and `onComplete` gets an empty record.
void GetPlayers(int id, Callback<const TournamentPlayers&> onComplete = {}, ReadOptions options = {});
void GetTournament(int id, Callback<const Tournament&> onComplete = {}, ReadOptions options = {});

} // namespace TournamentService
