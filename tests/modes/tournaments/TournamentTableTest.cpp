/*
 * Checks which reward group a player lands in, by turning the finished table into one string per
 * case and comparing it with the expected text.
 */
#include "modes/tournaments/TournamentTable.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

/// Returns each group's ranks in brackets, followed by the ranks of its players: "[1-3] 1 2 [-] 3?". A "?"
/// marks players who haven't played.
std::string Describe(const TournamentPlayers& players) {
    std::string text;
    for (const TournamentLine& line : MakeTournamentTable(players)) {
        if (line.player)
            text += fmt::format("{}{} ", line.player->rank, line.player->HasPlayed() ? "" : "?");
        else
            text += line.reward ? fmt::format("[{}-{}] ", line.reward->fromTop, line.reward->toTop) : "[-] ";
    }
    return text;
}

TournamentPlayers CreatePlayers(std::vector<int> played, std::vector<int> idle) {
    TournamentPlayers all;
    all.tournament.rewardSchema = {{.fromTop = 1, .toTop = 3}, {.fromTop = 6, .toTop = 10}};
    // Idle players go in ahead of those who have played, and ranks may be listed backwards, so the
    // expected order has to come from MakeTournamentTable.
    for (const int rank : idle) all.players.push_back({.rank = rank});
    for (const int rank : played) all.players.push_back({.rank = rank, .totalBattles = 1});
    return all;
}

// In the last case, ranks 1 and 2 lie within the first reward's range, but their players haven't
// played, so they end up last and without a reward.
TEST(TournamentTable, GroupsPlayersByReward) {
    const struct {
        std::vector<int> played, idle;
        const char* expected;
    } cases[] = {{{}, {1, 2}, "[-] 1? 2? "},
                 {{8, 7, 6, 5, 4, 3, 2, 1}, {}, "[1-3] 1 2 3 [-] 4 5 [6-10] 6 7 8 "},
                 {{12, 11}, {2, 1}, "[-] 11 12 [-] 1? 2? "}};
    for (const auto& [played, idle, expected] : cases)
        EXPECT_EQ(Describe(CreatePlayers(played, idle)), expected);
}

} // namespace
