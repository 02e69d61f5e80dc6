#include "home/HomeScene.h"

#include "app/HomeEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/net/CardBattleStage.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
#include "content/creatures/DelegatedVexosLoader.h"
#include "content/creatures/FetchFightersJobs.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "home/TeamValidator.h"
#include "matchmaking/MatchModes.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/PlayerStatData.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/TeamData.h"
#include "models/economy/SeasonInfo.h"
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
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>
#include <iterator>
#include <utility>

REFLECT(HomeScene, Component) {}

/// What the home's screens show. They hear of the answers from the store, which knows the last ones until
/// then.
void HomeScene::FetchPossessions() {
    using namespace StoreActions;
    GameServerAPI::DispatchNoWait(BattlesOver());
    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    for (const auto question : {&Artifact_GetList, &GetCurrencies, &GetChests}) FetchUntilAnswered(question);
    for (const ActionPtr& action : {GetSeason(), GetUserTiers({me}), Tour_GetList(), Tour_GetListByPlayer(),
                                    Gear_GetList(0, 100), ColiseumCheck()}) {
        GameServerAPI::DispatchNoWait(action);
    }
    GuildService::CheckMyGuild({}, true);
    GuildService::GetSeason(true, false);
    if (!GameServerAPI::Store()->GetMyProfile()) GameProfileStateCache::Instance()->GetProfileAsync(me);
}

namespace {

/// Who comes home from a battle finds the panel from which he went. Signing in again isn't such a return.
void ReopenLastStagePanel() {
    const GameStage* last = LocalPlayerProfile::Instance()->GetLastStage();
    const auto* battle = dynamic_cast<const CardBattleStage*>(last);
    const char* page = battle && battle->request ? MatchMode::Get(battle->request->matchMode).page : nullptr;
    if (page) UIManager::Instance()->Show(page, {.queueType = LayerQueueType::FreezeAllOthers});
    if (dynamic_cast<const CardBattleReplayStage*>(last)) UIManager::Instance()->Show(ViewNames::BattleLog);
    LocalPlayerProfile::Instance()->PushHomeStage();
}

/// So that the team's figures are there when somebody wants to show them.
void FetchMainTeamEquipments() {
    const auto team = DefaultTeam::Get();
    if (!team || !team->IsValidTeam()) return;
    std::vector<std::string> fighters;
    for (const TeamMemberData& fighter : team->fighters) fighters.push_back(fighter.fighterId);
    std::make_shared<FetchFightersGenesJob>(std::move(fighters))->Start();
}

} // namespace

bool HomeScene::OffersFreeTeam() {
    const DataStore::RootState store = GameServerAPI::Store();
    const auto isMine = [&](const auto& entry) { return store->GetLoginData()->IsMe(entry.second->owner); };
    return store->GetPlayerStat()->isWeb2Mode && std::ranges::none_of(store->GetTeams()->entries, isMine);
}

static void CheckWeb2Mode() {
    if (HomeScene::OffersFreeTeam()) UIManager::Instance()->Show(ViewNames::ChooseYourClass);
}

void HomeScene::OnFirstFrame() {
    HomeEvents::AddListener(HomeEventId::OnSetDefaultMyTeamEntry, this, [] { FetchMainTeamEquipments(); });
    // It stays open through battles.
    const auto events = ServerEvents::Instance();
    if (events->stream.GetState() == EventStream::State::Closed) events->Connect();
    FetchTeams();
    if (GameServerAPI::Store()->GetMyVexos()->items.empty()) MyVexosLoader::Instance()->Fetch();
    DelegatedVexosLoader::Instance()->FetchQuietly(); // their owners may have taken them back
    FetchPossessions();
    Follow<SeasonInfo>(this, &HomeScene::BeginSeason);
    StartRoutine(AwaitSeason());
    ReopenLastStagePanel();
}

void HomeScene::OnFrame() {
    VerifiedTeam();
    BeginDay();
}

void HomeScene::BeginDay() {
    const Date end = TimeLeft::NextMidnight();
    const Date last = std::exchange(LocalPlayerProfile::Instance()->dayEnd, end);
    if (last == end || last == Date()) return;
    FetchPossessions();
    GameServerAPI::DispatchNoWait(StoreActions::GetPlayerStats());
    GameServerAPI::DispatchNoWait(StoreActions::GetMiniTournament());
    const auto readQuests = [] { GameServerAPI::DispatchNoWait(StoreActions::Quest_GetList()); };
    GameServerAPI::DispatchNoWait(StoreActions::Quest_CheckIn(), {this, readQuests});
}

static bool IsSeasonOver() {
    const auto season = GameServerAPI::Store()->GetSeason();
    return season->IsValid() && TimeLeft::SecondsUntil(season->endAt) == 0;
}

Routine HomeScene::AwaitSeason() {
    while (true) {
        co_await Until(&IsSeasonOver);
        for (double pause = 5; IsSeasonOver(); pause *= 2) {
            GameServerAPI::DispatchNoWait(StoreActions::GetSeason());
            co_await Seconds(pause);
        }
    }
}

void HomeScene::BeginSeason() {
    const int now = GameServerAPI::Store()->GetSeason()->id;
    const int last = std::exchange(season, now);
    if (last == now || last == 0) return;
    using namespace StoreActions;
    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    for (const ActionPtr& action :
         {BattlePass_Get(), GetUserHighestTier(), GetMails(), GetPlayerStats(), GetUserTiers({me})}) {
        GameServerAPI::DispatchNoWait(action);
    }
    GuildService::GetSeason(true, false);
}

double HomeScene::GetRetryDelay(int failures) {
    constexpr double delays[] = {6, 12, 24, 48, 96};
    return delays[std::min<std::size_t>(failures, std::size(delays) - 1)];
}

void HomeScene::AskAgain(const ActionPtr& failed, int failures, const Callback<>& ask) {
    const bool isExpired = failed->error && failed->error->errorCode == 401;
    if (isExpired) return SignalHub::Emit(UnauthorizedErrorSignal{failed});
    const auto askForPlayer = [ask] {
        // The login may have expired meanwhile.
        if (ask && !GameServerAPI::Store()->GetLoginData()->userId.empty()) ask();
    };
    Later::Call(GetRetryDelay(failures), askForPlayer);
}

void HomeScene::FetchUntilAnswered(ActionPtr (*question)(), int failures) {
    const auto onAnswered = [this, question, failures](const ActionPtr& action) {
        if (!action->error) return;
        AskAgain(action, failures, {this, [=, this] { FetchUntilAnswered(question, failures + 1); }});
    };
    GameServerAPI::DispatchNoWait(question(), {this, onAnswered});
}

void HomeScene::FetchTeams() {
    if (AppFlags::FetchedMyTeams && !LocalPlayerProfile::Instance()->GetCommonData().myTeams.empty())
        return OnTeamsKnown();
    GameServerAPI::Dispatch(StoreActions::GetPlayerTeams(GameConstants::MaxTeams),
                            ActionCallback(this, &HomeScene::OnTeamsFetched));
}

void HomeScene::OnTeamsFetched(const ActionPtr& action) {
    if (action->error) return AskAgain(action, retry++, {this, &HomeScene::FetchTeams});
    AppFlags::FetchedMyTeams = true;
    retry = 0;
    // An answer without a list doesn't mean that the player has lost his teams.
    const auto teams = GameServerAPI::Store()->GetTeams();
    LocalPlayerProfile::Ids ids;
    for (const auto& [id, team] : teams->entries) ids.push_back(id);
    const auto profile = LocalPlayerProfile::Instance();
    if (std::ranges::find(ids, profile->GetCommonData().activeTeam) == ids.end())
        profile->SetVerifiedTeam("");
    profile->SyncTeams(ids);
    OnTeamsKnown();
}

void HomeScene::OnTeamsKnown() {
    areTeamsKnown = true;
    const auto profile = LocalPlayerProfile::Instance();
    const LocalPlayerProfile::CommonData& known = profile->GetCommonData();
    if (known.activeTeam.empty() && !known.myTeams.empty()) {
        profile->SetDefaultTeam(known.myTeams.front());
    } else {
        FetchMainTeamEquipments();
    }
    VerifiedTeam();
    FetchPlayerStats();
}

void HomeScene::FetchPlayerStats() {
    GameServerAPI::Dispatch(StoreActions::GetPlayerStats(),
                            ActionCallback(this, &HomeScene::OnPlayerStatsFetched));
}

void HomeScene::OnPlayerStatsFetched(const ActionPtr& action) {
    if (!action->error) {
        retry = 0;
        CheckWeb2Mode(); // only now the account's kind is known
    } else {
        AskAgain(action, retry++, {this, &HomeScene::FetchPlayerStats});
    }
}

void HomeScene::VerifiedTeam() {
    if (!areTeamsKnown || isVerifying) return;
    const auto profile = LocalPlayerProfile::Instance();
    if (!profile->GetVerifiedTeam().empty() && !AppFlags::RequestSyncCurrentTeam) return;
    const std::string& team = profile->GetCommonData().activeTeam;
    // What the server has refused is tested again when the player has changed it, which forgets the verdict.
    using enum VerifiedTeamStatus;
    const VerifiedTeamStatus last = profile->lastVerifiedTeamStatus;
    if (team.empty() || (last != Unknown && last != Valid)) return;

    isVerifying = true;
    TeamValidator::VerifyTeam(
        team, {this, [this, team](const std::optional<ApiError>& error, VerifiedTeamStatus status) {
                   OnTeamVerified(team, error, status);
               }});
}

void HomeScene::OnTeamVerified(const std::string& teamId, const std::optional<ApiError>& error,
                               VerifiedTeamStatus status) {
    isVerifying = false;
    const auto profile = LocalPlayerProfile::Instance();
    if (profile->GetCommonData().activeTeam != teamId) return; // the player has chosen another meanwhile

    profile->lastVerifiedTeamStatus = status;
    if (status == VerifiedTeamStatus::Valid) profile->SetVerifiedTeam(teamId);
    if (error) {
        Log::Warning("The team can't fight: {}", error->ToString());
        ToastHelper::Show(error->errorMessage);
    }
    if (status == VerifiedTeamStatus::Unknown) {
        isVerifying = true;
        Later::Call(GetRetryDelay(retry++), {this, [this] { isVerifying = false; }});
        return;
    }
    AppFlags::RequestSyncCurrentTeam = false;
    retry = 0;
}
