/*
 * Follows a newcomer from choosing classes to owning a recommended team. Choose marks classes,
 * GoOn loads the teams that fit, and TakeThem confirms one, after which the profile's verified
 * team must match a team in the store, as HasTeam checks. Other tests disturb this path with held,
 * lost, empty or failed responses, or look at which page a player without a team is sent to.
 */
#include "SignedIn.h"

#include "engine/ui/Toggle.h"
#include "models/creatures/MyVexosData.h"
#include "roster/ChooseClassCell.h"
#include "roster/MyVexosLoader.h"
#include "store/actions/AccountActions.h"

namespace {

/// A new player without a team, who is asked for their favourite classes.
class RecommendTeamDialogTest : public SignedIn {
protected:
    // The stats and teams of the newcomer are loaded first. The profile's own list and verified
    // team are then cleared, so that the dialog starts without any team.
    void SetUp() override {
        SignIn("newcomer@practice.test");
        for (const ActionPtr& question : {StoreActions::GetPlayerStats(), StoreActions::GetPlayerTeams(20)})
            Finish(question);
        Profile().SyncTeams({});
        Profile().SetVerifiedTeam("");
        Show(ViewNames::ChooseYourClass);
    }

    // Looks the cells up anew for each call, so no pointer outlives a rebuilt page.
    static std::vector<ChooseClassCell*> Cells() {
        return Find("cells")->GetComponentsInChildren<ChooseClassCell>();
    }
    // Switches the class over, so a second call for the same place takes the choice back.
    static void Choose(std::size_t place) {
        Cells()[place]->GetComponent<Toggle>()->SetValue(!Cells()[place]->IsSelected());
    }
    /// Waits until the teams are loaded.
    static void GoOn() {
        Tap("buttonNext");
        EXPECT_TRUE(RunUntil([] { return Find("take"); }));
    }
    static void TakeThem() {
        Tap("take");
        EXPECT_TRUE(Sees(ViewNames::CommonConfirmPopup));
        Tap("ok");
    }
    /// Whether the server has the player's team.
    static bool HasTeam() { return State().GetTeams()->GetTeamState(Profile().GetVerifiedTeam()) != nullptr; }
};

TEST_F(RecommendTeamDialogTest, AllowsAtMostTwoClasses) {
    const auto next = [] { return Find("buttonNext")->GetComponent<Button>()->IsInteractable(); };
    const auto third = [] { return Cells()[2]->GetComponent<Toggle>()->IsInteractable(); };
    EXPECT_FALSE(next());
    Choose(0);
    EXPECT_TRUE(next() && third());
    EXPECT_EQ(TextOf("textDetail"), "Beasts never give up, and hit hardest when it matters.");
    Choose(1);
    // Two classes are the limit: the third can't be chosen until one of the two is given up, as
    // the next step shows.
    EXPECT_TRUE(next() && !third());
    Choose(0);
    EXPECT_TRUE(next() && third());
}

TEST_F(RecommendTeamDialogTest, TakingATeamReturnsHome) {
    Choose(6);
    GoOn();
    const std::string first = TextOf("teamDetailView");
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    // Picks the second team. Its name must differ from the first, or the later check couldn't tell
    // which of them was taken.
    Hands::Tap(PlaceOf(*Find("teamViews")->GetChildren()[1]));
    Frame::Run(0.01);
    const std::string name = TextOf("teamDetailView");
    EXPECT_NE(name, first);
    TakeThem();
    ASSERT_TRUE(RunUntil([] { return !Profile().GetVerifiedTeam().empty(); }));
    EXPECT_EQ(State().GetTeams()->GetTeamName(Profile().GetVerifiedTeam()), name);
    // No page may be left open over the home scene.
    EXPECT_EQ(Seen(), "");
}

/// Players may switch to the mode in which they create their own team, but still lack the Vexos for one. They
/// must then still get an offer.
TEST_F(RecommendTeamDialogTest, ATeamIsOfferedUntilPlayersCanCreateTheirOwn) {
    constexpr const char* newcomer = "0x0000000000000000000000000000000000000f66";
    // Changes the mode on the server and then loads the stats, as the client doesn't learn of it
    // otherwise.
    const auto setMode = [&](bool isWeb2Mode) {
        const Json stats{{"stats", {{"isWeb2Mode", isWeb2Mode}}}};
        server.Command("config", Json{{"players", {{newcomer, stats}}}}.ToText());
        Finish(StoreActions::GetPlayerStats());
    };
    // Like tapNewTeam, this hides everything first, so the returned name is that of the page the
    // tap led to.
    const auto chooseAtHome = [] {
        UIManager::Instance()->HideAll();
        Show(ViewNames::HomeCentre);
        EXPECT_TRUE(RunUntil([] { return Find("noTeam"); }));
        Find("noTeam")->GetComponentInChildren<Button>()->Click();
        return Seen();
    };
    const auto tapNewTeam = [] {
        UIManager::Instance()->HideAll();
        Show(ViewNames::MyTeams);
        Tap("new");
        return Seen();
    };
    AppFlags::FetchedMyTeams = true;
    // Without any Vexos, both modes must lead to the offer.
    for (const bool isWeb2Mode : {true, false}) {
        SCOPED_TRACE(isWeb2Mode);
        setMode(isWeb2Mode);
        EXPECT_EQ(chooseAtHome(), ViewNames::ChooseYourClass);
        EXPECT_EQ(tapNewTeam(), ViewNames::ChooseYourClass);
    }
    server.Command("fill", Json{{"player", newcomer}, {"vexos", 3}}.ToText());
    // Holds the list back, so that the loader is still busy during the next check. While the
    // number of Vexos is unknown, the player may go on to the editor.
    Break("/v1/vexos", "hold");
    MyVexosLoader::Instance()->Fetch();
    EXPECT_EQ(tapNewTeam(), ViewNames::MyTeams) << "there may be enough";
    server.Command("release", "{}");
    ASSERT_TRUE(RunUntil([] { return State().GetMyVexos()->items.size() == 3; }));
    EXPECT_EQ(tapNewTeam(), ViewNames::MyTeams);
    EXPECT_EQ(chooseAtHome(), ViewNames::MyTeams);
    // Back in the first mode, three Vexos aren't enough: the teams page asks for an upgrade, and
    // home makes the offer again.
    setMode(true);
    EXPECT_EQ(tapNewTeam(), ViewNames::UpgradeAccount);
    EXPECT_EQ(chooseAtHome(), ViewNames::ChooseYourClass);
}

TEST_F(RecommendTeamDialogTest, LoadsTeamsWhileFrozen) {
    Choose(0);
    Break("web2-teams", "hold");
    Tap("buttonNext");
    // Freezes the dialog while its request is still held, so the response arrives when it isn't in
    // front.
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([] { return !Find("Loading"); }));
    UIManager::Instance()->Hide(ViewNames::Settings);
    // Checked without waiting, as the teams must have been put in place during the freeze.
    EXPECT_TRUE(Find("take"));
}

TEST_F(RecommendTeamDialogTest, FindsTheTeamAfterALostResponse) {
    Choose(0);
    GoOn();
    // The server gives the team, but its response is lost. The player sees an error, and meanwhile
    // the reloaded teams must contain the new one.
    Break("take-team", "cut");
    TakeThem();
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    ASSERT_TRUE(RunUntil([] { return !State().GetTeams()->entries.IsEmpty(); }));
    Tap("ok");
    EXPECT_TRUE(RunUntil(&HasTeam));
    EXPECT_EQ(Seen(), "");
}

TEST_F(RecommendTeamDialogTest, AcceptsAResponseWithoutATeamId) {
    Choose(0);
    GoOn();
    // An empty object is a success without an ID, so the dialog must find out by other means which
    // team was taken.
    Reply("take-team", "{}");
    TakeThem();
    EXPECT_TRUE(RunUntil(&HasTeam));
    EXPECT_EQ(Seen(), "");
}

TEST_F(RecommendTeamDialogTest, ReturnsToTheClassesIfLoadingFails) {
    Choose(0);
    Break("web2-teams", "status");
    Tap("buttonNext");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    // Closing the error must leave the player at the classes, where another try is possible.
    Tap("ok");
    EXPECT_TRUE(Sees(ViewNames::ChooseYourClass));
}

} // namespace
