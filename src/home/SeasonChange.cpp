/*
 * Polls for a new season once the current one is over, and reloads the data that depends on it.
 * PollForNextSeason only sends requests; OnSeasonLoaded follows the season in the store and
 * compares ids. The two are linked through the store alone.
 */
#include "home/SeasonChange.h"

#include "engine/core/Reflect.h"
#include "models/LoginData.h"
#include "models/economy/SeasonInfo.h"
#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/Follow.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(SeasonChange, Component) {}

void SeasonChange::OnFirstFrame() {
    Follow<SeasonInfo>(this, &SeasonChange::OnSeasonLoaded);
    StartRoutine(PollForNextSeason());
}

static bool IsSeasonOver() {
    const auto season = GameServerAPI::Store()->GetSeason();
    // A season that isn't valid doesn't count as over, so it starts no polling.
    return season->IsValid() && TimeLeft::SecondsUntil(season->endAt) == 0;
}

Routine SeasonChange::PollForNextSeason() {
    while (true) {
        co_await Until(&IsSeasonOver);
        // Requests go out at 0, 5, 15, 35 seconds and so on. The loop ends once the store's season
        // is no longer over, and the next season's end starts again with 5.
        for (double pause = 5; IsSeasonOver(); pause *= 2) {
            GameServerAPI::DispatchNoWait(StoreActions::GetSeason());
            co_await Seconds(pause);
        }
    }
}

void SeasonChange::OnSeasonLoaded() {
    const int lastId = seasonId;
    seasonId = GameServerAPI::Store()->GetSeason()->id;
    const bool isFirst = lastId == 0;
    // The first season only sets `seasonId`, and a reload of the same season changes nothing.
    if (isFirst || lastId == seasonId) return;
    using namespace StoreActions;
    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    // The mails bring the unclaimed rewards of the last season.
    for (const ActionPtr& request :
         {BattlePass_Get(), GetUserHighestTier(), GetMails(), GetPlayerStats(), GetUserTiers({me})}) {
        GameServerAPI::DispatchNoWait(request);
    }
    constexpr bool isForced = true;
    constexpr bool isAwaited = false;
    GuildService::GetSeason(isForced, isAwaited);
}
