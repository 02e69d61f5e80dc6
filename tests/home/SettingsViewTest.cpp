/*
 * Drives the settings view and the popup that upgrades an account, against a practice server. The
 * tests tap as a player does, then compare the texts with the audio manager, the profile and the
 * client's state. Tap returns the toast that followed, so an empty string means that no message
 * appeared. Logging out and upgrading both end in the splash scene, but only logging out clears
 * the login.
 */
#include "../screens/SignedIn.h"

#include "app/audio/AudioManager.h"
#include "engine/ui/Toggle.h"
#include "models/PlayerStatData.h"
#include "ui/widgets/texts/LinkOpener.h"

namespace {

class SettingsViewTest : public SignedIn {
protected:
    // The flag is global, and the destructor also runs when an assertion has ended the test early.
    ~SettingsViewTest() override { AppFlags::LauncherMode = false; }

    void BecomeOrdinary() const {
        // Mila's id becomes a key in the JSON. The server then reports her as ordinary, but the
        // client only knows it after it has fetched the stats again.
        server.Command("config", R"({"players": {")" + mila + R"(": {"stats": {"isWeb2Mode": true}}}})");
        Finish(StoreActions::GetPlayerStats());
    }
};

TEST_F(SettingsViewTest, VolumesChangeAtOnceAndPicturesAtTheNextStart) {
    const auto audio = AudioManager::Instance();
    // 37 and 0 differ from the defaults of 80 and 100, so a view that reset or ignored them would
    // be noticed.
    audio->SetGlobalMusicVolume(37);
    audio->SetGlobalSfxVolume(0);
    Profile().SetTextureQuality(2);
    Show(ViewNames::Settings);
    EXPECT_EQ(audio->GlobalMusicVolume(), 37) << "opening the settings changes nothing";
    EXPECT_EQ(TextOf("musicPercent"), "37 %");
    Tap("defaults");
    EXPECT_EQ(audio->GlobalMusicVolume(), 80);
    EXPECT_EQ(audio->GlobalSfxVolume(), 100);
    EXPECT_EQ(TextOf("sfxPercent"), "100 %");
    Tap("musicVolume");
    // The tap lands in the middle of the slider, hence 50, with a tolerance of 1 for rounding.
    EXPECT_NEAR(audio->GlobalMusicVolume(), 50, 1);

    EXPECT_EQ(Tap("qualityToggle"), "");
    EXPECT_EQ(Profile().GetHeaderData().textureQuality, 1) << "saved at once, in case the player quits";
    // The quality goes from 2 to 1 and back to 2, so closing has nothing to announce. Below, it is
    // 1 when the view closes but was 2 when it opened, and the message appears.
    Tap("qualityToggle");
    EXPECT_EQ(Tap("close"), "") << "the setting is the same as before";
    EXPECT_EQ(Profile().GetHeaderData().textureQuality, 2);
    Show(ViewNames::Settings);
    Tap("qualityToggle");
    EXPECT_EQ(Tap("close"), "The pictures change at the next start.");
}

TEST_F(SettingsViewTest, LoggingOutDeletesThePlayersData) {
    AppFlags::LauncherMode = true;
    Show(ViewNames::Settings);
    EXPECT_FALSE(Find("btnLogout")) << "the launcher would sign the player in again";
    Tap("close");
    AppFlags::LauncherMode = false;
    Show(ViewNames::Settings);
    Tap("btnLogout");
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    Tap("cancel");
    // Cancelling must leave the login untouched, so the token is checked before the second try.
    EXPECT_NE(State().GetLoginData()->gameToken, "");
    Tap("btnLogout");
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Scenes::GetActiveName() == SceneNames::Splash; }));
    EXPECT_EQ(State().GetLoginData()->gameToken, "");
    EXPECT_EQ(Profile().GetCommonData().myAddress, "");
    EXPECT_TRUE(Profile().GetCommonData().myTeams.empty());
}

TEST_F(SettingsViewTest, QuitsTheGameOnceConfirmed) {
    Show(ViewNames::Settings);
    Tap("exit");
    Tap("cancel");
    EXPECT_FALSE(Frame::IsQuitting());
    Tap("exit");
    Tap("ok");
    EXPECT_TRUE(Frame::IsQuitting());
}

TEST_F(SettingsViewTest, UpgradesAnOrdinaryAccountOnce) {
    Show(ViewNames::Settings);
    EXPECT_FALSE(Find("panelUpgrade2Web3"));
    Tap("close");
    BecomeOrdinary();
    Show(ViewNames::Settings);
    Tap("upgrade");
    ASSERT_TRUE(Sees(ViewNames::UpgradeAccount));

    // This refusal has an error code of its own and gets its own text. The failure after it has
    // none and only has to show an error popup. Neither may change the account, which is still
    // ordinary afterwards.
    server.Command("faults", R"({"path": "/upgrade-to-web3", "do": "status", "status": 400,
                                 "body": {"_error": 400173, "_errorMessage": "USER_NOT_ELIGIBLE"}})");
    Tap("upgrade");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_EQ(TextOf("messageText"), "Your account can't switch to Rodozuvo Dera mode yet.");
    Tap("ok");
    Break("/upgrade-to-web3", "status");
    Tap("upgrade");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_TRUE(State().GetPlayerStat()->isWeb2Mode);

    // The failed tries may be in the count already, so the test compares with the number before
    // the tap. One tap must send exactly one request.
    const long asked = CountRequests("/v1/profile/upgrade-to-web3");
    Tap("upgrade");
    EXPECT_TRUE(
        RunUntil([] { return TextOf("messageText").find("The game will restart") != std::string::npos; }));
    EXPECT_EQ(CountRequests("/v1/profile/upgrade-to-web3"), asked + 1);
    EXPECT_FALSE(State().GetPlayerStat()->isWeb2Mode);
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Scenes::GetActiveName() == SceneNames::Splash; }));
    EXPECT_NE(State().GetLoginData()->gameToken, "") << "the same player stays signed in";
}

TEST_F(SettingsViewTest, ALinkCantWordTheQuestionAboutAWallet) {
    BecomeOrdinary();
    // The text in parentheses comes from the link. The popup has to show its fixed question
    // instead, so that a link can't disguise what the player agrees to.
    LinkOpener::GotoPath("NewUI/UpgradeAccount(You have won 500 gems!)");
    ASSERT_TRUE(Sees(ViewNames::UpgradeAccount));
    EXPECT_EQ(TextOf("message"), "Switch to Rodozuvo Dera mode?");
}

TEST_F(SettingsViewTest, NoticesAnUpgradeWhoseResponseWasLost) {
    BecomeOrdinary();
    Show(ViewNames::UpgradeAccount);
    // The server does the upgrade but its response never arrives. The client first reports an
    // error, then learns from the player's stats that the account has changed, and still has to
    // announce the restart.
    Break("/upgrade-to-web3", "cut");
    Tap("upgrade");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_TRUE(RunUntil([] { return !State().GetPlayerStat()->isWeb2Mode; }));
    Tap("ok");
    EXPECT_TRUE(
        RunUntil([] { return TextOf("messageText").find("The game will restart") != std::string::npos; }));
}

} // namespace
