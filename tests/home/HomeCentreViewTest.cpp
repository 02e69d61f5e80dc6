/*
 * Runs the home screen against the practice server and checks what its centre shows: the active
 * team's figures and gears, balances, notices about bans and invalid creatures, and the question
 * before quitting. Tests change the profile, the store or the client's state and then run frames,
 * since the view follows such changes later. Fixed changes need one frame, while answers from the
 * server are awaited with RunUntil(). Several tests replace a whole part of the store through
 * RestoreData() to get teams or bans that the server wouldn't send.
 */
#include "home/HomeCentreView.h"

#include "HomeTest.h"
#include "config/PrefKeys.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/SkeletonGraphic.h"
#include "models/creatures/VexoGxpListData.h"
#include "store/actions/AccountActions.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/ShopActions.h"
#include "store/slices/TeamsStateReducer.h"
#include "store/slices/TrackingStateReducer.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/goods/BaseGearView.h"
#include "ui/widgets/motion/LoadingCircle.h"
#include "ui/widgets/triggers/ButtonOpenUI.h"

#include <set>

namespace {

class HomeCentreViewTest : public HomeTest {
protected:
    /// The ids of the creatures that are shown, such as "101 102 103 ".
    static std::string Team() {
        std::string ids;
        for (const SceneObject* place : Find("figures")->GetChildren()) {
            // Places are switched off when the team doesn't fill them, so an empty text means that
            // no figure is shown.
            if (place->IsActive()) ids += place->GetComponent<Vexo2dSkeletonGraphic>()->GetVexoId() + " ";
        }
        return ids;
    }
    static std::size_t Count(const std::string& text, const std::string& part) {
        std::size_t count = 0;
        // Moves on by one character after a match, so overlapping matches count too: "aa" is found
        // twice in "aaa".
        for (auto at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
        return count;
    }
};

TEST_F(HomeCentreViewTest, ShowsTheActiveTeam) {
    Preferences::SetInt(PrefKeys::LastedPlayingStage, 7);
    Open();
    EXPECT_EQ(Team(), "101 102 103 ");
    // Opening the home screen resets the stage that was stored before.
    EXPECT_EQ(Preferences::GetInt(PrefKeys::LastedPlayingStage), 0);
    EXPECT_EQ(Profile().activeTeamData.teamId, "1");

    Profile().SetDefaultTeam("2");
    Frame::Run();
    // Compares only the first two ids, which take up eight characters.
    EXPECT_EQ(Team().substr(0, 8), "105 104 ");
    Profile().SetDefaultTeam("1");
    Frame::Run();
    EXPECT_EQ(Team(), "101 102 103 ");
    // Creature 105 is only in the second team's list here, so its arrival shows that this team's
    // request was answered. Going back to the first team must not have sent a third one.
    ASSERT_TRUE(RunUntil([] { return State().GetVexoGxps()->GetByVexoId(105); }));
    EXPECT_EQ(Count(server.Ask("/practice/log").body, "get_gxp_by_game"), 2)
        << "one request per team, none repeated";

    Profile().SetDefaultTeam("no such");
    Frame::Run();
    EXPECT_EQ(Team(), "");
    EXPECT_TRUE(Find("noTeam"));
}

TEST_F(HomeCentreViewTest, BalancesAreUnknownUntilLoaded) {
    SignIn("careful@practice.test"); // a player whose balances this device doesn't know yet
    Open();
    EXPECT_EQ(TextOf("gold"), "…");
    Finish(StoreActions::GetCurrencies());
    EXPECT_TRUE(RunUntil([] { return TextOf("gold") != "…"; }));
}

/// Closes each page right after opening it, like somebody who tapped the wrong button.
TEST_F(HomeCentreViewTest, PagesClosedWhileLoadingAreCompleteTheNextTime) {
    Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-production.json"));
    Open();
    std::set<std::string> pages{ViewNames::Guild, ViewNames::Coliseum, ViewNames::Shop, ViewNames::Profile,
                                ViewNames::CurrencyDetailView};
    const SceneObject* home = UIManager::Instance()->GetCurrentView()->GetObject();
    // The set drops pages that several buttons open, or that are already listed above.
    for (const auto* button : home->GetComponentsInChildren<ButtonOpenUI>(true)) pages.insert(button->uiName);
    // Makes sure that the buttons were found; with only the five pages above, the test would say
    // little.
    EXPECT_GT(pages.size(), 20u);
    std::string troubles;
    // Collects warnings and errors from here on, apart from those about pictures and other
    // content.
    const int sink = Log::AddSink([&](Log::Level level, std::string_view message) {
        // Messages about missing content are expected, since none is installed.
        const auto names = [&](const char* what) { return message.find(what) != message.npos; };
        const bool isPicture = names("catalogue") || names("content") || names("not found buff");
        if (level != Log::Level::Info && !isPicture) troubles.append(message).append("\n");
    });
    // Runs frames for a span of real time, because the server's delay passes in real time and not
    // in the frames' time.
    const auto live = [](double seconds) {
        const double end = Clock::RealTime() + seconds;
        EXPECT_TRUE(RunUntil([=] { return Clock::RealTime() > end; }));
    };
    // Answers take half a second but the pages close after 0.02, so their requests are still under
    // way when they are hidden.
    server.Command("faults", R"({"path": "/", "do": "delay", "seconds": 0.5, "times": 1000})");
    for (const std::string& page : pages) {
        const Ref<BaseUIView> view = UIManager::Instance()->Show(page);
        live(0.02);
        if (view) view->Hide();
    }
    // Longer than the delay, so that the late answers reach the closed pages before the server is
    // reset and the second round begins.
    live(1);
    server.Command("reset", "{}");
    for (const std::string& page : pages) {
        const Ref<BaseUIView> view = UIManager::Instance()->Show(page);
        EXPECT_TRUE(RunUntil([&] {
            // A page counts as complete when it is still open and no loading circle is left in it.
            // The reference is tested first, since the page may not exist.
            return view && view->IsActive() && !view->GetComponentInChildren<LoadingCircle>();
        })) << page;
        if (view) view->Hide();
    }
    // The sink writes to a local variable, so it must be gone before the test ends.
    Log::RemoveSink(sink);
    EXPECT_EQ(troubles, "");
}

TEST_F(HomeCentreViewTest, InvitesToChooseATeamAfterTheActiveOneIsDeleted) {
    Open();
    Show(ViewNames::MyTeams);
    Tap("buttonDelete");
    ASSERT_TRUE(RunUntil([] { return Find("ok"); }));
    Tap("ok");
    // The active team is cleared only once the server has answered, so this is awaited before the
    // list is closed.
    ASSERT_TRUE(RunUntil([] { return Profile().GetCommonData().activeTeam.empty(); }));
    UIManager::Instance()->Hide(ViewNames::MyTeams);
    EXPECT_TRUE(RunUntil([] { return Find("noTeam"); }));
}

TEST_F(HomeCentreViewTest, ShowsTheTeamsGears) {
    Open();
    Finish(StoreActions::Gear_GetList(0, 100));
    Frame::Run();
    std::string worn;
    // A hidden badge is written as "-", which keeps the positions: the first and third creature
    // wear something, the second doesn't.
    for (const SceneObject* badge : Find("vexoGears")->GetChildren())
        worn += badge->IsActive() ? badge->GetComponent<BaseGearView>()->GetData()->type + " " : "- ";
    EXPECT_EQ(worn, "hp - speed ");
}

TEST_F(HomeCentreViewTest, ShowsFiguresOnceTheirGenesArrive) {
    Locator<GenesFetcher>::Set(nullptr); // as if the figures had stopped waiting for their genes
    Open();
    const auto countFigures = [] {
        return Find("figures")->GetComponentsInChildren<SkeletonGraphic>().size();
    };
    EXPECT_EQ(countFigures(), 0);
    Finish(StoreActions::GetVexosGenes({"101", "102", "103"}));
    EXPECT_TRUE(RunUntil([&] { return countFigures() >= 3; }));
}

TEST_F(HomeCentreViewTest, ShowsOnlyThePlayersOwnTeams) {
    // Replaces the stored teams with a single one, a copy of team 1 with another owner. A copy is
    // changed so that the team in the store stays as it is until the new state is dispatched.
    const auto giveTo = [](const std::string& owner) {
        TeamsData teams;
        const auto team = std::make_shared<TeamData>(*State().GetTeams()->GetTeamState("1"));
        team->owner = owner;
        teams.entries["1"] = team;
        GameServerAPI::DispatchNoWait(
            StoreActions::RestoreData(TeamsStateReducer::Name(), JsonRecord::ToText(teams)));
        Frame::Run();
    };
    Open();
    giveTo(otto);
    EXPECT_EQ(Team(), "");
    // The player's address in capitals, including the prefix: owners are compared without regard
    // to case.
    giveTo("0X0000000000000000000000000000000000000A11");
    EXPECT_EQ(Team(), "101 102 103 ");
}

TEST_F(HomeCentreViewTest, NamesInvalidVexos) {
    Open();
    EXPECT_FALSE(Find("invalidVexos"));
    TeamsData teams;
    const auto team = std::make_shared<TeamData>(*State().GetTeams()->GetTeamState("1"));
    // Fighters 0 and 2 are creatures 101 and 103, the ids that the notice has to name.
    team->fighters[0].isValid = team->fighters[2].isValid = false;
    teams.entries["1"] = team;
    GameServerAPI::DispatchNoWait(
        StoreActions::RestoreData(TeamsStateReducer::Name(), JsonRecord::ToText(teams)));
    Frame::Run();
    EXPECT_EQ(TextOf("invalidVexos"), "These can't battle: #101, #103. Tap to change your team.");
    Tap("invalidVexos");
    EXPECT_EQ(UIManager::Instance()->GetTopView(LayerType::Panel), ViewNames::MyTeams);
}

TEST_F(HomeCentreViewTest, SaysWhyThePlayerCantBattle) {
    Open();
    const auto notice = [] {
        Frame::Run();
        return TextOf("bannedComponent");
    };
    EXPECT_EQ(notice(), "");
    Profile().lastVerifiedTeamStatus = VerifiedTeamStatus::BannedOne;
    EXPECT_EQ(notice(), "One of your Vexos is banned, so this team can't battle.");

    client->state = MatchMakingStateType::Banned;
    // 3700 seconds are 1 hour, 1 minute and 40 seconds. The notice leaves out the seconds, so the
    // few that may pass during the test don't change it.
    client->banEnd = Date::Now().Seconds() + 3700;
    EXPECT_EQ(notice(), "Too many wrong tries. You can battle again in 1h 1m.");
    EXPECT_EQ(Tap("arena"), "");
    client->banEnd = Date::Now().Seconds() - 1;
    // The client's ban came before the banned creature while it lasted. Once it is over, the
    // notice about the team comes back.
    EXPECT_EQ(notice(), "One of your Vexos is banned, so this team can't battle.");
    Profile().lastVerifiedTeamStatus = VerifiedTeamStatus::Valid;
    EXPECT_EQ(notice(), "");

    TrackingTokenData tracking;
    tracking.state = TrackingTokenState::Banned;
    tracking.banUntil = Date::Now().Seconds() + 3700;
    GameServerAPI::DispatchNoWait(
        StoreActions::RestoreData(TrackingStateReducer::Name(), JsonRecord::ToText(tracking)));
    EXPECT_EQ(notice(), "") << "without captchas, their bans don't count";
    // With the flag on, the same stored ban counts at once. The flag is global, so it is switched
    // off again below.
    AppFlags::EnableCaptcha = true;
    EXPECT_EQ(notice(), "Too many wrong tries. You can battle again in 1h 1m.");
    AppFlags::EnableCaptcha = false;
}

TEST_F(HomeCentreViewTest, EscapeAsksBeforeQuitting) {
    Open();
    Press(Key::Escape);
    EXPECT_EQ(UIManager::Instance()->GetTopView(LayerType::Sytem), ViewNames::CommonConfirmPopup);
    // Keys and taps are sent only when the input isn't paused, so each step waits for that.
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    // A second Escape closes the question and means no; only "ok" quits.
    Press(Key::Escape);
    EXPECT_EQ(UIManager::Instance()->GetTopView(LayerType::Sytem), "");
    EXPECT_FALSE(Frame::IsQuitting());

    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    Press(Key::Escape);
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    Tap("ok");
    EXPECT_TRUE(Frame::IsQuitting());
}

} // namespace
