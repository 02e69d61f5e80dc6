/*
 * Tests the states of the matchmaking one at a time, without a network or a listener. Enter
 * creates a state on the shared data. The state queues its requests there, the test takes them out
 * and places finished actions among the active ones, and the next Tick reads these and returns the
 * state to go to. Nothing switches the state by itself, so after a Tick that returns another type
 * the test goes on with the same object until it calls Enter again. Results meant for the next
 * state, such as the connection, the start command and the retry delay, are checked in the shared
 * data, which outlives the state.
 */
#include "matchmaking/states/MatchMakingState.h"

#include "../store/AnsweredStoreTest.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "localization/LocalizationManager.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/FriendsStatesData.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum MatchMakingStateType;
using Playing = RemotePlayerState;
using Type = StoreActionType;

/// Tests states without a MatchMakingListener. The test answers their requests itself.
class StatesTest : public AnsweredStoreTest {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    }
    // The state goes first, while the test clock it was created with is still in use.
    void TearDown() override {
        state.reset();
        Clock::UseDeviceTime();
    }

    // Only the state is replaced. The shared data keeps its contents, so a test can check what one
    // state leaves for the next, and has to clear it where that would disturb.
    void Enter(MatchMakingStateType type) {
        state = MatchMakingState::Create(type, shared);
        state->OnEnter();
    }
    /// Removes and returns the types of all queued requests.
    std::vector<Type> TakeRequests() {
        std::vector<Type> types;
        for (; !shared.pendingActions.empty(); shared.pendingActions.pop_front())
            types.push_back(static_cast<Type>(shared.pendingActions.front()->action->actionType));
        return types;
    }
    // Imitates a finished request. A text the action can't parse gives it an error with status
    // 500, as a failed response would. The state doesn't see the action until its next Tick.
    void Answer(const ActionPtr& action, const std::string& text) {
        action->isDone = true;
        if (!action->TakeResponse(text)) action->error = ApiError::Create(500, text);
        shared.activeActions.push_back(std::make_shared<PendingMatchAction>(action));
    }
    /// Answers MyStates with `mine`, and returns the next state.
    MatchMakingStateType TickWithState(const std::string& mine) {
        Answer(StoreActions::MyStates(), mine);
        return state->Tick();
    }
    static std::string StateOf(const std::string& name, const std::string& mode = "") {
        return Json{{"state", name}, {"data", {{"mode", mode}, {"connection", "ws://b"}}}}.ToText();
    }

    // Declared before the state, which works on this data and so has to be destroyed before it.
    MatchMakingSharedData shared;
    std::unique_ptr<MatchMakingState> state;
};

TEST_F(StatesTest, ResumesFromEachServerState) {
    const struct {
        const char* name;
        const char* mode;
        MatchMakingStateType next;
        Playing playing;
        // By default, a case expects neither a start command nor a further request.
        const char* start = "";
        std::vector<Type> requests = {};
    } cases[] = {
        {"idle", "", Idle, Playing::Idle},
        {"queuing", "coliseum", Connected, Playing::Queueing, "", {Type::DeleteTicketAssignment}},
        {"queuing", "pve", Error, Playing::Queueing},
        {"queued", "pve", JoinGame, Playing::BattleingPvE, "start_pve"},
        {"queued", "tower", JoinGame, Playing::BattleingTower, "start_tower"},
        {"queued", "bracket", JoinGame, Playing::BattleingBracket, "start_bracket"},
        {"queued", "challenge", JoinGame, Playing::BattleingPvP, "start_challenge"},
        {"queued", "pvp", PvPExiting, Playing::BattleingPvP},
        {"challenging", "", None, Playing::Challengeing, "", {Type::CancelChallenge}},
        {"challenged", "", None, Playing::Challenged, "", {Type::ConfirmChallenge}},
        {"in_game_pvp", "", JoinGame, Playing::BattleingPvP},
        {"in_game_pve", "", JoinGame, Playing::BattleingPvE},
        {"in_game_pve", "tower", JoinGame, Playing::BattleingTower},
        {"viewing", "", RequestingWatchFriendPvP, Playing::WatchingPvP},
        {"knitting", "", Waiting, Playing::Unknown},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(std::string(one.name) + " " + one.mode);
        shared = {};
        // Leftovers of an earlier battle are planted here. Resuming has to remove them, or a
        // player who returns to a running battle would send the start command of the old one.
        shared.jStartGameData = {{}, {{"type", "of an earlier battle"}}};
        shared.requestingMatch = MMRequest();
        Enter(Connected);
        EXPECT_EQ(state->Tick(), Connected);
        EXPECT_THAT(TakeRequests(), ElementsAre(Type::MyStates));
        EXPECT_EQ(TickWithState(StateOf(one.name, one.mode)), one.next);
        EXPECT_EQ(shared.myRemotePlayerState, one.playing);
        EXPECT_EQ(TakeRequests(), one.requests);
        EXPECT_FALSE(shared.requestingMatch);
        if (one.next != JoinGame) continue;
        EXPECT_EQ(shared.connectionIp, "ws://b");
        // Queued battles still have to be started, so they need the command of their mode. Battles
        // already in progress are only rejoined and must leave no command behind.
        const std::string start = shared.jStartGameData ? shared.jStartGameData->data["type"].Text() : "";
        EXPECT_EQ(start, one.start);
    }
}

TEST_F(StatesTest, RetriesToLeaveAQueueAtGrowingIntervals) {
    // Each round enters a new state, so the number of failures has to be kept in the shared data.
    // The delay grows by 5 seconds per failure, from 0 up to the limit of 25, which the last two
    // rounds both reach.
    for (const double delay : {0, 5, 10, 15, 20, 25, 25}) {
        Enter(Connected);
        EXPECT_EQ(TickWithState(StateOf("queuing", "pvp")), Connected);
        Answer(StoreActions::DeleteTicketAssignment("pvp"), "no");
        EXPECT_EQ(state->Tick(), None);
        EXPECT_EQ(shared.delayCheckMyStates, delay);
    }
    // A normal answer resets the delay, so a later failure starts again without waiting.
    Enter(Connected);
    EXPECT_EQ(TickWithState(StateOf("idle")), Idle);
    EXPECT_EQ(shared.delayCheckMyStates, 0);
}

TEST_F(StatesTest, InvalidAnswersEndEachStateWithAnError) {
    shared.requestingMatch = {.matchMode = MMRequest::MatchMode::PvE};
    for (const auto type : {Connected, Idle, Waiting, Challenging, RequestingCampain}) {
        for (const char* text : {"", "[]", "what?"}) {
            SCOPED_TRACE(fmt::format("{}: {}", NameOf(type), text));
            Enter(type);
            // This state doesn't look at MyStates until the challenge itself is confirmed, so that
            // answer has to come first for the invalid one to be read.
            if (type == Challenging) Answer(StoreActions::CreateChallenge(1, "otto", 4, true), "{}");
            state->Tick();
            const bool isTicket = type == RequestingCampain;
            Answer(isTicket ? StoreActions::QueuePvE(1, 1) : StoreActions::MyStates(), text);
            EXPECT_EQ(state->Tick(), Error);
            EXPECT_NE(state->GetFailure().cause, "");
            EXPECT_NE(state->GetFailure().message, "");
        }
    }
}

TEST_F(StatesTest, IdleStatePollsAtIntervals) {
    Answer(StoreActions::MyStates(), StateOf("queued"));
    Enter(Idle);
    EXPECT_EQ(state->Tick(), Idle) << "the answer is from before the state was entered";
    EXPECT_THAT(TakeRequests(), ElementsAre(Type::MyStates));
    // More than one interval has passed, yet the first request is still unanswered, so no second
    // one may be queued. Once the answer is there, the overdue request follows at the next Tick.
    Clock::AddTestTime(16);
    EXPECT_EQ(state->Tick(), Idle);
    EXPECT_THAT(TakeRequests(), IsEmpty()) << "only one request at a time";
    EXPECT_EQ(TickWithState(StateOf("idle")), Idle);
    EXPECT_EQ(state->Tick(), Idle);
    EXPECT_THAT(TakeRequests(), ElementsAre(Type::MyStates));
    // The last request was sent at 16 seconds and it is now 30. After 14 seconds no new one is
    // due, so the interval is longer than that, but not longer than the 16 seconds above.
    Clock::AddTestTime(14);
    EXPECT_EQ(TickWithState(StateOf("idle")), Idle);
    EXPECT_EQ(state->Tick(), Idle);
    EXPECT_THAT(TakeRequests(), IsEmpty());
    EXPECT_EQ(TickWithState(StateOf("queued")), Connected);
}

TEST_F(StatesTest, RejectsChallengesWithoutATeam) {
    const std::string challenge =
        R"({"state": "challenged", "data": {"friendID": "otto", "artifactLevel": 2}})";
    Enter(Idle);
    // Without a default team the player couldn't fight, so the challenge is answered at once and
    // never shown. With a team, the same answer leads to ResponseChallenge and fills in the shared
    // data that state needs.
    EXPECT_EQ(TickWithState(challenge), None);
    EXPECT_THAT(TakeRequests(), ElementsAre(Type::ConfirmChallenge));
    LocalPlayerProfile::Instance()->SetDefaultTeam("12");
    EXPECT_EQ(TickWithState(challenge), ResponseChallenge);
    EXPECT_EQ(shared.challengeTarget, "otto");
    EXPECT_EQ(shared.artifactLevel, 2);
}

TEST_F(StatesTest, IdleStateKnowsFriendStates) {
    const auto list = [](const std::string& id, const char* name) {
        return R"({"_items": [{"playerID": ")" + id + R"(", "state": ")" + name + R"("}]})";
    };
    Enter(Idle);
    Answer(StoreActions::FriendStates("anna"), list("anna", "idle"));
    state->Tick();
    // The server's spelling of the ID differs in case, but the friend must still be found as
    // "otto". The answer for one friend is added to those already known, so "anna" stays.
    Answer(StoreActions::FriendStates("otto"), list("OTTO", "in_game_pvp"));
    state->Tick();
    ASSERT_TRUE(state->FindFriend("anna"));
    EXPECT_EQ(state->FindFriend("otto")->state, MMState::InGamePvP);
    Answer(StoreActions::FriendStates("mila"), list("mila", "in_game_tower"));
    state->Tick();
    EXPECT_TRUE(state->FindFriend("mila")->isOnline) << "players in a battle are online";
    // An invalid list must not erase what is known.
    Answer(StoreActions::FriendsStates(), "what?");
    state->Tick();
    EXPECT_TRUE(state->FindFriend("anna"));
    // A valid list of all friends replaces the known states, so "anna", who isn't in it, is
    // dropped.
    Answer(StoreActions::FriendsStates(), list("otto", "idle"));
    state->Tick();
    EXPECT_FALSE(state->FindFriend("anna"));
}

TEST_F(StatesTest, ChallengesLastUntilAnsweredOrWithdrawn) {
    // Brings a new state to the point where the server has confirmed the challenge and reports it
    // as pending. The three endings below start from there.
    const auto challenge = [&] {
        shared.requestingMatch = {.matchMode = MMRequest::MatchMode::Challenge, .challengee = "otto"};
        Enter(Challenging);
        EXPECT_THAT(TakeRequests(), ElementsAre(Type::CreateChallenge));
        EXPECT_EQ(state->Tick(), Challenging);
        EXPECT_THAT(TakeRequests(), IsEmpty()) << "no polling before the challenge is confirmed";
        Answer(StoreActions::CreateChallenge(1, "otto", 4, true), "{}");
        EXPECT_EQ(state->Tick(), Challenging);
        EXPECT_THAT(TakeRequests(), ElementsAre(Type::MyStates));
        EXPECT_EQ(TickWithState(StateOf("challenging")), Challenging);
    };
    challenge();
    EXPECT_EQ(TickWithState(StateOf("queued", "challenge")), JoinGame);
    EXPECT_EQ(shared.jStartGameData->data["type"].Text(), "start_challenge");
    challenge();
    // The server doesn't say why a challenge ended. If the player is idle again without having
    // withdrawn it, that counts as not accepted.
    EXPECT_EQ(TickWithState(StateOf("idle")), Error);
    EXPECT_EQ(state->GetFailure().cause, "Request Timeout");
    EXPECT_EQ(state->GetFailure().message, "Your challenge wasn't accepted.");
    challenge();
    // The first call queues the cancellation and returns true. The second finds it already under
    // way and returns false, so just one request is sent.
    EXPECT_TRUE(state->Abort());
    EXPECT_FALSE(state->Abort());
    EXPECT_THAT(TakeRequests(), ElementsAre(Type::CancelChallenge));
    EXPECT_EQ(TickWithState(StateOf("idle")), Challenging) << "no error, since the player has withdrawn it";
    // The state ends with the answer to the cancellation and not with the idle state above, so no
    // cancellation is still open when the next state begins.
    Answer(StoreActions::CancelChallenge(), "");
    EXPECT_EQ(state->Tick(), None);
}

TEST_F(StatesTest, ConnectingClearsTheCaptcha) {
    const Json answer{{"block", "b"}, {"puzzle", "p"}};
    shared.captchaInfo = CaptchaInfo::FromJson(answer);
    EXPECT_EQ(shared.captchaInfo->block + shared.captchaInfo->puzzle, "bp");
    // The answer contains no number of remaining tries, and -1 keeps that apart from 0.
    EXPECT_EQ(shared.captchaInfo->remainingTimes, -1);
    Enter(Connected);
    EXPECT_FALSE(shared.captchaInfo);
}

TEST_F(StatesTest, EachModeHasItsOwnTicketAndStartCommand) {
    using enum MMRequest::MatchMode;
    // Modes against an opponent wait in PvPLobby, while the others go straight to JoinGame. Both
    // kinds of tournament share a start command but use different tickets, and a sandbox battle
    // starts like PvP but has its own player state.
    const struct {
        MMRequest::MatchMode mode;
        MatchMakingStateType requesting;
        Type request;
        MatchMakingStateType next;
        const char* start;
        Playing playing;
    } cases[] = {
        {PvE, RequestingCampain, Type::QueuePvE, JoinGame, "start_pve", Playing::BattleingPvE},
        {PvP, Requesting, Type::QueuePvP, PvPLobby, "start_pvp", Playing::BattleingPvP},
        {Coliseum, Requesting, Type::ColiseumQueue, PvPLobby, "start_colosseum", Playing::BattleingPvP},
        {UserTournament, Requesting, Type::TournamentQueue, PvPLobby, "start_tournament",
         Playing::BattleingPvP},
        {MiniTournament, Requesting, Type::MiniTournamentQueue, PvPLobby, "start_tournament",
         Playing::BattleingPvP},
        {Sandbox, Requesting, Type::SandboxQueue, PvPLobby, "start_pvp", Playing::BattleingSandbox},
        {Tower, RequestingTower, Type::QueueTower, JoinGame, "start_tower", Playing::BattleingTower},
        {Bracket, RequestingBracket, Type::QueueBracket, JoinGame, "start_bracket",
         Playing::BattleingBracket},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.start);
        shared.requestingMatch = {.matchMode = one.mode};
        Enter(one.requesting);
        ASSERT_EQ(shared.pendingActions.size(), 1u);
        // The action is kept before TakeRequests empties the queue, so the answer below goes to
        // the very request the state sent and not to a new one of the same type.
        const ActionPtr ticket = shared.pendingActions.front()->action;
        EXPECT_THAT(TakeRequests(), ElementsAre(one.request));
        EXPECT_EQ(state->Tick(), one.requesting);
        Answer(ticket, R"({"connection": "ws://b"})");
        EXPECT_EQ(state->Tick(), one.next);
        EXPECT_EQ(shared.connectionIp, "ws://b");
        EXPECT_EQ(shared.jStartGameData->data["type"].Text(), one.start);
        EXPECT_EQ(shared.myRemotePlayerState, one.playing);
    }
}

} // namespace
