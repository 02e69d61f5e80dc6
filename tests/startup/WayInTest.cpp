/*
 * Starts the whole client again and again and checks which view the player meets on the way from
 * the splash scene to the home screen. A test usually signs in, changes the practice server's
 * faults or configuration, calls Start() and waits with Sees() or IsAtHome(). Start() keeps the
 * preferences, so a token, language or environment from an earlier start still counts, and only
 * SetUp() deletes them. Faults stay until they are used up or mended, so a test has to end them
 * before it expects the client to get through.
 */
#include "WayIn.h"

#include "config/AppFlags.h"
#include "config/EnvironmentProfiles.h"
#include "config/PrefKeys.h"
#include "engine/data/Date.h"
#include "engine/platform/Preferences.h"
#include "home/ButtonLanguage.h"
#include "ui/widgets/texts/MaintenancePopup.h"

namespace {

using testing::HasSubstr;

/// Runs once with all requests in the store's queue, and once with requests that run at the same time.
class WayInTest : public WayIn, public testing::WithParamInterface<bool> {
protected:
    // The base class comes first, since it prepares the server that Mend() talks to. Mend() then
    // sets the mode of this run before any client starts.
    void SetUp() override {
        WayIn::SetUp();
        Mend();
    }
    // Hides the base class's version and sets the mode again after the reset, so that a test can
    // mend in the middle without losing it. With the parameter true, dispatchNoWait is "false" and
    // requests are queued.
    void Mend() const {
        WayIn::Mend();
        const Json common{{"dispatchNoWait", GetParam() ? "false" : "true"}};
        server.Command("config", Json{{"configuration", {{"config", {{"common", common}}}}}}.ToText());
    }
};

TEST_P(WayInTest, SignsInAndRemembersThePlayer) {
    Start();
    ASSERT_TRUE(Sees(ViewNames::SelectLanguage));
    for (ButtonLanguage* entry :
         UIManager::Instance()->GetObject()->GetComponentsInChildren<ButtonLanguage>()) {
        // Tap() finds a widget by its name, so the entry for Spanish gets a name of its own.
        if (entry->Locale() == "es") entry->GetObject()->name = "spanish";
    }
    Tap("spanish");
    Tap("btnConfirm");

    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    const Json puzzle = Json::Parse(server.Ask("/captcha-srv/check", "{}").body);
    // The server now gives the client the same puzzle that the test has just read, so the test
    // knows the solution.
    server.Command(
        "faults",
        Json{{"path", "/captcha-srv/check"}, {"do", "status"}, {"status", 200}, {"body", puzzle}}.ToText());
    Type("careful@practice.test");
    Press(Key::Return);
    Type("practice");
    Press(Key::Return);
    ASSERT_TRUE(Sees(ViewNames::RotateCaptcha));
    // One tap turns the picture by 30, so a solution of 90 takes three taps.
    for (auto i = puzzle["solution"].Integer() / 30; i > 0; --i) Tap("turnLeft");
    Tap("submit");

    ASSERT_TRUE(Sees(ViewNames::VerifyCodeDialog));
    // A wrong code must bring the dialog back, ready for the right one.
    Type("111111");
    Press(Key::Return);
    ASSERT_TRUE(Sees(ViewNames::VerifyCodeDialog));
    Type("246810");
    Press(Key::Return);
    ASSERT_TRUE(IsAtHome());
    EXPECT_EQ(Player(), "Otto Quill");
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "es");

    const std::string token = Token();
    EXPECT_EQ(Preferences::GetText(PrefKeys::MyAddress), GameServerAPI::Store()->GetLoginData()->userId);
    // No token is passed this time, so the client can only use what it has stored.
    Start();
    ASSERT_TRUE(IsAtHome()) << "the token is remembered";
    EXPECT_EQ(Player(), "Otto Quill");
    EXPECT_EQ(Token(), token);
}

TEST_P(WayInTest, ARejectedTokenLeadsToTheLoginScreen) {
    StartSignedIn();
    // Break() answers with status 401 unless told otherwise, and does so often enough to outlast
    // any retries.
    Break("/players/me/stats", "status");
    Start();
    ASSERT_TRUE(Sees(ViewNames::LoginPanel)) << "there was no other token";
    EXPECT_THAT(TextOf("notice"), HasSubstr("session has ended"));
    EXPECT_EQ(Token(), "");
}

TEST_P(WayInTest, KnowsWhetherThePlayerHasAWallet) {
    // The flag starts with the opposite value, so that the check below proves that signing in has
    // set it.
    AppFlags::IsZemboIdEnabled = false;
    StartSignedIn();
    EXPECT_TRUE(AppFlags::IsZemboIdEnabled);
    const std::string mila = GameServerAPI::Store()->GetLoginData()->userId;
    // An empty primaryAddress in the profile stands for a player without a wallet. The flag is
    // still true from the first start, so the second one has to clear it.
    server.Command("config", Json{{"players", {{mila, {{"profile", {{"primaryAddress", ""}}}}}}}}.ToText());
    StartSignedIn();
    EXPECT_FALSE(AppFlags::IsZemboIdEnabled) << "the next player has no wallet";
}

TEST_P(WayInTest, OnlyAnExplainedBanRejectsTheToken) {
    StartSignedIn();
    const std::string token = Token();
    // Restarts the client with a server that refuses the player's stats three times. After that
    // the fault is used up, which lets "ok" succeed below without a call of Mend().
    const auto refuse = [&](const Json& body) {
        server.Command("faults", Json{{"path", "/players/me/stats"},
                                      {"times", 3},
                                      {"do", "status"},
                                      {"status", 403},
                                      {"body", body}}
                                     .ToText());
        Start();
    };
    refuse(Json::Object());
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup)) << "a 403 without a reason comes from the network";
    EXPECT_EQ(Token(), token);
    Tap("ok");
    ASSERT_TRUE(IsAtHome());

    // The same status with a message is final: the text is shown to the player, and the token is
    // dropped.
    refuse({{"_errorMessage", "Too many owls. Come back on Monday."}});
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    EXPECT_EQ(TextOf("notice"), "Too many owls. Come back on Monday.");
    EXPECT_EQ(Token(), "");
}

TEST_P(WayInTest, AServerFailureKeepsTheToken) {
    StartSignedIn();
    const std::string token = Token();

    Break("/content/vexo-app-config", "close");
    Start();
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup)) << "no configuration";
    EXPECT_THAT(TextOf("messageText"), HasSubstr("check your connection"));
    Press(Key::Escape);
    EXPECT_FALSE(Frame::IsQuitting()) << "the popup ignores Escape, since its other choice is to quit";
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    // The configuration has to work again before the stats can fail, because the client asks for
    // it first. Mending after Break() would end the new fault too.
    Mend();
    Break("/players/me/stats", "close");
    Tap("ok");
    // Waits until the old popup is gone. Otherwise the next line could find that one and pass
    // before the retries have failed.
    ASSERT_TRUE(RunFramesUntil([] { return TopView().empty(); }));
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup)) << "the request and two silent retries failed";
    EXPECT_EQ(Token(), token);
    Mend();
    Tap("ok");
    EXPECT_TRUE(IsAtHome());
}

TEST_P(WayInTest, SwitchesToTheHubsAccount) {
    StartSignedIn();
    Break("/players/me/stats", "close");
    Start();
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    Mend();
    // The hub now answers for another account than the one whose token is stored, so the player's
    // name shows which of the two was used.
    server.Command("config", R"({"hub": {"account": "careful@practice.test"}})");
    Tap("cancel");
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    Tap("zemboIdBtn");
    ASSERT_TRUE(IsAtHome());
    EXPECT_EQ(Player(), "Otto Quill") << "not the player of the stored token";
}

TEST_P(WayInTest, WaitsForTheEndOfMaintenance) {
    StartSignedIn();
    const auto tellEnd = [&](std::int64_t end) {
        const Json window{{"from", "0"}, {"to", std::to_string(end)}, {"message", "Back soon"}};
        server.Command("config", Json{{"maintenance", {{"sm", window}}}}.ToText());
    };
    // The end is 40 seconds ahead, so the popup must still be there after the 35 seconds below and
    // then close without a tap.
    tellEnd(Date::Now().Seconds() + 40);
    Start();
    const auto popup = [] { return Scenes::FindComponent<MaintenancePopup>(); };
    ASSERT_TRUE(RunFramesUntil(popup));
    EXPECT_EQ(Scenes::Find("textMessage")->GetComponent<Label>()->GetText(), "Back soon");
    Run(35);
    EXPECT_TRUE(popup());
    EXPECT_TRUE(RunFramesUntil([&] { return !popup(); }));
    EXPECT_TRUE(IsAtHome());
}

TEST_P(WayInTest, OffersOrRequiresNewVersions) {
    StartSignedIn();
    // Sets the protocol, the newest version and the oldest one that may still play, for the Linux
    // client only.
    const auto tellVersions = [&](int protocol, const char* latest, const char* compatible) {
        const Json versions{{"sver", protocol}, {"latestVersion", latest}, {"compatibleVersion", compatible}};
        server.Command("config", Json{{"configuration", {{"appVersion", {{"linux", versions}}}}}}.ToText());
    };
    tellVersions(4, "9.0.0.0-linux", "1.0.0.0-linux");
    Start();
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    Tap("cancel");
    EXPECT_TRUE(IsAtHome()) << "the update is optional";

    tellVersions(4, "9.0.0.0-linux", "8.0.0.0-linux");
    Start();
    EXPECT_TRUE(Sees(ViewNames::CommonErrorPopup)) << "this version is too old";
    // The versions alone would let this client in, so the error can only come from protocol 5
    // instead of 4.
    tellVersions(5, "1.0.0.0-linux", "1.0.0.0-linux");
    Start();
    EXPECT_TRUE(Sees(ViewNames::CommonErrorPopup)) << "the protocol has changed";
}

TEST_P(WayInTest, BackClosesViewsAndQuitsWhenPressedTwice) {
    Start();
    ASSERT_TRUE(Sees(ViewNames::SelectLanguage));
    Press(Key::Escape);
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    const auto* email = Find<InputField>("emailInput");
    Type("player@practice.test");
    Press(Key::Escape);
    EXPECT_FALSE(email->IsFocused()) << "the first Escape only ends typing";
    Press(Key::Escape);
    Run(0.6);
    // Comes 0.6 seconds after the last press, too late to quit, but counts as the first press of a
    // new pair. Back completes that pair at once.
    Press(Key::Escape);
    EXPECT_FALSE(Frame::IsQuitting()) << "the two presses were too far apart";
    Press(Key::Back);
    EXPECT_TRUE(Frame::IsQuitting()) << "a phone's Back key counts like Escape";
}

TEST_P(WayInTest, EscapeDoesntQuitIfThereIsAConsole) {
    Start({"--console"});
    ASSERT_TRUE(Sees(ViewNames::SelectLanguage));
    Press(Key::Escape);
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    // Two presses are left after the typing has ended, which would quit a client without a
    // console.
    for (int i = 0; i < 3; ++i) Press(Key::Escape); // the first one only ends typing
    EXPECT_FALSE(Frame::IsQuitting());
    for (int i = 0; i < 2; ++i) Press(Key::Back);
    EXPECT_TRUE(Frame::IsQuitting()) << "Back doesn't open the console";
}

TEST_P(WayInTest, ReadsTheEnvironment) {
    // Capital letters don't matter, and an unknown or missing name ends in production.
    const std::pair<std::vector<std::string>, const char*> starts[] = {
        {{"-env", "STAGING"}, "staging"}, {{"-env", "FProduction"}, "production"},
        {{"-env", "esport"}, "esport"},   {{"-env", "qa"}, "production"},
        {{"-env"}, "production"},         {{"-env", "dev"}, "dev"}};
    // Start() sets the profile to production before it starts the splash scene, so each other
    // result shows that the scene has applied the argument.
    for (const auto& [words, profile] : starts) {
        Start(words);
        EXPECT_EQ(EnvironmentConfig::Profile, profile) << words.back();
    }
    EnvironmentProfiles::Save("dev");
    Start();
    EXPECT_EQ(EnvironmentConfig::Profile, "dev") << "a developer chose it in the last run";
    // An argument beats the saved choice, which would give "dev" again.
    Start({"-env", "production"});
    EXPECT_EQ(EnvironmentConfig::Profile, "production");
}

// The suffix tells the modes apart in the test names, as in ReadsTheEnvironment/Queued for the
// parameter true.
INSTANTIATE_TEST_SUITE_P(, WayInTest, testing::Bool(),
                         [](const auto& test) { return test.param ? "Queued" : "AtOnce"; });

} // namespace
