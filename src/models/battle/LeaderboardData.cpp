/*
 * Reads the leaderboard and merges it with an earlier one. FromJson collects the players in a map
 * by rank, which sorts them and drops repeated ranks. MergeOld goes by client id instead, so a
 * merged board may hold two players of the same rank.
 */
#include "models/battle/LeaderboardData.h"

#include "app/util/JsonUtil.h"
#include "engine/core/Log.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Reflect.h"

#include <algorithm>
#include <limits>
#include <map>

REFLECT(LeaderboardData::LeaderboardEntry) {
    FIELDS(clientId, elo, rank, clientName);
}
REFLECT(LeaderboardData) {
    FIELDS(entries);
}

/// Players without a rank have a number above two billion, which may not fit into an int.
static int ReadRank(const Json& entry) {
    // Read with 64 bits so that the comparison comes before the narrowing: 3,000,000,000 becomes
    // the largest int, which sorts last.
    const std::int64_t rank = JsonUtil::GetLong(entry, "rank");
    return rank > 2'000'000'000 ? std::numeric_limits<int>::max() : static_cast<int>(rank);
}

std::shared_ptr<LeaderboardData> LeaderboardData::FromJson(const Json& answer) {
    // Null passes as a board without players; another type, such as a text, is an error.
    if (!answer["_items"].IsList() && !answer["_items"].IsNull()) {
        Log::Error("Can't read the leaderboard: the answer has no list");
        return nullptr;
    }
    std::map<int, LeaderboardEntry> byRank; // only the first player of each rank is listed
    for (const Json& item : answer["_items"].Items()) {
        const int rank = ReadRank(item);
        byRank.try_emplace(rank, LeaderboardEntry{.clientId = JsonUtil::GetString(item, "clientID"),
                                                  .elo = JsonUtil::GetInt(item, "elo"),
                                                  .rank = rank,
                                                  .clientName = JsonUtil::GetString(item, "name")});
    }
    const auto board = std::make_shared<LeaderboardData>();
    board->isDirty = false;
    for (const auto& [rank, entry] : byRank) board->entries.push_back(entry);
    return board;
}

void LeaderboardData::MergeOld(const LeaderboardData& old) {
    OrderedMap<std::string, LeaderboardEntry> players;
    // The old entries go in first so that new ones replace them: a player who had rank 5 and now
    // has 3 ends up with 3.
    for (const auto& entry : old.entries) players[entry.clientId] = entry;
    for (const auto& entry : entries) players[entry.clientId] = entry;
    entries.clear();
    for (const auto& [id, entry] : players) entries.push_back(entry);
    std::ranges::stable_sort(entries, {}, &LeaderboardEntry::rank);
}
