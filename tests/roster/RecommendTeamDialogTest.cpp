#include "SignedIn.h"

#include "engine/ui/Toggle.h"
#include "roster/ChooseClassCell.h"
#include "store/actions/AccountActions.h"

namespace {

/// Mila has an ordinary account and no team, and is asked what she likes.
class RecommendTeamDialogTest : public SignedIn {
protected:
    void SetUp() override {
        SignIn("newcomer@practice.test");
        for (const ActionPtr& question : {StoreActions::GetPlayerStats(), StoreActions::GetPlayerTeams(20)})
            Finish(question);
        Profile().SyncTeams({});
        Profile().SetVerifiedTeam("");
        Show(ViewNames::ChooseYourClass);
    }

    static std::vector<ChooseClassCell*> Cells() {
        return Find("cells")->GetComponentsInChildren<ChooseClassCell>();
    }
    static void Choose(std::size_t place) {
        Cells()[place]->GetComponent<Toggle>()->SetValue(!Cells()[place]->IsSelected());
    }
    /// Until the teams are there.
    static void GoOn() {
        Tap("buttonNext");
        EXPECT_TRUE(RunUntil([] { return Find("take"); }));
    }
    static void TakeThem() {
        Tap("take");
        EXPECT_TRUE(Sees(ViewNames::CommonConfirmPopup));
        Tap("ok");
    }
    /// One that the server knows.
    static bool HasTeam() { return State().GetTeams()->GetTeamState(Profile().GetVerifiedTeam()) != nullptr; }
};

TEST_F(RecommendTeamDialogTest, TwoClassesAreEnough) {
    const auto next = [] { return Find("buttonNext")->GetComponent<Button>()->IsInteractable(); };
    const auto third = [] { return Cells()[2]->GetComponent<Toggle>()->IsInteractable(); };
    EXPECT_FALSE(next());
    Choose(0);
    EXPECT_TRUE(next() && third());
    EXPECT_EQ(TextOf("textDetail"), "Beasts never give up, and hit hardest when it matters.");
    Choose(1);
    EXPECT_TRUE(next() && !third());
    Choose(0);
    EXPECT_TRUE(next() && third());
}

TEST_F(RecommendTeamDialogTest, WhoTakesATeamIsHomeWithIt) {
    Choose(6);
    GoOn();
    const std::string first = TextOf("teamDetailView");
    ASSERT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
    Hands::Tap(PlaceOf(*Find("teamViews")->GetChildren()[1]));
    Frame::Run(0.01);
    const std::string name = TextOf("teamDetailView");
    EXPECT_NE(name, first);
    TakeThem();
    ASSERT_TRUE(RunUntil([] { return !Profile().GetVerifiedTeam().empty(); }));
    EXPECT_EQ(State().GetTeams()->GetTeamName(Profile().GetVerifiedTeam()), name);
    EXPECT_EQ(Seen(), "");
}

TEST_F(RecommendTeamDialogTest, TheTeamsAreThereAfterALookElsewhere) {
    Choose(0);
    Break("web2-teams", "hold");
    Tap("buttonNext");
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([] { return !Find("Loading"); }));
    UIManager::Instance()->Hide(ViewNames::Settings);
    EXPECT_TRUE(Find("take"));
}

TEST_F(RecommendTeamDialogTest, ALostAnswerDoesntCostTheTeam) {
    Choose(0);
    GoOn();
    Break("take-team", "cut");
    TakeThem();
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    ASSERT_TRUE(RunUntil([] { return !State().GetTeams()->entries.IsEmpty(); }));
    Tap("ok");
    EXPECT_TRUE(RunUntil(&HasTeam));
    EXPECT_EQ(Seen(), "");
}

TEST_F(RecommendTeamDialogTest, AnAnswerThatNamesNoTeamIsEnough) {
    Choose(0);
    GoOn();
    Reply("take-team", "{}");
    TakeThem();
    EXPECT_TRUE(RunUntil(&HasTeam));
    EXPECT_EQ(Seen(), "");
}

TEST_F(RecommendTeamDialogTest, WithoutTeamsThePlayerChoosesAgain) {
    Choose(0);
    Break("web2-teams", "status");
    Tap("buttonNext");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_TRUE(Sees(ViewNames::ChooseYourClass));
}

} // namespace
