/*
 * Disturbs the start of the game with failing requests, a full disk, closed questions and
 * differing clocks, and checks what the player sees and what is still saved. The tests bring the
 * game to a known state, cause the mishap and start again, so the login and the preferences carry
 * over between starts. TroubleTest repeats one table of faults for several request paths.
 */
#include "WayIn.h"

#include "engine/data/Date.h"
#include "startup/RemoteConfigController.h"
#include "ui/widgets/texts/MaintenancePopup.h"

#include <SDL_hints.h>
#include <signal.h>
#include <sys/resource.h>

namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

/// Errors and other mishaps while the player starts the game
class MishapsTest : public WayIn {
protected:
    // Tests a single point of the object, and a point exactly on the edge counts as outside.
    static bool IsOnScreen(const std::string& id) {
        const Vec2 place = PlaceOf(*Find(id)), size = Stage::GetSize();
        return place.x > 0 && place.y > 0 && place.x < size.x && place.y < size.y;
    }
};

/// Simulates a full disk: while it exists, files can't grow.
struct FullDisk {
    FullDisk() {
        // By default this signal ends the process when a file exceeds the limit. When it is
        // ignored, the write just fails with an error.
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &usual);
        // Only the soft limit becomes 0. The hard limit stays, because an ordinary process
        // couldn't raise it again in the destructor.
        const rlimit nothing{0, usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &nothing);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &usual); }

    rlimit usual = {};
};

/// The parameter is the path whose requests fail.
class TroubleTest : public MishapsTest, public testing::WithParamInterface<const char*> {};

TEST_P(TroubleTest, IsReportedAndGoneAfterARetry) {
    StartSignedIn();
    // Kept for comparison, since a failed start mustn't sign the player out.
    const std::string token = Token();
    // The status matters only for the "status" fault. Lost connections, unreadable answers and
    // error codes each need a text that fits.
    const struct {
        const char* fault;
        int status;
        const char* text;
    } cases[] = {
        {"close", 0, "check your connection"},
        {"behead", 0, "check your connection"},
        {"cut", 0, "check your connection"},
        {"nonsense", 0, "on our side"},
        {"page", 0, "on our side"},
        {"status", 500, "on our side"},
        {"status", 404, "A fault on request"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.fault);
        Break(GetParam(), one.fault, one.status);
        Start();
        ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
        // An error page from the server mustn't reach the popup as markup, nor fill it with a long
        // text.
        EXPECT_THAT(TextOf("messageText"), AllOf(HasSubstr(one.text), Not(HasSubstr("<p>"))));
        EXPECT_LT(TextOf("messageText").size(), 500u);
        EXPECT_TRUE(IsOnScreen("ok") && IsOnScreen("cancel"));
        Mend();
        Tap("ok", 2);
        ASSERT_TRUE(IsAtHome());
        EXPECT_EQ(Token(), token);
    }
}

// Three paths with seven faults each make 21 failed starts.
INSTANTIATE_TEST_SUITE_P(, TroubleTest,
                         testing::Values("/content/vexo-app-config", "/content/maintenance",
                                         "/players/me/stats"));

TEST_F(MishapsTest, OffersAChoiceAfterALongWait) {
    StartSignedIn();
    // Clears the log, so that only requests of the next start are counted.
    Mend();
    Break("/players/me/stats", "status", 500, 0.3);
    Start();
    ASSERT_TRUE(RunFramesUntil([] {
        // Each frame adds a second of test time, so the short delay of the answer is a long wait
        // for the client. It then has to ask the player instead of trying again by itself.
        Clock::AddTestTime(1); // so that the client's clock runs faster than the server's
        return TopView() == ViewNames::CommonConfirmPopup;
    }));
    EXPECT_THAT(Asked("/v1/players/me/stats"), testing::SizeIs(1)) << "there was no silent retry";
}

TEST_F(MishapsTest, QuittingAtTheLanguageQuestionRepeatsIt) {
    Start();
    ASSERT_TRUE(Sees(ViewNames::SelectLanguage));
    // An unanswered question must come back. After Return the choice is saved, and the third start
    // goes straight to the login.
    Start();
    ASSERT_TRUE(Sees(ViewNames::SelectLanguage));
    Press(Key::Return);
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    Start();
    EXPECT_TRUE(Sees(ViewNames::LoginPanel));
}

TEST_F(MishapsTest, ClosingTheLanguageQuestionUsesTheDeviceLanguage) {
    SDL_SetHint(SDL_HINT_PREFERRED_LOCALES, "es_ES"); // SDL may read LANG only when it starts
    Start({"-token", AccountToken()});
    EXPECT_TRUE(Sees(ViewNames::SelectLanguage));
    SDL_SetHint(SDL_HINT_PREFERRED_LOCALES, nullptr);
    Press(Key::Escape);
    ASSERT_TRUE(IsAtHome());
    EXPECT_EQ(LocalizationManager::CurrentLocale(), "es");
    // Closing the question used Spanish for that start but saved no choice, so it is asked again.
    Start();
    EXPECT_TRUE(Sees(ViewNames::SelectLanguage));
}

TEST_F(MishapsTest, AFullDiskDoesntBringBackThePreviousPlayer) {
    StartSignedIn();
    const std::string before = GameServerAPI::Store()->GetLoginData()->userId;
    {
        // Covers only the sign-in of the second player. The disk works again at the end of this
        // block, before the next start.
        const FullDisk disk;
        Start({"-token", AccountToken("curious@practice.test")});
        ASSERT_TRUE(IsAtHome());
        EXPECT_NE(GameServerAPI::Store()->GetLoginData()->userId, before);
        Preferences::SetInt("played", 1);
        Preferences::Save();
    }
    // The new login couldn't be saved. The game must ask for one now and not fall back to the
    // account in `before`.
    Start();
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    EXPECT_EQ(Preferences::GetInt("played"), 1);
}

TEST_F(MishapsTest, IgnoresASavedUnsafeConfigurationAddress) {
    EnvironmentConfig::Profile = "production";
    Preferences::SetText(RemoteConfigController::OverrideRemoteConfigKey(), "http://unsafe.test/config.json");
    // There is no further check: the test passes if the sign-in succeeds although that address is
    // saved.
    StartSignedIn();
}

TEST_F(MishapsTest, MaintenanceUsesTheServersClock) {
    StartSignedIn();
    const std::int64_t now = Date::Now().Seconds();
    const Json window{{"from", now - 3600}, {"to", now + 3600}, {"message", "Back soon"}};
    server.Command("config", Json{{"maintenance", {{"sm", window}}}}.ToText());
    // Shifts the server's clock by a day. The window reaches only an hour to either side of the
    // device's time, so for the server it isn't now, and the game must start.
    Break("/content/maintenance", "clock", 0, 86400);
    Start();
    EXPECT_TRUE(IsAtHome());
}

} // namespace
