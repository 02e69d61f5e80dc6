/*
 * Starts the game against the practice server and follows content from the download to its users:
 * the sprite cache, the DataHub, the campaign data and the creature figures. Many tests sign in
 * once, change the server, the settings or the local files, and call Start() again, which finds
 * whatever the previous start left on the device. The server's request log tells which files were
 * really fetched. Reading it with FetchedContent() also clears it, so the order of these calls
 * matters.
 */
#include "WayIn.h"

#include "app/kit/Locator.h"
#include "app/kit/SequenceJobs.h"
#include "app/util/CommonUtil.h"
#include "content/DataHub.h"
#include "content/packs/DynamicConfigManager.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/assets/Assets.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "engine/stage/SkeletonAsset.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/SkeletonGraphic.h"
#include "mixer/MysticIdController.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/MorvaleCampaignData.h"
#include "store/actions/CreatureActions.h"
#include "ui/creatures/LivelyFigure.h"
#include "ui/figures/DynamicVexoFigure.h"
#include "ui/loading/LoadSpritesheetJob.h"
#include "ui/loading/SkeletonDataUrlLoader.h"

namespace {

using testing::HasSubstr;

/// Loads content after the player has signed in.
class ContentTest : public WayIn {
protected:
    /// Returns the paths of the content files that were downloaded since the last call, without JSON files.
    std::vector<std::string> FetchedContent() const {
        std::vector<std::string> paths;
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        for (const Json& request : log.Items()) {
            const std::string& path = request["path"].Text();
            if (path.ends_with(".png") || path.ends_with(".bytes")) paths.push_back(path);
        }
        // Clears the log for the next call, so it must come after the log was read. It also lifts
        // the faults that were set with Break().
        Mend();
        return paths;
    }
    /// Like IsAtHome, but first runs test time until the content is installed, since retries wait
    /// for some seconds.
    static bool IsAtHomeLater() {
        // The pack has to be known and nothing it requires may be left to fetch.
        const auto isInstalled = [] {
            return DLCManager::GetMetaData("vexo-vintrel") &&
                   DLCManager::FetchRequiredMetaStack({"vexo-vintrel"}).empty();
        };
        return RunFramesUntil(isInstalled) && IsAtHome();
    }
    /// Deletes all content, as on a new device.
    static void ForgetContent() {
        Files::List(DataFolder::Path()); // waits for files that are still being written
        // Only these two folders go. The saved login stays, so the next Start() can still reach
        // the home view.
        for (const char* folder : {"downloads", "assets"})
            std::filesystem::remove_all(DataFolder::File(folder));
    }
};

TEST_F(ContentTest, DownloadsContentOnceInTheRightQuality) {
    StartSignedIn();
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    EXPECT_TRUE(sheets->GetSprite("card-small", "beast-horn-02"));
    EXPECT_TRUE(sheets->GetSprite("ui", "effect-icon/poison-stroke"));
    // This also empties the log, so that the check after the second start counts new downloads
    // only.
    EXPECT_THAT(FetchedContent(), testing::SizeIs(testing::Gt(20u)));

    const auto forBattle = std::make_shared<LoadBattleSpritesheetJob>();
    const auto slime = std::make_shared<SkeletonDataUrlLoader>("chimeras/slime/slime-s7");
    const auto unknown = std::make_shared<SkeletonDataUrlLoader>("chimeras/slime/slime-s99");
    const auto loading = std::make_shared<SequenceJobs>();
    // The unknown skeleton is included on purpose: the sequence must still reach Complete, and the
    // failure shows only in that loader's missing result and its error text.
    loading->Add({forBattle, slime, unknown});
    loading->Start();
    ASSERT_TRUE(RunUntil([&] { return loading->GetState() == JobState::Complete; }));
    EXPECT_TRUE(Locator<ISpriteSheetCache>::Instance()->GetSprite("battle-field", "morvale-ruin-night/ruin"));
    ASSERT_TRUE(slime->GetResult()) << slime->GetError();
    // The loader also puts its result into the DataHub under the same path, and it has to be the
    // same object.
    EXPECT_EQ(DataHub::Get<const SkeletonAsset>("chimeras/slime/slime-s7"), slime->GetResult());
    EXPECT_FALSE(unknown->GetResult());
    EXPECT_THAT(unknown->GetError(), HasSubstr("slime-s99"));

    Start();
    ASSERT_TRUE(IsAtHome());
    EXPECT_THAT(FetchedContent(), testing::IsEmpty()) << "everything has been downloaded already";

    const Json pack = Json::Parse(server.Ask("/content/packs/vexo-vintrel.json").body);
    const Json& dynamic = pack["items"]["dynamicConfigMeta"];
    // The file name contains the checksum from the pack's list, and the local copy is stored under
    // the same name below the cache path.
    const std::string table = "/general_" + dynamic["items"].Items()[0]["crc"].Text() + ".bytes";
    const std::string copy = CommonUtil::GetCachePath(dynamic["remotePath"].Text() + table);
    std::string bytes = Files::Read(copy).value_or("");
    ASSERT_GT(bytes.size(), 100u);
    // Flips a single bit, so the size stays the same and only the content gives the damage away.
    // The size check above makes index 99 valid.
    bytes[99] ^= 1;
    Files::Write(copy, bytes);
    // The quality is lowered for the same start. One log then shows both effects: the damaged
    // table is fetched again, and textures come as @x1 and no longer as @x2.
    LocalPlayerProfile::Instance()->SetTextureQuality(1);
    Start();
    ASSERT_TRUE(IsAtHome());
    const std::vector<std::string> fetched = FetchedContent();
    EXPECT_THAT(fetched, testing::Contains(testing::EndsWith(table))) << "the copy was damaged";
    EXPECT_THAT(fetched, testing::Contains(HasSubstr("@x1")));
    EXPECT_THAT(fetched, testing::Not(testing::Contains(HasSubstr("@x2"))));
}

TEST_F(ContentTest, DownloadErrorsAreReportedAndCanBeRetried) {
    StartSignedIn();
    // An unreadable answer is blamed on the server, a broken connection on the player's network.
    // The paths go through the stages of a download: the pack's description, the catalog, the
    // tables and the textures.
    const struct {
        const char* path;
        const char* how;
        const char* text;
    } troubles[] = {{"/packs/vexo-vintrel.json", "nonsense", "on our side"},
                    {"/packs/vexo-vintrel.json", "close", "check your connection"},
                    {"catalog.json", "nonsense", "on our side"},
                    {"catalog.json", "cut", "check your connection"},
                    {"/spritesheets-atlas_", "close", "check your connection"},
                    {"/skeleton-datas_", "nonsense", "on our side"},
                    {"@x2.png", "close", "check your connection"}};
    const Log::Capture log;
    for (const auto& [path, how, text] : troubles) {
        SCOPED_TRACE(std::string(path) + " " + how);
        // Files that are already on the device wouldn't be requested again, and the fault would
        // never take effect.
        ForgetContent();
        Break(path, how);
        Start();
        ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
        EXPECT_THAT(TextOf("messageText"), HasSubstr(text));
        // For the first two rows the start fails before the installer opens, so it must be absent.
        // For "catalog.json" and the later rows it must be there.
        const bool isBefore = std::string_view(path).ends_with("vexo-vintrel.json");
        EXPECT_EQ(Scenes::Find("DLCInstallerView") == nullptr, isBefore)
            << "the installer is open only once the packs are known";
        // The fault has to be lifted before the tap, since "ok" repeats the download.
        Mend();
        Tap("ok");
        ASSERT_TRUE(IsAtHome());
    }
    EXPECT_FALSE(log.Contains("A task failed")) << "every error was handled";
}

TEST_F(ContentTest, ShowsALoadingCircleWhileWaitingForContent) {
    StartSignedIn();
    // Holding back the pack's description keeps the game in the loading scene for as long as the
    // test needs.
    Break("/packs/vexo-vintrel.json", "hold");
    Start();
    EXPECT_TRUE(RunFramesUntil([] { return Scenes::GetActiveName() == SceneNames::UpdateData; }));
    // The result isn't used, because the next line checks the same thing.
    RunFramesUntil([] { return Scenes::Find("loadingCircle"); });
    EXPECT_TRUE(Scenes::Find("loadingCircle"));
    // Lets the held answer go. The start must then continue without a tap.
    server.Command("release", "{}");
    EXPECT_TRUE(IsAtHome());
}

TEST_F(ContentTest, RetriesFailedDownloads) {
    StartSignedIn();
    // Removes the downloads of the first start from the log, because the files are counted below.
    Mend();
    const char* const files[] = {"/general_", "/localization_", "/skeleton-datas_", "/spritesheets-atlas_"};
    // The final 1 limits the fault to one request for each file. The first try fails and the
    // second succeeds, which makes exactly two log entries.
    for (const char* file : files) Break(file, "close", 0, 0, 1);
    ForgetContent();
    Start();
    ASSERT_TRUE(IsAtHomeLater());
    const std::vector<std::string> fetched = FetchedContent();
    for (const char* file : files) EXPECT_THAT(fetched, testing::Contains(HasSubstr(file)).Times(2));
    EXPECT_TRUE(Locator<ISpriteSheetCache>::Instance()->GetSprite("card-small", "beast-horn-02"));
    EXPECT_TRUE(DynamicConfigManager::GetFileData("vexo-vintrel/general/card-abilities"));

    // Without that limit the table keeps failing, and the player must get home all the same.
    Break("/general_", "close");
    ForgetContent();
    Start();
    EXPECT_TRUE(IsAtHomeLater()) << "missing tables are only logged";
}

TEST_F(ContentTest, TablesOfThePackAreInTheDataHub) {
    // Has to be set before the sign-in, since the tables are loaded during the start.
    server.Command("config",
                   R"({"packs": {"vexo-vintrel": {"files": {"general": {"battle-sounds": "towers"}}}}})");
    StartSignedIn();
    EXPECT_TRUE(DataHub::Get<DataHub::Text>("battle-sounds"));
    EXPECT_TRUE(DataHub::Get<DataHub::Text>("card-abilities"));
    EXPECT_FALSE(DataHub::Get<DataHub::Text>("battle-effects")) << "this pack has no such table";
}

TEST_F(ContentTest, DevelopersGetUnfinishedWorlds) {
    // Asks the Locator on every call, so that it sees the campaign data of the latest start.
    const auto findStage = [](int id) { return Locator<MorvaleCampaignData>::Instance()->FindStageById(id); };
    StartSignedIn();
    EXPECT_TRUE(findStage(1));
    EXPECT_FALSE(findStage(101));
    Preferences::SetText("dev-env", "dev");
    Start({"-env", "dev", "-token", AccountToken()});
    ASSERT_TRUE(IsAtHomeLater());
    // Checked again, because the unfinished worlds must be added to the usual ones and not replace
    // them.
    EXPECT_TRUE(findStage(1));
    EXPECT_TRUE(findStage(101));
}

TEST_F(ContentTest, PackagedMusicNeedsNoPack) {
    // Without links there are no packs to install, yet the catalog of the Assets still has to find
    // the music.
    server.Command("config", R"({"configuration": {"dlcLinks": null}})");
    StartSignedIn();
    ASSERT_TRUE(DLCManager::IsEmpty());
    ASSERT_TRUE(Locator<Assets>::Instance());
    EXPECT_THAT(Locator<Assets>::Instance()->Catalog().Locate("vintrel_musics/battletheme"),
                testing::SizeIs(1));
}

TEST_F(ContentTest, CreaturesCanBeBuiltFromTheContent) {
    StartSignedIn();
    const std::vector<std::string> ids{"101", "102", "103"};
    // The genes are loaded first, since the figures are built from the ids alone.
    Finish(StoreActions::GetVexosGenes(ids));
    SceneObject* canvas = SceneObject::CreateRect("canvas");
    canvas->AddComponent<Canvas>();
    canvas->AddComponent<CanvasScaler>();
    std::vector<DynamicVexoFigure*> figures;
    for (const std::string& id : ids) {
        SceneObject* place = SceneObject::CreateRect(id, canvas);
        figures.push_back(place->AddComponent<DynamicVexoFigure>());
        place->AddComponent<LivelyFigure>();
        figures.back()->SetData(id);
    }
    // The figures get their skeletons at different times, so the test waits for all three.
    ASSERT_TRUE(RunFramesUntil([&] {
        return std::ranges::all_of(figures,
                                   [](const auto* figure) { return figure->GetSkeleton() != nullptr; });
    }));
    EXPECT_TRUE(figures[1]->GetSkeleton()->GetComponent<MysticIdController>())
        << "this creature has a mystic suit";
    EXPECT_FALSE(figures[2]->GetSkeleton()->GetComponent<MysticIdController>());

    Stage::SetSize({1024, 768}); // while they are still moving to their positions
    // 20 frames of 0.05 seconds give the figures one second to settle. Afterwards each must be
    // less than one unit from its anchor, despite the new stage size.
    for (int i = 0; i < 20; ++i) Frame::Run(0.05);
    for (const auto* figure : figures)
        EXPECT_LT(figure->GetObject()->GetRectTransform()->GetAnchoredPosition().Length(), 1);
    // The stage is shared, so later tests need the usual size back.
    Stage::SetSize({1920, 1080});
}

} // namespace
