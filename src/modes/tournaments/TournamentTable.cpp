/*
 * Turns the list of players into lines for display: it sorts a copy, then walks through it once
 * and puts a title before the first player of each group. The sorting keeps each group together,
 * so the walk only has to remember which titles it has already added.
 */
#include "modes/tournaments/TournamentTable.h"

#include "modes/tournaments/TournamentService.h"

#include <algorithm>
#include <utility>

std::vector<TournamentLine> MakeTournamentTable(const TournamentPlayers& all) {
    std::vector<TournamentPlayer> players = all.players;
    std::ranges::stable_sort(players, {}, [](const TournamentPlayer& player) {
        // False sorts before true, so those who have played come first, by rank within each part.
        return std::pair(!player.HasPlayed(), player.rank);
    });

    // Two groups win nothing, and each has its own title: players who lost, and those who never played.
    const TournamentLine titleWithoutReward = {};
    std::vector<TournamentLine> lines;
    int lastTop = -1;
    bool hasTitleForLosers = false;
    bool hasTitleForIdle = false;
    for (const TournamentPlayer& player : players) {
        const RewardSchema* reward = TournamentService::FindReward(all.tournament, player.rank);
        if (player.HasPlayed() && reward) {
            // With rewards for ranks 1 and 2-3, rank 1 adds a title (1 > -1), rank 2 adds one (2 >
            // 1), and rank 3 adds none, since its row also starts at 2.
            const bool isNewGroup = reward->fromTop > lastTop;
            if (isNewGroup) {
                lines.push_back({.reward = *reward});
                lastTop = reward->fromTop;
            }
        } else if (player.HasPlayed()) {
            if (!hasTitleForLosers) lines.push_back(titleWithoutReward);
            hasTitleForLosers = true;
        } else {
            if (!hasTitleForIdle) lines.push_back(titleWithoutReward);
            hasTitleForIdle = true;
        }
        lines.push_back({.player = player});
    }
    return lines;
}
