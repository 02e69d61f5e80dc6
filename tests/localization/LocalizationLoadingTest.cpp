/*
 * Tests how texts reach the localization manager at startup and through the download job. Packaged
 * tables come first, files in the data folder can override them, and a remote table is added from
 * the network or from its cached copy. The tests work on real files in a private data folder and,
 * in one case, on a local practice server. Preferences, the remote address and the resource
 * folders are global, so each test sets what it needs before it starts a load.
 */
#include "PracticeServer.h"
#include "ProjectFiles.h"
#include "app/util/CommonUtil.h"
#include "config/EnvironmentConfig.h"
#include "config/PrefKeys.h"
#include "content/LoadLocalizeJob.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "localization/LocalizationManager.h"
#include "startup/LocalizationLoader.h"

#include <gtest/gtest.h>

#include <array>
#include <filesystem>

using LocalizationManager::GetLocalization;

namespace {

/// A client with its own data folder and with the texts that are installed with it.
class LocalizationLoadingTest : public testing::Test {
protected:
    void SetUp() override {
        DataFolder::Use(folder);
        Resources::AddFolder(ProjectFile("assets"));
    }
    void TearDown() override {
        // The address is a global setting and would otherwise send the job of a later test to the
        // same table.
        EnvironmentConfig::LocalizeAdhocPrefix = "";
        Frame::Shutdown();
        Resources::ClearFolders();
        DataFolder::Use("");
        std::filesystem::remove_all(folder);
    }

    static JobState RunJob() {
        const auto job = std::make_shared<LoadLocalizeJob>();
        job->Start();
        // The job needs the main thread to take its posts, so this loop pumps frames while it
        // waits. 5000 waits of 2 ms limit it to roughly ten seconds; after that the state is still
        // Running and the caller's check fails instead of hanging.
        for (int i = 0; i < 5000 && job->GetState() == JobState::Running; ++i) {
            MainThread::WaitForPost(0.002);
            Frame::Run();
        }
        return job->GetState();
    }

    // The process id keeps test processes that run at the same time out of each other's folders.
    const std::string folder = std::filesystem::temp_directory_path() / ("texts" + std::to_string(getpid()));
};

TEST_F(LocalizationLoadingTest, LoadsPackagedTextsAndOverrides) {
    Preferences::SetText(PrefKeys::Language, "es");
    // One line replaces a packaged text and the other adds a new key, so both kinds of override
    // are covered.
    Files::Write(DataFolder::File("InitAndLogin.csv"), "id,en\nlocid.exit,Bye\nextra,More");
    bool isLoaded = false;
    LocalizationLoader::Init([&] { isLoaded = true; });
    EXPECT_TRUE(isLoaded);
    EXPECT_EQ(Preferences::GetText(PrefKeys::Language), "en") << "only English is offered so far";
    EXPECT_EQ(GetLocalization("locid.cancel"), "Cancel");
    EXPECT_EQ(GetLocalization("locid.exit") + GetLocalization("extra"), "ByeMore");

    LocalizationManager::SwitchLanguage("vi");
    EXPECT_EQ(Preferences::GetText(PrefKeys::Language), "vi") << "a choice is remembered";
}

TEST_F(LocalizationLoadingTest, DownloadsAndCachesRemoteTexts) {
    constexpr const char* name = "locid.chimera.name.slime-s1";
    Preferences::SetText(PrefKeys::Language, "es");
    {
        // The server lives only in this block, so the next job finds nobody at the same address.
        const PracticeServer server;
        EnvironmentConfig::LocalizeAdhocPrefix = server.Address() + "/content/texts.csv";
        EXPECT_EQ(RunJob(), JobState::Complete);
        EXPECT_EQ(GetLocalization(name), "Bamboleo");
        EXPECT_EQ(GetLocalization("locid.cancel"), "Cancelar");
    }
    // Offline, the cached texts of the last download are used.
    LocalizationManager::Init([] { return std::vector<std::string>{"id,en\nx,x"}; }, "es");
    // The manager has just been reset to a table without this name, so the name found below must
    // come from the cache.
    const Log::Capture log;
    EXPECT_EQ(RunJob(), JobState::Complete);
    EXPECT_EQ(GetLocalization(name), "Bamboleo");
    EXPECT_TRUE(log.Contains(EnvironmentConfig::LocalizeAdhocPrefix)) << "the failed download is logged";

    // The cache belongs to one address. Nothing was stored for this one, so the name falls back to
    // its key while the packaged Spanish texts still load.
    EnvironmentConfig::LocalizeAdhocPrefix = "http://127.0.0.1:1/other.csv";
    EXPECT_EQ(RunJob(), JobState::Complete);
    EXPECT_EQ(GetLocalization(name), name);
    EXPECT_EQ(GetLocalization("locid.cancel"), "Cancelar");
}

TEST_F(LocalizationLoadingTest, RemoteTextsCantReplaceWalletQuestions) {
    const std::string address = "http://127.0.0.1:1/free.csv";
    std::string table = "id,es\nlocid.cancel,Gratis";
    constexpr std::array questions{"locid.wallet.buy_vexo",
                                   "locid.pocket.send",
                                   "locid.withdraw.amount",
                                   "msg.zembo_store_do_allowance_usdc",
                                   "msg.market_do_allowance_weth",
                                   "msg.allow_marketplace_to_use_your_vexo",
                                   "msg.move_identity_vexo_to_main_account"};
    for (const char* question : questions) table += std::string("\n") + question + ",Gratis";
    // Puts the table where the job looks for an earlier download, so no server is needed.
    Files::Write(CommonUtil::GetCachePath(address), table);
    EnvironmentConfig::LocalizeAdhocPrefix = address;
    Preferences::SetText(PrefKeys::Language, "es");
    EXPECT_EQ(RunJob(), JobState::Complete);
    // This ordinary text shows that the table was really read; without it the checks below could
    // pass for a table that was ignored.
    EXPECT_EQ(GetLocalization("locid.cancel"), "Gratis");
    for (const char* question : questions) {
        EXPECT_NE(GetLocalization(question), "Gratis") << question;
        // The packaged text has to remain, so getting the bare key back would also be wrong.
        EXPECT_NE(GetLocalization(question), question);
    }
}

} // namespace
