/*
 * Loads the first hundred entries into the store and draws the podium, the list and the player's
 * own row from there. Opening the screen fetches only outdated data, while a refresh always
 * fetches. `isReading` spans the time from request to answer, so that a redraw in between keeps
 * the list in its loading state. The season's timer is read separately, and the leaderboard
 * doesn't wait for it.
 */
#include "modes/leaderboard/LeaderboardView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "models/modes/LeaderboardDataV2.h"
#include "modes/leaderboard/LeaderboardEntryView.h"
#include "social/guild/GuildService.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>

REFLECT(LeaderboardView, BaseUIView) {
    FIELDS(timer, list, myRank, tops);
    METHODS(OnRefresh);
}

using CommonExtensions::SetActive;

void LeaderboardView::OnFirstFrame() {
    Follow<LeaderboardDataV2>(this, &LeaderboardView::FillData);
    timer->onEnded.Add(this, [this] { timer->Stop(LocText::Guild::SeasonEnded()); });
}

void LeaderboardView::OnBeforeShow(const Any&) {
    if (GameServerAPI::Store()->GetLeaderboardV2()->IsOutdated()) Fetch();
    ShowSeason();
}

void LeaderboardView::Fetch() {
    isReading = true;
    list->SetMode(LoadingScrollerMode::Loading);
    GameServerAPI::Dispatch(StoreActions::GetLeaderboardV2(0, 100), {this, &LeaderboardView::OnFetched});
}

void LeaderboardView::OnFetched(const ActionPtr& action) {
    // This must be cleared before FillData, which would otherwise put the list back into its
    // loading state.
    isReading = false;
    FillData();
    if (!action->error || !IsOpen()) return;
    // With no entries to show, the error takes the list's place. Otherwise the earlier entries
    // stay visible and a popup reports the error.
    if (GameServerAPI::Store()->GetLeaderboardV2()->items.empty())
        return list->SetMode(LoadingScrollerMode::Failed, ErrorText(*action->error));
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), ErrorText(*action->error));
}

void LeaderboardView::FillData() {
    const auto store = GameServerAPI::Store();
    std::vector<UserTier> players = store->GetLeaderboardV2()->items;
    // This sorts a copy, so the store keeps its order. Players with equal ranks stay in the order
    // in which they were stored.
    std::ranges::stable_sort(players, {}, &UserTier::rank);
    list->Show<LeaderboardEntryView>(players,
                                     [](LeaderboardEntryView& row, const UserTier& one) { row.Setup(one); });
    if (isReading) list->SetMode(LoadingScrollerMode::Loading);

    const UserTier* mine = store->GetLeaderboardV2()->Get(store->GetLoginData()->userId);
    SetActive(myRank, mine);
    if (mine) myRank->Setup(*mine);

    for (std::size_t i = 0; i < tops.size(); ++i) {
        // With two players and three places on the podium, the third place is hidden.
        SetActive(tops[i], i < players.size());
        if (i < players.size()) tops[i]->Setup(players[i]);
    }
}

Task<> LeaderboardView::ShowSeason() {
    const auto reading = GuildService::GetSeason();
    const GuildSeason season = co_await reading;
    // A season number of 0 means there is no season to count down, so the timer is hidden.
    SetActive(timer, season.season != 0);
    if (season.season != 0) timer->Show(season.endTime, LocText::Guild::SeasonEndsTimer());
}
