/*
 * Presses the arena button in the home scene while the matchmaking client is put into different
 * states, and checks the message, the client's state and the texts shown. The tests write
 * client->state directly and then tap or run frames, so the button has to react to whatever state
 * it finds. Most checks compare the text that Tap() returns, which is empty if there is no
 * message.
 */
#include "home/ArenaButton.h"

#include "HomeTest.h"
#include "models/PlayerStatData.h"

namespace {

using State = MatchMakingStateType;

class ArenaButtonTest : public HomeTest {
protected:
    // The search starts during later frames and not within the tap, so this runs frames until the
    // client is requesting.
    bool BeginsSearch() {
        return RunUntil([&] { return client->state == State::Requesting; });
    }

    static constexpr const char* connecting = "Connecting…";
};

TEST_F(ArenaButtonTest, OpensTheMatchmakingOrSaysWhyNot) {
    Open();
    for (const MatchMakingStateType resuming : {State::JoinGame, State::RequestingWatchFriendPvP}) {
        client->state = resuming;
        EXPECT_EQ(Tap("arena"), "Your battle is still on. Taking you back…");
    }
    client->state = State::Error;
    EXPECT_EQ(Tap("arena"), "Nobody is there.");
    EXPECT_EQ(client->state, State::None) << "the error is cleared once shown";
    client->state = State::Idle;
    Profile().SetDefaultTeam("");
    EXPECT_EQ(Tap("arena"), "You need a team to battle. Choose one first.");
    Profile().SetDefaultTeam("1");
    EXPECT_EQ(Tap("arena"), "");
    EXPECT_TRUE(BeginsSearch());
}

TEST_F(ArenaButtonTest, StartsTheSearchOnceTheClientIsReady) {
    Open();
    client->state = State::Waiting;
    EXPECT_EQ(Tap("arena"), connecting);
    // Seven seconds are longer than a press is remembered. When the client becomes idle after
    // that, no search may start by itself.
    for (int i = 0; i < 70; ++i) Frame::Run(0.1);
    client->state = State::Idle;
    for (int i = 0; i < 10; ++i) Frame::Run(0.1);
    EXPECT_EQ(client->state, State::Idle) << "the press has expired";

    client->state = State::Connected;
    EXPECT_EQ(Tap("arena"), connecting);
    UIManager::Instance()->Show(ViewNames::SelectLanguage);
    client->state = State::Idle;
    for (int i = 0; i < 10; ++i) Frame::Run(0.1);
    EXPECT_EQ(client->state, State::Idle) << "another screen is open";
    UIManager::Instance()->Hide(ViewNames::SelectLanguage);
    // The next tap has to wait until closing the other screen no longer pauses the input.
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));

    client->state = State::Connected;
    EXPECT_EQ(Tap("arena"), connecting);
    EXPECT_EQ(Tap("arena"), "") << "one toast is enough";
    client->state = State::Idle;
    EXPECT_TRUE(BeginsSearch());
}

TEST_F(ArenaButtonTest, IgnoresAnExpiredBan) {
    Open();
    client->state = State::Banned;
    client->banEnd = Date::Now().Seconds() + 100;
    EXPECT_EQ(Tap("arena"), "");
    // The ban ended a second ago, so the tap clears the state and starts connecting instead of
    // being ignored.
    client->banEnd = Date::Now().Seconds() - 1;
    EXPECT_EQ(Tap("arena"), connecting);
    EXPECT_EQ(client->state, State::None);
}

TEST_F(ArenaButtonTest, ShowsTheScore) {
    Open();
    ASSERT_TRUE(RunUntil([] { return TextOf("textArenaScore") == "1,240"; }));
    EXPECT_EQ(TextOf("textArenaDecayScore"), "12");
}

TEST_F(ArenaButtonTest, ShowsARunningSearch) {
    Open();
    for (const auto& [state, isSearching] : {std::pair(State::PvPLobby, true), {State::Idle, false}}) {
        client->state = state;
        Frame::Run();
        EXPECT_EQ(Find("searching") != nullptr, isSearching);
        EXPECT_EQ(Find("textArenaScore") != nullptr, !isSearching);
    }
}

TEST_F(ArenaButtonTest, NeedsATokenIfCaptchasAreEnabled) {
    Open();
    AppFlags::EnableCaptcha = true;
    EXPECT_EQ(Tap("arena"), "Connecting to data service...");
    // The flag is global and would otherwise change the tests that follow.
    AppFlags::EnableCaptcha = false;
}

} // namespace
