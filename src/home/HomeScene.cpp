#include "home/HomeScene.h"

#include "app/HomeEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
#include "content/creatures/DelegatedVexosLoader.h"
#include "content/creatures/FetchFightersJobs.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "home/ActiveTeamCheck.h"
#include "home/RetryDelay.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/PlayerStatData.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/TeamData.h"
#include "roster/MyVexosLoader.h"
#include "social/guild/GuildService.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/ServerEvents.h"
#include "store/actions/AccountActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "store/actions/TeamActions.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(HomeScene, Component) {
    FIELDS(teamCheck);
}

namespace {

/// Loads the genes of the active team, so that its figures can be shown without a delay.
void FetchMainTeamEquipments() {
    const auto team = DefaultTeam::Get();
    if (!team || !team->IsValidTeam()) return;
    std::vector<std::string> fighters;
    for (const TeamMemberData& fighter : team->fighters) fighters.push_back(fighter.fighterId);
    std::make_shared<FetchFightersGenesJob>(std::move(fighters))->Start();
}

/// Calls `send` again after a delay (see RetryDelay), unless the request failed because the login has
/// expired. That is reported instead, and HomeSession signs the player out.
void SendAgain(const ActionPtr& failed, int failures, const Callback<>& send) {
    const bool isExpired = failed->error && failed->error->errorCode == 401;
    if (isExpired) return SignalHub::Emit(UnauthorizedErrorSignal{failed});
    const auto sendIfSignedIn = [send] {
        if (send && !GameServerAPI::Store()->GetLoginData()->userId.empty()) send();
    };
    Later::Call(RetryDelay(failures), sendIfSignedIn);
}

} // namespace

void HomeScene::OnFirstFrame() {
    HomeEvents::AddListener(HomeEventId::OnSetDefaultMyTeamEntry, this, &FetchMainTeamEquipments);
    // The stream stays open during battles, so it may be connected already.
    const auto events = ServerEvents::Instance();
    if (events->stream.GetState() == EventStream::State::Closed) events->Connect();
    FetchTeams();
    if (GameServerAPI::Store()->GetMyVexos()->items.empty()) MyVexosLoader::Instance()->Fetch();
    DelegatedVexosLoader::Instance()->FetchQuietly(); // their owners may have taken some back
    FetchHomeData();
}

void HomeScene::FetchHomeData() {
    using namespace StoreActions;
    GameServerAPI::DispatchNoWait(BattlesOver());
    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    // Repeat these if they fail. Otherwise, the home would show outdated amounts until the next battle.
    for (const auto createRequest : {&Artifact_GetList, &GetCurrencies, &GetChests})
        FetchUntilAnswered(createRequest);
    for (const ActionPtr& request : {GetSeason(), GetUserTiers({me}), Tour_GetList(), Tour_GetListByPlayer(),
                                     Gear_GetList(0, 100), ColiseumCheck()}) {
        GameServerAPI::DispatchNoWait(request);
    }
    GuildService::ReloadMyGuild();
    constexpr bool isForced = true;
    constexpr bool isAwaited = false;
    GuildService::GetSeason(isForced, isAwaited);
    if (!GameServerAPI::Store()->GetMyProfile()) GameProfileStateCache::Instance()->GetProfileAsync(me);
}

void HomeScene::FetchUntilAnswered(ActionPtr (*createRequest)(), int failures) {
    const auto onAnswered = [this, createRequest, failures](const ActionPtr& action) {
        if (!action->error) return;
        const int count = failures + 1;
        SendAgain(action, count, {this, [=, this] { FetchUntilAnswered(createRequest, count); }});
    };
    GameServerAPI::DispatchNoWait(createRequest(), {this, onAnswered});
}

// Teams

void HomeScene::FetchTeams() {
    const bool areKnown =
        AppFlags::FetchedMyTeams && !LocalPlayerProfile::Instance()->GetCommonData().myTeams.empty();
    if (areKnown) return OnTeamsKnown();
    GameServerAPI::Dispatch(StoreActions::GetPlayerTeams(GameConstants::MaxTeams),
                            ActionCallback(this, &HomeScene::OnTeamsFetched));
}

void HomeScene::OnTeamsFetched(const ActionPtr& action) {
    if (action->error) {
        ++teamsFailures;
        return SendAgain(action, teamsFailures, {this, &HomeScene::FetchTeams});
    }
    AppFlags::FetchedMyTeams = true;
    // Read the teams from the store, not from the response: if the response has no list, the player still has
    // the teams that are already known.
    const auto teams = GameServerAPI::Store()->GetTeams();
    LocalPlayerProfile::Ids ids;
    for (const auto& [id, team] : teams->entries) ids.push_back(id);
    const auto profile = LocalPlayerProfile::Instance();
    const bool hasActiveTeam = std::ranges::find(ids, profile->GetCommonData().activeTeam) != ids.end();
    if (!hasActiveTeam) profile->SetVerifiedTeam(""); // clears the active team, too
    profile->SyncTeams(ids);
    OnTeamsKnown();
}

void HomeScene::OnTeamsKnown() {
    const auto profile = LocalPlayerProfile::Instance();
    const LocalPlayerProfile::CommonData& known = profile->GetCommonData();
    if (known.activeTeam.empty() && !known.myTeams.empty()) {
        profile->SetDefaultTeam(known.myTeams.front()); // its event loads the team's genes
    } else {
        FetchMainTeamEquipments();
    }
    teamCheck->SetEnabled(true);
    FetchPlayerStats();
}

// The free team for new players

bool HomeScene::OffersFreeTeam() {
    const DataStore::RootState store = GameServerAPI::Store();
    const auto isMine = [&](const auto& entry) { return store->GetLoginData()->IsMe(entry.second->owner); };
    return store->GetPlayerStat()->isWeb2Mode && std::ranges::none_of(store->GetTeams()->entries, isMine);
}

static void CheckWeb2Mode() {
    if (HomeScene::OffersFreeTeam()) UIManager::Instance()->Show(ViewNames::ChooseYourClass);
}

void HomeScene::FetchPlayerStats() {
    GameServerAPI::Dispatch(StoreActions::GetPlayerStats(),
                            ActionCallback(this, &HomeScene::OnPlayerStatsFetched));
}

void HomeScene::OnPlayerStatsFetched(const ActionPtr& action) {
    if (!action->error) return CheckWeb2Mode(); // the account's type is part of the statistics
    ++playerStatsFailures;
    SendAgain(action, playerStatsFailures, {this, &HomeScene::FetchPlayerStats});
}
