/*
 * Drives the tower screen the way a player would, against a server whose answers the tests
 * prepare. A test first arranges data or failures, then shows the view and waits until the floor
 * detail has a title, because loading takes several frames. After that it taps, presses keys or
 * moves the server time and reads the visible texts. Requests for fights end up in a recording
 * client instead of a matchmaker, so tests can look at what was asked.
 */
#include "modes/tower/TowerHubView.h"

#include "app/Main.h"
#include "app/constants/ContentConfigKeys.h"
#include "app/util/LayoutUtil.h"
#include "config/EnvironmentConfig.h"
#include "content/DataHub.h"
#include "engine/ui/Toggle.h"
#include "modes/tower/FloorView.h"
#include "screens/SignedIn.h"
#include "store/actions/ModeActions.h"
#include "ui/keys/CursorManager.h"

#include <fstream>

namespace {

using MatchState = MatchMakingStateType;

/// Mila has won two of the lighthouse's three floors, the second only at its first difficulty. She has won
/// nothing in the belfry.
class TowerHubViewTest : public SignedIn {
protected:
    // Stores the request and switches to RequestingTower at once, so a second tap on the fight
    // button meets a client that is already busy.
    struct Matches : Client {
        void RequesteMatch(const MMRequest& request) override {
            asked.push_back(request);
            state = MatchState::RequestingTower;
        }
        std::vector<MMRequest> asked;
    };

    // The fixture's client and the one in the Locator must be the same object; otherwise the view
    // could send its requests to a client that the tests don't look at. The member has its initial
    // value before this body runs.
    TowerHubViewTest() {
        client = matches;
        Locator<IPlayerStateClient>::Set(std::shared_ptr<IPlayerStateClient>(matches));
    }

    // Missing and hidden parts both count as having no text, so this can be polled while the view
    // is still loading. A visible part needs a label in its tree.
    static std::string GetDetailText(const char* part) {
        SceneObject* detail = Find("floorDetail");
        const SceneObject* found = detail ? LayoutUtil::FindDeep(detail, part) : nullptr;
        return found && found->IsActiveInTree() ? found->GetComponentInChildren<Label>()->GetText() : "";
    }
    // Doubles as the sign that loading is done, which is why most tests assert it before they
    // touch the view.
    static bool ShowsFloor(const std::string& floor) {
        return RunUntil([&] { return GetDetailText("textName") == floor; });
    }
    /// Returns the visible row of a floor in the list; null if there is none.
    static FloorView* FindFloorRow(int index) {
        for (FloorView* row : Scenes::FindComponents<FloorView>()) {
            // The detail panel is left out by its name, since it could otherwise be taken for the
            // row of the floor it shows.
            const bool isInList = row->dataIndex >= 0 && row->GetObject()->name != "floorDetail";
            if (isInList && row->GetIndex() == index && row->GetObject()->IsActiveInTree()) return row;
        }
        return nullptr;
    }
    // Calls the row's handler directly instead of moving the pointer. The row must be visible by
    // then, because FindFloorRow returns null otherwise.
    static void TapFloor(int index) { FindFloorRow(index)->onClick(index); }
    static bool MayFight() { return Find("buttonFight")->GetComponent<Button>()->IsInteractable(); }

    std::shared_ptr<Matches> matches = std::make_shared<Matches>();
};

TEST_F(TowerHubViewTest, WorksWithoutTabsRemovedByTheConfiguration) {
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    // The tabs vanish while the view is open, so the reload started by F5 has to cope without
    // them. The lighthouse has three floors at first, so a row for floor 4 can only come from that
    // reload.
    for (const Toggle* tab : Find("tabs")->GetComponentsInChildren<Toggle>(true))
        tab->GetObject()->DestroyNow();
    server.Command("fill", R"({"floors": 1})");
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return FindFloorRow(4); }));
}

TEST_F(TowerHubViewTest, OrdinaryAccountsSeeNoTowersThatPayTokens) {
    server.Command("config", Json{{"players", {{mila, {{"stats", {{"isWeb2Mode", true}}}}}}}}.ToText());
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    // Floor 3 is the lighthouse's, as Mila would start at floor 1 in the belfry. The tab that
    // remains is therefore the lighthouse's.
    EXPECT_EQ(Find("tabs")->GetComponentsInChildren<Toggle>().size(), 1u);
}

TEST_F(TowerHubViewTest, ShowsNoTowersUntilTheAccountTypeIsKnown) {
    server.Command("config", Json{{"players", {{mila, {{"stats", {{"isWeb2Mode", true}}}}}}}}.ToText());
    // The failure doesn't outlast the first attempt: the retry below succeeds without any repair.
    // The flag must still be respected then, which the single tab shows.
    Break("/players/me/stats", "status");
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(RunUntil([] { return Find("retry"); }));
    Tap("retry");
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    EXPECT_EQ(Find("tabs")->GetComponentsInChildren<Toggle>().size(), 1u);
}

TEST_F(TowerHubViewTest, SelectsTheHighestOpenFloorAndItsFirstUnwonDifficulty) {
    server.Command("fill", R"({"floors": 97})");
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    EXPECT_EQ(GetDetailText("difficultySelector"), "Difficulty 1");
    EXPECT_TRUE(Find("panelBonus"));
    EXPECT_TRUE(RunUntil([] { return FindFloorRow(2) && FindFloorRow(4); }));

    // Floor 2 is won at difficulty 1, so 1.5 is preselected and may be fought. Difficulty 2 stays
    // locked until 1.5 is won, and floor 4 until floor 3 is won.
    TapFloor(2);
    EXPECT_EQ(GetDetailText("difficultySelector"), "Difficulty 1.5");
    EXPECT_FALSE(Find("panelBonus"));
    Frame::Run(0.1);
    EXPECT_TRUE(MayFight());
    Tap("right");
    EXPECT_EQ(GetDetailText("difficultySelector"), "Difficulty 2");
    EXPECT_FALSE(MayFight());
    EXPECT_EQ(GetDetailText("lockedText"), "Beat the previous difficulty first.");

    TapFloor(4);
    EXPECT_EQ(GetDetailText("textName"), "Floor 4");
    EXPECT_EQ(GetDetailText("lockedText"), "Win the floor below first.");
    Frame::Run(0.1);
    EXPECT_FALSE(MayFight());
}

TEST_F(TowerHubViewTest, RequestsAFightOnTheChosenFloorOnce) {
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    TapFloor(2);
    Frame::Run(0.1);
    Tap("buttonFight");
    // The first tap has put the client into RequestingTower, so this one must not add a second
    // request.
    Tap("buttonFight");
    ASSERT_EQ(matches->asked.size(), 1u);
    const MMRequest& request = matches->asked[0];
    EXPECT_EQ(request.matchMode, MMRequest::MatchMode::Tower);
    EXPECT_EQ(request.teamID, 1);
    EXPECT_EQ(request.towerID, "lighthouse");
    EXPECT_EQ(request.floorIndex, 2);
    // The test doesn't choose a difficulty, so 1.5 is the one the view selected for floor 2.
    EXPECT_EQ(request.towerDifficulty, 1.5);
}

TEST_F(TowerHubViewTest, UnreadableProgressCanBeRetried) {
    // Both kinds of failure must offer a retry and show no floor. Waiting until the view has
    // closed lets the next pass open it afresh.
    for (const char* trouble : {"status", "cut"}) {
        Break("/user-towers", trouble);
        Show(ViewNames::TowerHub);
        EXPECT_TRUE(RunUntil([] { return Find("retry") != nullptr; })) << trouble;
        EXPECT_FALSE(Find("floorDetail"));
        Press(Key::Escape);
        EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));
    }
    Break("/user-towers", "status");
    Show(ViewNames::TowerHub);
    EXPECT_TRUE(RunUntil([] { return Find("retry") != nullptr; }));
    Tap("retry");
    EXPECT_TRUE(ShowsFloor("Floor 3"));
    EXPECT_FALSE(Find("retry"));
}

TEST_F(TowerHubViewTest, FailedReloadsKeepTheFloors) {
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    // The list of towers stays readable and only the lighthouse's floors fail. With floors already
    // on screen, the failure is told by a toast, and the old content stays.
    Break("/v1/towers/lighthouse", "status");
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return Toast() == "This list couldn't be read."; }));
    EXPECT_EQ(GetDetailText("textName"), "Floor 3");
}

TEST_F(TowerHubViewTest, WinningAFloorOpensTheNext) {
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    Tap("belfry");
    EXPECT_TRUE(ShowsFloor("Floor 1")) << "players without wins start at the bottom";
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));

    server.Command(
        "config",
        Json{{"players",
              {{mila,
                {{"towers",
                  Json::List(
                      {{{"towerID", "belfry"},
                        {"floors", Json::List({{{"index", 1},
                                                {"difficulties",
                                                 Json::List({{{"difficulty", 1}, {"wins", 1}}})}}})}}})}}}}}}
            .ToText());
    // The win exists only on the server so far. This action has to finish before the view opens
    // again, so that the new progress can show there.
    Finish(StoreActions::BattlesOver());
    Show(ViewNames::TowerHub);
    Tap("belfry");
    EXPECT_TRUE(ShowsFloor("Floor 2"));
}

TEST_F(TowerHubViewTest, ReportsMissingTowersAndCloses) {
    Break("/v1/towers", "status");
    Show(ViewNames::TowerHub);
    EXPECT_TRUE(RunUntil([] { return Find("retry") != nullptr; })) << "there may be towers";
    // An empty list differs from a failed one: there is nothing to retry, so the view gives a
    // message and closes.
    server.Command("config", R"({"towers": {"items": []}})");
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "No towers have been found."; }));
    EXPECT_TRUE(RunUntil([] { return !Find("towerToggles"); }));
}

TEST_F(TowerHubViewTest, ReloadsTheTowersIfOneHasEnded) {
    // With the list loaded beforehand, opening the view adds just the request for the floors,
    // which makes two in total.
    Finish(StoreActions::GetTowers(false));
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));
    EXPECT_EQ(CountRequests("/v1/towers"), 2) << "one request for the list and one for the floors";

    Main::RecordServerTime(Date::Now().Seconds() + 10 * 86400); // by then, the belfry has closed
    Show(ViewNames::TowerHub);
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/v1/towers") > 2; }));
}

TEST_F(TowerHubViewTest, ReloadsTheTowersWhenTheOpenOneEnds) {
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    Tap("belfry");
    ASSERT_TRUE(ShowsFloor("Floor 1"));
    // Counted right before the clock moves, so that requests made while opening the view and
    // changing the tab can't pass for the reload.
    const long before = CountRequests("/v1/towers");
    Main::RecordServerTime(Date::Now().Seconds() + 10 * 86400);
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/v1/towers") > before; }));
    EXPECT_TRUE(RunUntil([] { return TextOf("timeLeft") == "Event ended"; }));
}

TEST_F(TowerHubViewTest, TheBanNoticeIsntClickable) {
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    Profile().lastVerifiedTeamStatus = VerifiedTeamStatus::BannedOne;
    ASSERT_TRUE(RunUntil([] { return Find("notice"); }));
    Hands::Move(PlaceOf(*Find("notice")), 0);
    // A few frames let the cursor react to the new pointer position before it is read.
    for (int i = 0; i < 5; ++i) Frame::Run();
    EXPECT_EQ(CursorManager::Instance()->GetCursor(), CursorType::arrow);
    EXPECT_FALSE(MayFight());
}

TEST_F(TowerHubViewTest, DevelopersFightMockTowersInTheSandbox) {
    std::ifstream table(ProjectFile("tools/practice-server/data/mock-towers.json"));
    DataHub::Insert(ContentConfigKeys::Tags::ConfigMockTowerBanners,
                    std::make_shared<DataHub::Text>(std::istreambuf_iterator<char>(table),
                                                    std::istreambuf_iterator<char>()),
                    true);
    // The mock towers and the profile have to be in place before the view is shown, since it
    // builds its tabs from them.
    EnvironmentConfig::Profile = "dev";
    Show(ViewNames::TowerHub);
    ASSERT_TRUE(ShowsFloor("Floor 3"));
    const auto seesTab = [](const char* tab) {
        return Find("tabs")->GetRectTransform()->GetWorldRect().Contains(PlaceOf(*Find(tab)));
    };
    EXPECT_FALSE(seesTab("mock")) << "only two tabs fit";
    // The tab lies outside the visible strip, where a tap can't reach it, so its value is set
    // directly. The view must then scroll it into sight.
    Find("mock")->GetComponent<Toggle>()->SetValue(true);
    EXPECT_TRUE(ShowsFloor("Floor 1"));
    EXPECT_TRUE(seesTab("mock"));
    Tap("buttonFight");
    EXPECT_TRUE(RunUntil([&] { return !matches->asked.empty(); })) << Toast();
    // The profile and the hub's data are global. They are put back before the next assertion,
    // which would leave the test early if it failed.
    EnvironmentConfig::Profile = "production";
    DataHub::CleanAll();
    ASSERT_FALSE(matches->asked.empty());
    EXPECT_EQ(matches->asked[0].matchMode, MMRequest::MatchMode::Sandbox);
    EXPECT_EQ(matches->asked[0].sandboxHost, EnvironmentConfig::SandboxUrl);
    EXPECT_EQ(Json::Parse(matches->asked[0].sandboxPayload)["bot_team"][std::size_t(0)]["owner"].Text(),
              "tower-1");
}

} // namespace
