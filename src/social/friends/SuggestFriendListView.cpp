/*
 * Builds suggestions from the season's leaderboard and the player's recent battles. Show takes
 * whatever the store holds, filters out players who can't be asked, and requests a source that
 * yields nobody. Each answer schedules another fill, so Show runs again with the new data or the
 * failure. The flags in each Source keep that cycle from repeating forever.
 */
#include "social/friends/SuggestFriendListView.h"

#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/battle/BattlePvPHistoriesData.h"
#include "models/modes/LeaderboardDataV2.h"
#include "models/social/FriendBlockedData.h"
#include "models/social/FriendData.h"
#include "social/friends/SuggestFriendView.h"
#include "store/GameServerAPI.h"
#include "store/actions/MatchActions.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/Follow.h"
#include "ui/loading/EntryList.h"
#include "ui/people/UserTierView.h"

REFLECT(SuggestFriendListView, Component) {
    FIELDS(textTotal, list);
    METHODS(Refresh);
}

void SuggestFriendListView::OnFirstFrame() {
    // FriendData isn't followed here, so sending a request doesn't by itself refill the list and
    // drop the row; SuggestFriendView follows it instead.
    follower = Follow<LeaderboardDataV2, BattlePvPHistoriesData>(this, &SuggestFriendListView::Show);
}

void SuggestFriendListView::Refresh() {
    for (Source* source : {&leaders, &opponents}) {
        source->wasRequested = false;
        source->hasFailed = false;
    }
    // OnEnabled may call this before OnFirstFrame has created the follower.
    if (follower) follower->ScheduleFill();
}

/// Whether a request can be sent to this player: not to computer players, the player, friends, blocked
/// players, or anyone with a pending request.
static bool MayBeFriend(const std::string& player) {
    const auto store = GameServerAPI::Store();
    // The candidates arrive in lower case from FindPlayers, so the player's own id is lowered too.
    // Otherwise "0xAB" and "0xab" would count as two players.
    return FormatUtil::IsAddress(player) && player != Letters::Lower(store->GetLoginData()->userId) &&
           !store->GetFriends()->Contains(player) && !store->GetBlockedFriends()->Contains(player);
}

/// Returns the players in `records` who can be suggested. `getId` gets the id from a record.
static std::vector<std::string> FindPlayers(const auto& records, auto getId) {
    std::vector<std::string> players;
    for (const auto& record : records) {
        // std::invoke accepts both a member pointer, as for the leaderboard, and a lambda, as for
        // the battles.
        const std::string player = Letters::Lower(std::invoke(getId, record));
        if (MayBeFriend(player)) players.push_back(player);
    }
    return players;
}

void SuggestFriendListView::Show() {
    const auto store = GameServerAPI::Store();
    std::vector<std::string> players = FindPlayers(store->GetLeaderboardV2()->items, &UserTier::clientID);
    const std::string me = store->GetLoginData()->userId;
    const auto getOpponent = [&](const auto& battle) { return battle->GetOpponentId(me); };
    const std::vector<std::string> fought = FindPlayers(store->GetBattleHistories()->battles, getOpponent);
    constexpr int offset = 0, maxLeaders = 100, maxBattles = 20;
    // Emptiness is tested after filtering, so a leaderboard that has loaded but holds only friends
    // is requested as well, once per opening.
    if (players.empty()) RequestOnce(leaders, StoreActions::GetLeaderboardV2(offset, maxLeaders));
    if (fought.empty()) RequestOnce(opponents, StoreActions::GetPvPBattlesHistory(offset, maxBattles));
    players.insert(players.end(), fought.begin(), fought.end());
    // With leaders A and B and opponents B and C, B is left only once.
    players = CommonExtensions::ToHashSet(players); // removes duplicates

    UserTierView::Fetch(players);
    const bool isEmpty = players.empty();
    list->Show<SuggestFriendView>(std::move(players));
    // Loading goes before failure: if one source has failed while the other is still running,
    // suggestions may yet come. As soon as either yields a player, neither mode is set.
    if (isEmpty && (leaders.isLoading || opponents.isLoading)) {
        list->SetMode(LoadingScrollerMode::Loading);
    } else if (isEmpty && (leaders.hasFailed || opponents.hasFailed)) {
        list->SetMode(LoadingScrollerMode::Failed);
    }
    static constexpr LocText::Text title{"locid.friends.suggested.total",
                                         "Suggested <color=accent-dark>({N})</color>"};
    textTotal->SetText(title({list->GetCountText()}));
}

void SuggestFriendListView::RequestOnce(Source& source, const ActionPtr& request) {
    // Show runs after each answer, so without this flag a source that is really empty would be
    // requested again and again.
    if (source.wasRequested) return;
    source.wasRequested = true;
    // Refresh resets only `wasRequested`. If the previous request is still running, its response will do.
    if (source.isLoading) return;
    source.isLoading = true;
    // The source is captured by reference and written when the answer arrives, so it has to be a
    // member of this object, never a local.
    const auto onAnswer = [this, &source](const ActionPtr& action) {
        source.isLoading = false;
        source.hasFailed = action->error.has_value();
        // Needed after a failure too, since only Show changes the list from loading to failed.
        follower->ScheduleFill();
    };
    GameServerAPI::Dispatch(request, {this, onAnswer});
}
