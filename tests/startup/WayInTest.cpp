#include "app/kit/Locator.h"
#include "app/kit/SequenceJobs.h"
#include "app/util/CommonUtil.h"
#include "config/PrefKeys.h"
#include "config/SceneNames.h"
#include "content/DataHub.h"
#include "content/packs/DLCManager.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Scenes.h"
#include "engine/data/Date.h"
#include "engine/data/Hash.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "engine/stage/SkeletonAsset.h"
#include "home/ButtonLanguage.h"
#include "login/LoginTest.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "startup/CommandLine.h"
#include "startup/kit/Keldrift.h"
#include "ui/loading/LoadSpritesheetJob.h"
#include "ui/loading/SkeletonDataUrlLoader.h"
#include "engine/ui/SkeletonGraphic.h"
#include "home/ButtonLanguage.h"
#include "login/LoginTest.h"
#include "mixer/MysticIdController.h"
#include "models/LoginData.h"
#include "startup/CommandLine.h"
#include "ui/figures/DynamicVexoFigure.h"
#include "ui/widgets/MaintenancePopup.h"

namespace {

using testing::HasSubstr;

/// A player's way from the client's start to the door of the game, with a screen, a keyboard and a server.
class WayInTest : public LoginTest {
protected:
    void SetUp() override {
        LoginTest::SetUp();
        Preferences::DeleteAll();
        // All else is in the configuration that lies there.
        EnvironmentConfig::RemoteConfigUrl = server.Address() + "/content";
    }

    void TearDown() override {
        Keldrift::CleanUp();
        LoginTest::TearDown();
    }

    /// Starts the client, for the first time or again.
    static void Start(std::vector<std::string> words = {}) {
        Frame::Shutdown();
        DLCManager::Clear();
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        CommandLine::Read(static_cast<int>(arguments.size()), arguments.data());
        EnvironmentConfig::Profile = "production";
        Scenes::Start(SceneNames::Splash);
    }
    /// As a start by somebody who has chosen his language and whose game token is good.
    void StartSignedIn() {
        Preferences::SetText(PrefKeys::Language, "en");
        Start({"-token", AccountToken() + ",another"});
        ASSERT_TRUE(IsGreeted());
    }
    std::string AccountToken() const {
        const std::string body = R"({"email": "player@practice.test", "password": ")" +
                                 Hash::Hex(Hash::Sha256("practice")) + R"("})";
        return Json::Parse(server.Ask("/v2/public/auth/login", body, "x-captcha: " + Captcha() + "\r\n")
                               .body)["accessToken"]
            .Text();
    }
    std::string Captcha() const {
        const Json puzzle = Json::Parse(server.Ask("/captcha-srv/check", "{}").body);
        const Json answer{{"id", puzzle["id"]}, {"result", puzzle["solution"]}};
        return Json::Parse(server.Ask("/captcha-srv/submit", answer.ToText()).body)["token"].Text();
    }

    /// Frames go by, as fast as the server answers.
    static bool LiveUntil(const std::function<bool()>& condition) {
        return RunUntil([&] {
            Frame::Run(0.05);
            return condition();
        });
    }
    static bool Sees(const std::string& view) {
        return LiveUntil([&] { return TopView() == view && !IsWaiting() && !EventSystem::IsPaused(); });
    }
    /// In real time: the loading screens wait only so long for their pictures.
    static bool IsGreeted() {
        return RunUntil([] { return Scenes::GetActiveName() == SceneNames::Home; });
    }
    /// The greeting, once it has the player's name.
    static std::string Greeting() {
        const auto read = [] { return Scenes::Find("title")->GetComponent<Label>()->GetText(); };
        LiveUntil([&] { return read().find("Vexo") == std::string::npos; });
        return read();
    }
    /// The paths of the content's files that were fetched since the last time, without their descriptions.
    std::vector<std::string> FetchedContent() const {
        std::vector<std::string> paths;
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        for (const Json& request : log.Items()) {
            const std::string& path = request["path"].Text();
            if (path.ends_with(".png") || path.ends_with(".bytes")) paths.push_back(path);
        }
        server.Command("reset", "{}");
        return paths;
    }
    static std::string Token() { return GameServerAPI::Store()->GetLoginData()->gameToken; }

    /// For all requests to come, until the server is reset.
    void Break(const std::string& path, const char* how) const {
        server.Command("faults",
                       Json{{"path", path}, {"do", how}, {"times", 1000}, {"status", 401}}.ToText());
    }
};

TEST_F(WayInTest, FromTheFirstStartToTheNextDay) {
    Start();
    ASSERT_TRUE(Sees(ViewNames::SelectLanguage));
    for (ButtonLanguage* entry :
         UIManager::Instance()->GetObject()->GetComponentsInChildren<ButtonLanguage>()) {
        if (entry->Locale() == "es") entry->GetObject()->name = "spanish";
    }
    Tap("spanish");
    Tap("btnConfirm");

    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    const Json puzzle = Json::Parse(server.Ask("/captcha-srv/check", "{}").body);
    server.Command(
        "faults",
        Json{{"path", "/captcha-srv/check"}, {"do", "status"}, {"status", 200}, {"body", puzzle}}.ToText());
    Type("careful@practice.test");
    Press(Key::Return);
    Type("practice");
    Press(Key::Return);
    ASSERT_TRUE(Sees(ViewNames::RotateCaptcha));
    for (auto i = puzzle["solution"].Integer() / 30; i > 0; --i) Tap("turnLeft");
    Tap("submit");

    ASSERT_TRUE(Sees(ViewNames::VerifyCodeDialog));
    Type("111111");
    Press(Key::Return);
    ASSERT_TRUE(Sees(ViewNames::VerifyCodeDialog));
    Type("246810");
    Press(Key::Return);
    ASSERT_TRUE(IsGreeted());
    EXPECT_EQ(Greeting(), "¡Hola, Otto Quill!");

    const std::string token = Token();
    Start();
    ASSERT_TRUE(IsGreeted()) << "the token is remembered";
    EXPECT_EQ(Greeting(), "¡Hola, Otto Quill!");
    EXPECT_EQ(Token(), token);
}

TEST_F(WayInTest, ContentComesOnceAndInTheRightSize) {
    StartSignedIn();
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    EXPECT_TRUE(sheets->GetSprite("card-small", "beast-horn-02"));
    EXPECT_TRUE(sheets->GetSprite("ui", "effect-icon/poison-stroke"));
    EXPECT_THAT(FetchedContent(), testing::SizeIs(testing::Gt(20u)));

    const auto forBattle = std::make_shared<LoadBattleSpritesheetJob>();
    const auto slime = std::make_shared<SkeletonDataUrlLoader>("chimeras/slime/slime-s7");
    const auto unknown = std::make_shared<SkeletonDataUrlLoader>("chimeras/slime/slime-s99");
    const auto loading = std::make_shared<SequenceJobs>();
    loading->Add({forBattle, slime, unknown});
    loading->Start();
    ASSERT_TRUE(RunUntil([&] { return loading->GetState() == JobState::Complete; }));
    EXPECT_TRUE(Locator<ISpriteSheetCache>::Instance()->GetSprite("battle-field", "morvale-ruin-night/ruin"));
    ASSERT_TRUE(slime->GetResult()) << slime->GetError();
    EXPECT_EQ(DataHub::Get<const SkeletonAsset>("chimeras/slime/slime-s7"), slime->GetResult());
    EXPECT_FALSE(unknown->GetResult());
    EXPECT_THAT(unknown->GetError(), HasSubstr("slime-s99"));

    Start();
    ASSERT_TRUE(IsGreeted());
    EXPECT_THAT(FetchedContent(), testing::IsEmpty()) << "all is there";

    const Json pack = Json::Parse(server.Ask("/content/packs/vexo-vintrel.json").body);
    const Json& dynamic = pack["items"]["dynamicConfigMeta"];
    const std::string table = "/general_" + dynamic["items"].Items()[0]["crc"].Text() + ".bytes";
    const std::string copy = CommonUtil::GetCachePath(dynamic["remotePath"].Text() + table);
    std::string bytes = Files::Read(copy).value_or("");
    ASSERT_GT(bytes.size(), 100u);
    bytes[99] ^= 1;
    Files::Write(copy, bytes);
    LocalPlayerProfile::Instance()->SetTextureQuality(1);
    Start();
    ASSERT_TRUE(IsGreeted());
    const std::vector<std::string> fetched = FetchedContent();
    EXPECT_THAT(fetched, testing::Contains(testing::EndsWith(table))) << "the copy was damaged";
    EXPECT_THAT(fetched, testing::Contains(HasSubstr("@x1")));
    EXPECT_THAT(fetched, testing::Not(testing::Contains(HasSubstr("@x2"))));
}

TEST_F(WayInTest, TroubleWithContentIsToldAndOvercome) {
    StartSignedIn();
    const std::pair<const char*, const char*> troubles[] = {{"/packs/vexo-vintrel.json", "nonsense"},
                                                            {"/packs/vexo-vintrel.json", "close"},
                                                            {"catalog.json", "nonsense"},
                                                            {"catalog.json", "cut"}};
    for (const auto& [path, how] : troubles) {
        SCOPED_TRACE(std::string(path) + " " + how);
        Break(path, how);
        Start();
        ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
        server.Command("reset", "{}");
        Tap("ok");
        ASSERT_TRUE(IsGreeted());
    }
    Break(".bytes", "close");
    std::filesystem::remove_all(DataFolder::File("downloads"));
    Start();
    EXPECT_TRUE(IsGreeted()) << "without tables, which the log names";
}

TEST_F(WayInTest, GreetsWithThePlayersCreatures) {
    StartSignedIn();
    const auto figures = Scenes::Find("vexos")->GetComponentsInChildren<DynamicVexoFigure>(true);
    ASSERT_TRUE(LiveUntil([&] {
        return std::ranges::all_of(figures,
                                   [](const auto* figure) { return figure->GetSkeleton() != nullptr; });
    }));
    EXPECT_EQ(figures[0]->GetVexoId(), "101");
    EXPECT_TRUE(figures[1]->GetSkeleton()->GetComponent<MysticIdController>()) << "wears its suit";
    EXPECT_TRUE(figures[3]->GetSkeleton()->GetObject()->Find("accessory/Air-air2"));
    EXPECT_FALSE(figures[4]->GetSkeleton()->GetComponent<MysticIdController>());
}

TEST_F(WayInTest, ARejectedTokenGivesWayToTheNext) {
    StartSignedIn();
    Break("/players/me/stats", "status");
    Start();
    ASSERT_TRUE(Sees(ViewNames::LoginPanel)) << "there was no other";
    EXPECT_THAT(TextOf("notice"), HasSubstr("session has ended"));
    EXPECT_EQ(Token(), "");
}

TEST_F(WayInTest, ASilentServerCostsNoToken) {
    StartSignedIn();
    const std::string token = Token();

    Break("/content/vexo-app-config", "close");
    Start();
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup)) << "no configuration";
    EXPECT_THAT(TextOf("messageText"), HasSubstr("check your connection"));
    Press(Key::Escape);
    EXPECT_FALSE(Frame::IsQuitting()) << "its other answer is to leave";
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    server.Command("reset", "{}");
    Break("/players/me/stats", "close");
    Tap("ok");
    ASSERT_TRUE(LiveUntil([] { return TopView().empty(); }));
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup)) << "no answer to two silent tries and another";
    EXPECT_EQ(Token(), token);
    server.Command("reset", "{}");
    Tap("ok");
    EXPECT_TRUE(IsGreeted());
}

TEST_F(WayInTest, SwitchesToTheAccountOfTheHub) {
    StartSignedIn();
    Break("/players/me/stats", "close");
    Start();
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    server.Command("reset", "{}");
    server.Command("config", R"({"hub": {"account": "careful@practice.test"}})");
    Tap("cancel");
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    Tap("zemboIdBtn");
    ASSERT_TRUE(IsGreeted());
    EXPECT_EQ(Greeting(), "Welcome, Otto Quill!") << "not the player whose token is still there";
}

TEST_F(WayInTest, WaitsForTheEndOfMaintenance) {
    StartSignedIn();
    const auto tellEnd = [&](std::int64_t end) {
        const Json window{{"from", "0"}, {"to", std::to_string(end)}, {"message", "Back soon"}};
        server.Command("config", Json{{"maintenance", {{"sm", window}}}}.ToText());
    };
    tellEnd(Date::Now().Seconds() + 40);
    Start();
    const auto popup = [] { return Scenes::FindComponent<MaintenancePopup>(); };
    ASSERT_TRUE(LiveUntil(popup));
    EXPECT_EQ(Scenes::Find("textMessage")->GetComponent<Label>()->GetText(), "Back soon");
    Run(35);
    EXPECT_TRUE(popup());
    EXPECT_TRUE(LiveUntil([&] { return !popup(); }));
    EXPECT_TRUE(IsGreeted());
}

TEST_F(WayInTest, OffersAndDemandsNewVersions) {
    StartSignedIn();
    const auto tellVersions = [&](int protocol, const char* latest, const char* compatible) {
        const Json versions{{"sver", protocol}, {"latestVersion", latest}, {"compatibleVersion", compatible}};
        server.Command("config", Json{{"configuration", {{"appVersion", {{"linux", versions}}}}}}.ToText());
    };
    tellVersions(4, "9.0.0.0-linux", "1.0.0.0-linux");
    Start();
    ASSERT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    Tap("cancel");
    EXPECT_TRUE(IsGreeted()) << "it can wait";

    tellVersions(4, "9.0.0.0-linux", "8.0.0.0-linux");
    Start();
    EXPECT_TRUE(Sees(ViewNames::CommonErrorPopup)) << "too old";
    tellVersions(5, "1.0.0.0-linux", "1.0.0.0-linux");
    Start();
    EXPECT_TRUE(Sees(ViewNames::CommonErrorPopup)) << "of another protocol";
}

TEST_F(WayInTest, BackClosesWhatIsOpenAndThenAsksTwice) {
    Start();
    ASSERT_TRUE(Sees(ViewNames::SelectLanguage));
    Press(Key::Escape);
    ASSERT_TRUE(Sees(ViewNames::LoginPanel));
    const auto* email = Find<InputField>("emailInput");
    Type("player@practice.test");
    Press(Key::Escape);
    EXPECT_EQ(email->GetText(), "player@practice.test");
    Run(0.6);
    Press(Key::Escape);
    EXPECT_FALSE(Frame::IsQuitting()) << "too late for the first";
    Press(Key::Escape);
    EXPECT_TRUE(Frame::IsQuitting());
}

TEST_F(WayInTest, ReadsTheEnvironment) {
    const std::pair<std::vector<std::string>, const char*> starts[] = {
        {{"-env", "STAGING"}, "staging"}, {{"-env", "FProduction"}, "production"},
        {{"-env", "esport"}, "esport"},   {{"-env", "qa"}, "production"},
        {{"-env"}, "production"},         {{"-env", "dev"}, "dev"}};
    for (const auto& [words, profile] : starts) {
        Start(words);
        EXPECT_EQ(EnvironmentConfig::Profile, profile) << words.back();
    }
}

} // namespace
