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
    pages.onAnswer = {this, &GuildLeaderboardView::ShowPage};
}

void GuildLeaderboardView::OnCreated() {
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { Setup({}); });
}

void GuildLeaderboardView::OnBeforeShow(const Any&) {
    if (!AccountMode::IsWeb3Mode()) return Hide();
    Read(false);
}

void GuildLeaderboardView::OnRefresh() {
    Read(true);
}

void GuildLeaderboardView::Read(bool isForced) {
    list->SetMode(LoadingScrollerMode::Loading);
    // The server adds the player's own guild, if that is known.
    GuildService::GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId,
                               {this, [this] { pages.Read(); }}, FetchMode::Auto);
    ShowSeason(isForced);
}

void GuildLeaderboardView::ShowPage(const ActionPtr& action) {
    if (action->error) return list->SetMode(LoadingScrollerMode::Failed, ErrorText(*action->error));
    auto guilds = JsonRecord::Read<GuildListPage>(action->answer).value_or(GuildListPage()).items;
    for (int place = 0; GuildData & guild : guilds) {
        ++place;
        if (guild.rank == -1) guild.rank = place;
    }
    Setup(guilds);
}

void GuildLeaderboardView::Setup(const std::vector<GuildData>& guilds) {
    list->Show<GuildRow>(guilds);
    for (int rank = 0; const Ref<RankGuildView>& view : topGuildViews) {
        const auto guild = std::ranges::find(guilds, ++rank, &GuildData::rank);
        if (guild == guilds.end()) continue;
        SetActive(view, true);
        view->Setup(*guild);
    }
    const std::string mine = GuildService::MyGuild().guildID;
    const auto found = std::ranges::find(guilds, mine, &GuildData::id);
    myGuild = found == guilds.end() ? nullptr : std::make_shared<GuildData>(*found);
    SetActive(myGuildView, myGuild != nullptr);
    if (myGuild) myGuildView->Setup(*myGuild);
}

Task<> GuildLeaderboardView::ShowSeason(bool isForced) {
    const auto reading = GuildService::GetSeason(isForced);
    const GuildSeason season = co_await reading;
    SetActive(tmpSeasonName, season.season != 0);
    SetActive(tmpTimer->GetObject()->GetParent(), season.season != 0);
    // The server is a season ahead of what players call it.
    tmpSeasonName->SetText(
        Letters::Replace(LocText::Guild::SeasonName(), "{d}", std::to_string(season.season - 1)));
    const auto left = TimeLeft::SecondsUntil(season.endTime);
    tmpTimer->SetText(left < 1 ? LocText::Guild::SeasonEnded()
                               : Letters::Replace(LocText::Guild::SeasonEndsTimer(), "{d}",
                                                  FormatUtil::FormatDuration(left)));
}

void GuildLeaderboardView::OnMilestoneButtonClicked() {
    UIManager::Instance()->Show(ViewNames::GuildMilestone, {.initData = myGuild});
}
