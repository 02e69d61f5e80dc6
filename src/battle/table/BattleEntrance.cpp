/*
 * Leads from a button to the battle scene by one of three routes: a battle of one's own, a
 * friend's battle, or a replay. Play and WatchFriend ask the game server where to go, connect
 * there, and Join until the header and first state have come; ReplayLatest downloads the messages
 * instead. Each route runs inside Lead and reports a failure by throwing. The live routes share
 * one connector and the header member, so they rely on Connect coming before Join.
 */
#include "battle/table/BattleEntrance.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "config/EnvironmentConfig.h"
#include "config/SceneNames.h"
#include "config/TrustedAddresses.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/net/Address.h"
#include "engine/net/WebRequest.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/battle/BattlePvPHistoriesData.h"
#include "models/battle/FriendsStatesData.h"
#include "models/creatures/TeamData.h"
#include "store/GameServerAPI.h"
#include "store/actions/MatchActions.h"
#include "store/actions/TeamActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <algorithm>
#include <stdexcept>

REFLECT(BattleEntrance, Component) {
    METHODS(FightChimeras, FightPlayer, Watch, Replay);
}

namespace {

/// Seconds that the server may take for each step on the way.
constexpr double patience = 30;

/// What the player is told instead.
[[noreturn]] void Fail(std::string_view textKey) {
    throw std::runtime_error(LocText::Get(textKey));
}

std::shared_ptr<RustBattleState> ReadFirstState(StateReader reader) {
    std::shared_ptr<BattleState> state;
    if (!ApplyStateOps(state, reader, true)) throw std::runtime_error("A battle has to begin with its state");
    return std::make_shared<RustBattleState>(state);
}
// Needs Join to have ended, as it dereferences the message without a check. It only peeks, so the
// message stays in the connector.
std::shared_ptr<RustBattleState> PeekFirstState() {
    return ReadFirstState(BattleBinaryMessage(*BattleConnectorV2::Instance()->PeekBinary()).Read());
}

} // namespace

Routine BattleEntrance::Lead(Routine way) {
    UIManager::Instance()->ShowLoading("battle");
    std::string problem;
    // A std::exception from any routine inside ends up here, so none of them has to take care of
    // the loading screen or the connection. The text is copied because the error is gone after the
    // catch block.
    try {
        co_await std::move(way);
    } catch (const std::exception& error) {
        problem = error.what();
    }
    UIManager::Instance()->HideLoading("battle");
    if (problem.empty()) co_return;
    BattleConnectorV2::Instance()->Disconnect(); // the next attempt needs a line that answers
    ToastHelper::Show(problem);
}

// The answer arrives in the action itself, so callers keep their pointer and read answer and
// apiUrl from it afterwards.
Routine BattleEntrance::Ask(ActionPtr action) {
    const Task<ActionPtr> asked = GameServerAPI::DispatchReducedAsync(action);
    co_await asked;
    if (action->error) throw std::runtime_error(action->error->errorMessage);
}

Routine BattleEntrance::Connect(std::string server, std::string namedBy) {
    const auto login = GameServerAPI::Store()->GetLoginData();
    TrustedAddresses::AddBattleServer(server, namedBy);
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    connector->Initialize(server, login->userId, login->gameToken);
    const double end = Clock::RealTime() + patience;
    co_await Until(
        [&] { return connector->IsAuthorized() || connector->IsTerminated() || Clock::RealTime() > end; });
    if (!connector->IsAuthorized()) Fail("locid.mm.connectfailed");
}

Routine BattleEntrance::Join(BattleRequestMessage request) {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    // Drops the header of an earlier attempt, which would otherwise count as this battle's. An
    // answer to a request sent just before Join isn't lost, since answers are only read in the
    // loop below.
    header.reset();
    connector->SendRequest(request);
    const double end = Clock::RealTime() + patience;
    // The header and the state may come in either order. Both have to arrive within one span of 30
    // seconds, which starts anew after Connect's.
    while (!header || !connector->PeekBinary()) {
        co_await NextFrame();
        if (connector->IsTerminated() || Clock::RealTime() > end) Fail("locid.mm.connectfailed");
        // Takes all waiting answers in one frame. The header is only requested here once the
        // server reports game_started; routes that don't start a game have to request it
        // themselves.
        while (const auto response = connector->PopJson()) {
            if (!response->succeeded) throw std::runtime_error(response->error);
            if (response->Is(BattleServerMessageType::game_started))
                connector->SendRequest(BattleRequestFactory::GetGameInfo());
            if (response->Is(BattleRequestType::get_game_info))
                header = BattleGameInfo::FromJson(response->jData);
        }
    }
}

// The stage has to be pushed before the scene loads, because BattleTable chooses its processor by
// it in its first frame.
void BattleEntrance::Enter(const std::shared_ptr<CardBattleStage>& stage) {
    Locator<CardRegistry>::Instance()->ClearBattleCards();
    LocalPlayerProfile::Instance()->PushCardBattleStage(stage);
    Main::LoadScene(SceneNames::CardBattle);
}

Routine BattleEntrance::Play(std::string mode) {
    const ActionPtr states = StoreActions::MyStates();
    co_await Ask(states);
    const MyStatesData mine = MyStatesData::FromJson(states->answer).value_or(MyStatesData());
    const bool isBack = mine.state == MMState::InGamePvP || mine.state == MMState::InGamePvE;
    if (isBack) {
        // The running battle decides, not the button: after a press for "pve", a battle in "pvp"
        // still gets a PvP stage.
        mode = mine.mode;
        co_await Connect(mine.connection, *states->apiUrl);
        BattleConnectorV2::Instance()->SendRequest(BattleRequestFactory::GetGameInfo());
        co_await Join(BattleRequestFactory::GetCurrentRoundLog());
    } else {
        const ActionPtr teams = StoreActions::GetPlayerTeams(20);
        co_await Ask(teams);
        const auto known = GameServerAPI::Store()->GetTeams();
        if (known->entries.IsEmpty()) Fail("locid.message.team.validation.failed");
        // The keys of the teams are their ids as text. A key that doesn't begin with a number
        // makes stoi throw, which Lead reports.
        const int team = std::stoi(known->entries.begin()->first);
        const ActionPtr ticket =
            mode == "pve" ? StoreActions::QueuePvE(team, 1) : StoreActions::QueuePvP(team);
        co_await Ask(ticket);
        co_await Connect(ticket->answer["connection"].Text(), *ticket->apiUrl);
        co_await Join(BattleRequestFactory::StartGame(mode));
    }
    if (mode == "pve") {
        Enter(std::make_shared<PvEBattleStage>(PeekFirstState(), header));
    } else {
        Enter(std::make_shared<PvPBattleStage>(PeekFirstState(), header));
    }
}

Routine BattleEntrance::WatchFriend() {
    const ActionPtr states = StoreActions::FriendsStates();
    co_await Ask(states);
    const auto friends = FriendsStatesData::FromJson(states->answer).value_or(FriendsStatesData()).friends;
    const auto found =
        std::ranges::find_if(friends, [](const auto& one) { return !one.second.serverIp.empty(); });
    if (found == friends.end()) Fail("locid.battle.nobody");

    const auto [player, state] = *found;
    co_await Connect(state.serverIp, *states->apiUrl);
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    connector->SendRequest(BattleRequestFactory::RequestView(player));
    connector->SendRequest(BattleRequestFactory::GetGameInfo());
    co_await Join(BattleRequestFactory::GetFirstLog());
    Enter(std::make_shared<PvPBattleStage>(PeekFirstState(), header));
}

Routine BattleEntrance::ReplayLatest() {
    const ActionPtr history = StoreActions::GetPvPBattlesHistory(0, 20);
    co_await Ask(history);
    const auto known = GameServerAPI::Store()->GetBattleHistories();
    // Without a battle there is no stage for Enter; the home stage is pushed instead, and
    // BattleTable then makes a replay processor without data from here.
    if (known->battles.empty()) {
        Locator<CardRegistry>::Instance()->ClearBattleCards();
        LocalPlayerProfile::Instance()->PushHomeStage();
        Main::LoadScene(SceneNames::CardBattle);
        co_return;
    }
    const auto& battle = known->battles.front();
    const auto request = std::make_shared<WebRequest>("GET", EnvironmentConfig::BattleReplayPrefix +
                                                                 Address::Fill("/{}", {battle->uuid}));
    request->Send();
    co_await Until([&] { return request->IsDone(); });
    if (!request->HasSucceeded()) throw std::runtime_error(request->Answer().error);
    const std::string& messages = request->Answer().bytes;
    // The first state is read from the start of the download, and the whole of it goes along for
    // the replay.
    Enter(std::make_shared<CardBattleReplayStage>(ReadFirstState(StateReader(messages)), *battle, messages));
}
