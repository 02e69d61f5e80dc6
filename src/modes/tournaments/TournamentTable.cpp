#include "modes/tournaments/TournamentTable.h"

#include "modes/tournaments/TournamentService.h"

#include <algorithm>
#include <utility>

std::vector<TournamentLine> MakeTournamentTable(const TournamentPlayers& all) {
    std::vector<TournamentPlayer> players = all.players;
    std::ranges::stable_sort(players, {}, [](const TournamentPlayer& player) {
        return std::pair(!player.HasPlayed(), player.rank);
    });

    std::vector<TournamentLine> lines;
    int lastTop = -1;
    bool hasTitleForLosers = false, hasTitleForIdle = false;
    for (const TournamentPlayer& player : players) {
        const RewardSchema* reward = TournamentService::FindReward(all.tournament, player.rank);
        if (player.HasPlayed() && reward) {
            const bool isNewGroup = reward->fromTop > lastTop;
            if (isNewGroup) lines.push_back({.reward = *reward});
            lastTop = std::max(lastTop, reward->fromTop);
        } else {
            bool& hasTitle = player.HasPlayed() ? hasTitleForLosers : hasTitleForIdle;
            if (!hasTitle) lines.push_back({}); // the title of a group without a reward
            hasTitle = true;
        }
        lines.push_back({.player = player});
    }
    return lines;
}
