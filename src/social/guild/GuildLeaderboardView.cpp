/*
 * Shows the guild ranking, the top places, the player's own guild and the season's timer.
 * LoadGuilds starts two independent paths: the player's guild and then the page of guilds, which
 * ends in Setup, and the season, which UpdateSeason fills in when it arrives. Setup also keeps the
 * player's guild in myGuild for the milestone popup.
 */
#include "social/guild/GuildLeaderboardView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "social/guild/GuildRow.h"
#include "social/guild/GuildService.h"
#include "social/guild/RankGuildView.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/config/AccountMode.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>

REFLECT(GuildLeaderboardView, BaseUIView) {
    FIELDS(tmpSeasonName, tmpTimer, list, myGuildView, topGuildViews);
    METHODS(OnMilestoneButtonClicked, OnRefresh);
}

using CommonExtensions::SetActive;

GuildLeaderboardView::GuildLeaderboardView()
    : pages(&StoreActions::Guild_Leaderboard, 40) {
    pages.onAnswer = {this, &GuildLeaderboardView::OnPageLoaded};
}

void GuildLeaderboardView::OnCreated() {
    // An empty ranking clears the list and myGuild, so the previous player's guild can't reach the
    // milestone popup.
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { Setup({}); });
}

void GuildLeaderboardView::OnBeforeShow(const Any&) {
    if (!AccountMode::IsWeb3Mode()) return Hide();
    LoadGuilds();
}

void GuildLeaderboardView::OnRefresh() {
    // The force applies only to the season; the guilds are read again either way.
    LoadGuilds(true);
}

void GuildLeaderboardView::LoadGuilds(bool isForced) {
    list->SetMode(LoadingScrollerMode::Loading);
    // The request names the player's own guild, so that has to be known first.
    GuildService::GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId,
                               {this, [this] { pages.Read(); }}, FetchMode::Auto);
    UpdateSeason(isForced);
}

void GuildLeaderboardView::OnPageLoaded(const ActionPtr& action) {
    if (action->error) return list->SetMode(LoadingScrollerMode::Failed, ErrorText(*action->error));
    auto guilds = JsonRecord::Read<GuildListPage>(action->answer).value_or(GuildListPage()).items;
    for (int position = 0; GuildData & guild : guilds) {
        ++position;
        // Position counts ranked guilds too, so an unranked guild gets its place in the answer:
        // the third item becomes rank 3. This has to happen before Setup, which looks guilds up by
        // rank.
        const bool isUnranked = guild.rank == -1;
        if (isUnranked) guild.rank = position;
    }
    Setup(guilds);
}

// Accepts an empty list, as after a change of player.
void GuildLeaderboardView::Setup(const std::vector<GuildData>& guilds) {
    list->Show<GuildRow>(guilds);
    for (int rank = 0; const Ref<RankGuildView>& view : topGuildViews) {
        ++rank;
        // Searches by rank rather than by index, so the order of the guilds doesn't matter, but
        // topGuildViews has to start with first place. If two guilds share a rank, the earlier one
        // is shown.
        const auto guild = std::ranges::find(guilds, rank, &GuildData::rank);
        if (guild == guilds.end()) continue; // the place keeps the guild that it showed
        SetActive(view, true);
        view->Setup(*guild);
    }
    const std::string mine = GuildService::MyGuild().guildID;
    const auto found = std::ranges::find(guilds, mine, &GuildData::id);
    // A copy, because the vector belongs to the caller and is gone after the answer has been
    // handled. It is null if the player's guild isn't among these guilds, and the own row is then
    // hidden.
    myGuild = found == guilds.end() ? nullptr : std::make_shared<GuildData>(*found);
    SetActive(myGuildView, myGuild != nullptr);
    if (myGuild) myGuildView->Setup(*myGuild);
}

Task<> GuildLeaderboardView::UpdateSeason(bool isForced) {
    const auto reading = GuildService::GetSeason(isForced);
    const GuildSeason season = co_await reading;
    // Season 0 means that there is none to show, so the name and the timer's whole parent are
    // hidden. The texts are still set below, but nobody sees them.
    SetActive(tmpSeasonName, season.season != 0);
    SetActive(tmpTimer->GetObject()->GetParent(), season.season != 0);
    // Season 5 from the server is shown as 4.
    const int number = season.season - 1; // the server's numbers are one higher than those that players see
    tmpSeasonName->SetText(Letters::Replace(LocText::Guild::SeasonName(), "{d}", std::to_string(number)));
    const auto left = TimeLeft::SecondsUntil(season.endTime);
    std::string timer = LocText::Guild::SeasonEnded();
    // With less than a second left, the text for an ended season stays. The timer is written once
    // per load and doesn't count down here.
    if (left >= 1)
        timer = Letters::Replace(LocText::Guild::SeasonEndsTimer(), "{d}", FormatUtil::FormatDuration(left));
    tmpTimer->SetText(timer);
}

void GuildLeaderboardView::OnMilestoneButtonClicked() {
    // The popup receives null if the player's guild wasn't among the loaded ones.
    UIManager::Instance()->Show(ViewNames::GuildMilestone, {.initData = myGuild});
}
