/*
 * Edits teams on the teams page and compares three places: the editor, read with First and TextOf;
 * the player's profile; and the server, read with Stored. Swap is the usual edit, as it changes
 * the order of the members without needing other Vexos. Much of the work is about when an edit is
 * saved, kept or dropped: on the save button, on leaving the team or the page, after failed or odd
 * responses, on deletion, and when another player signs in. Break, Reply and the server's "faults"
 * command prepare such responses before the tap that triggers the request.
 */
#include "roster/MyTeamsView.h"

#include "SignedIn.h"
#include "engine/data/Letters.h"
#include "roster/TeamDetailView.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"

#include <fmt/ranges.h>

namespace {

/// Mila has two teams: "Breakfast Club" with #101, #102 and #103, which is the default, and "Rainy Day Plan".
class MyTeamsViewTest : public SignedIn {
protected:
    MyTeamsViewTest() { Show(ViewNames::MyTeams); }

    // The slots contain buttons of the same names, so the search starts at the slot. Taps have to
    // wait while input is paused.
    static void TapIn(const char* slot, const char* button) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        Find(slot)->Walk(false, [&](SceneObject& one) {
            if (one.name != button) return false;
            Hands::Tap(PlaceOf(one));
            // Ends the walk at the first match, so one button gets one tap.
            return true;
        });
    }
    static std::string First() { return Find("slot1")->Find("nameText")->GetComponent<Label>()->GetText(); }
    /// Swaps the first two members.
    static void Swap() {
        TapIn("slot1", "buttonSelect");
        TapIn("slot2", "buttonSelect");
    }
    static void TapTeam(const std::string& name) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        for (const Label* label : Scenes::FindComponents<Label>()) {
            // The editor shows the team's name too, but in "teamNameText". Checking the object's
            // name makes sure that the tap lands in the list.
            if (label->GetText() == name && label->GetObject()->name == "nameText")
                return Hands::Tap(PlaceOf(*label->GetObject()));
        }
        ADD_FAILURE() << "There is no team " << name;
    }

    /// Loads a configuration that lets players choose between the cards of an evolved part.
    void AllowCards() const {
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
    }

    /// The members of a team on the server, such as "102 101 103".
    std::string Stored(const std::string& id) {
        Finish(StoreActions::GetPlayerTeams(20));
        const auto team = State().GetTeams()->GetTeamState(id);
        if (!team) return "";
        // The members may come in any order, so each is put at its position: 101 at position 1 and
        // 102 at position 0 give "102 101". Positions must be smaller than the number of members.
        std::vector<std::string> members(team->fighters.size());
        for (const TeamMemberData& member : team->fighters)
            members[static_cast<std::size_t>(member.position)] = member.fighterId;
        return fmt::format("{}", fmt::join(members, " "));
    }
};

TEST_F(MyTeamsViewTest, SearchingDoesntChangeTheEditor) {
    EXPECT_EQ(TextOf("teamNameText"), "Breakfast Club");
    Tap("inputSearch");
    Type("RAINY");
    // One team matches, and it isn't the one in the editor, which must stay open all the same.
    EXPECT_NE(TextOf("totalText").find("(1)"), std::string::npos);
    EXPECT_EQ(TextOf("teamNameText"), "Breakfast Club");
}

TEST_F(MyTeamsViewTest, SavingATeamMakesItTheDefault) {
    TapTeam("Rainy Day Plan");
    const std::string before = Stored("2");
    Swap();
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return TextOf("Toast") == "Your team is saved."; }));
    EXPECT_NE(Stored("2"), before);
    EXPECT_EQ(Profile().GetCommonData().activeTeam, "2");
    // The team is the default now, so the button for making it so must be gone.
    EXPECT_FALSE(Find("useTeam"));
}

TEST_F(MyTeamsViewTest, ChangesAreSavedWhenLeavingATeam) {
    Swap();
    // Opening another team is what saves the swapped one, without a tap on the save button.
    TapTeam("Rainy Day Plan");
    EXPECT_TRUE(RunUntil([] { return TextOf("Toast") == "Your changes are saved."; }));
    EXPECT_TRUE(Find("emphasize")) << "only the other team has an artifact";
    EXPECT_EQ(Stored("1"), "102 101 103");

    TapTeam("Breakfast Club");
    EXPECT_EQ(TextOf("teamNameText"), "Breakfast Club");
    EXPECT_EQ(First(), "#102");
    // Swaps back, so that the second save, caused by closing the page with Escape, can be told
    // from the first.
    Swap();
    EXPECT_EQ(First(), "#101");
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return !Find("teamDetail"); })) << Seen();
    EXPECT_TRUE(RunUntil([&] { return TextOf("Toast") == "Your changes are saved."; }));
    EXPECT_EQ(Stored("1"), "101 102 103");
}

TEST_F(MyTeamsViewTest, ReloadingKeepsUnsavedChanges) {
    Swap();
    // The server still has #101 in front. The reloaded team must not replace the edited one, and
    // saving must remain possible.
    Finish(StoreActions::GetPlayerTeams(20));
    Frame::Run(0.1);
    EXPECT_EQ(First(), "#102");
    EXPECT_TRUE(Find("buttonSave")->GetComponent<Button>()->IsInteractable());
}

TEST_F(MyTeamsViewTest, ARefusalKeepsUnsavedChanges) {
    Swap();
    // The error's details, 102, must appear in brackets after the message.
    server.Command("faults", R"({"path": "/me/teams", "do": "status", "status": 400,
        "body": {"_error": 400048, "message": "This creature isn't yours", "_errorDetails": 102}})");
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "This creature isn't yours [102]"; }));
    EXPECT_EQ(Stored("1"), "101 102 103");
    EXPECT_EQ(First(), "#102");
}

TEST_F(MyTeamsViewTest, IncompleteResponsesAreCompleted) {
    // Returns the text instead of comparing it, so that a failed check shows what the toast really
    // said.
    const auto whatIsTold = [] {
        EXPECT_TRUE(RunUntil([] { return !Toast().empty(); }));
        return Toast();
    };
    Swap();
    Break("/me/teams", "lean");
    Tap("buttonSave");
    EXPECT_EQ(whatIsTold(), "Your team is saved.");
    EXPECT_EQ(First(), "#102");

    // This server saves nothing, and returns only the team's ID.
    Swap();
    server.Command("faults", R"({"path": "/me/teams", "do": "status", "status": 200, "body": {"id": 1}})");
    Tap("buttonSave");
    EXPECT_EQ(whatIsTold(), "Your team is saved.");
    // The swap put #101 in front, but the server still has #102 there from the first save. The
    // editor must show the server's team after saving, not its own version.
    EXPECT_EQ(First(), "#102");

    MakeTeam();
    Break("/me/teams", "lean");
    Tap("buttonSave");
    EXPECT_EQ(whatIsTold(), "Your new team is ready!");
    // Two teams and the new one. The editor must now treat it as a saved team, with its buttons
    // shown and nothing left to save.
    EXPECT_EQ(Profile().GetCommonData().myTeams.size(), 3u);
    EXPECT_TRUE(Find("panelButtons"));
    EXPECT_FALSE(Find("buttonSave")->GetComponent<Button>()->IsInteractable());
}

TEST_F(MyTeamsViewTest, FindsANewTeamByTheReturnedId) {
    // The server may list the new team under another name.
    std::string list = *Finish(StoreActions::GetPlayerTeams(20))->response;
    // Turns the real list into one in which team 1 has the ID 7 and the name "Seven".
    list = Letters::Replace(Letters::Replace(list, R"("id":"1")", R"("id":"7")"), "Breakfast Club", "Seven");
    MakeTeam();
    // The order matters: the first response answers the saving, and the second, on the same path,
    // the reload after it. Nothing but the ID links the new team to "Seven".
    Reply("/me/teams", R"({"id": "7"})");
    server.Command(
        "faults",
        Json{{"path", "/me/teams"}, {"do", "status"}, {"status", 200}, {"body", Json::Parse(list)}}.ToText());
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return Toast() == "Your new team is ready!"; })) << Toast();
    EXPECT_EQ(TextOf("teamNameText"), "Seven");
}

TEST_F(MyTeamsViewTest, OnlyMembersWithGearHaveAPriority) {
    Tap("toggleGear");
    // The arrow is looked up by its path below the slot, as each slot has one of its own.
    const auto isOpen = [](const char* slot) {
        const SceneObject* arrow = Find(slot)->Find("gearSlot/prioritySelector/right");
        return arrow->GetComponent<Button>()->IsInteractable();
    };
    EXPECT_TRUE(isOpen("slot1"));
    EXPECT_FALSE(isOpen("slot2")) << "this member has no gear";
    EXPECT_TRUE(isOpen("slot3"));
}

TEST_F(MyTeamsViewTest, FindsANewTeamAfterALostResponse) {
    TapTeam("Rainy Day Plan");
    MakeTeam();
    Break("/me/teams", "cut");
    Tap("buttonSave");
    // The response is lost, but the server has created the team, so the third team must turn up by
    // itself.
    EXPECT_TRUE(RunUntil([] { return Profile().GetCommonData().myTeams.size() == 3; }));
    // The team is treated as saved, since saving it again would create another one.
    EXPECT_TRUE(RunUntil([] { return Find("panelButtons") != nullptr; }));
    EXPECT_FALSE(Find("buttonSave")->GetComponent<Button>()->IsInteractable());
}

TEST_F(MyTeamsViewTest, KeepsANewTeamThatCouldntBeSaved) {
    const auto isTold = [] { return RunUntil([] { return Toast() == "Your team isn't saved yet."; }); };
    MakeTeam();
    Break("/me/teams", "close");
    Tap("buttonSave");
    EXPECT_TRUE(isTold());
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    Tap("ok");
    // Removes the first toast, so that the next check can't be met by the old one.
    UIManager::Instance()->HideAll(LayerType::Toast, true);
    // Closing the page tries to save again and fails as well. The new team must survive this, as
    // the save after reopening shows.
    UIManager::Instance()->Hide(ViewNames::MyTeams);
    EXPECT_TRUE(isTold());
    Show(ViewNames::MyTeams);
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return Profile().GetCommonData().myTeams.size() == 3; }));
}

TEST_F(MyTeamsViewTest, ShowsTheServersTeamAfterBeingFrozen) {
    Swap();
    server.Command("faults", R"({"path": "/me/teams", "do": "status", "status": 400, "body": {}})");
    // Freezing the page makes it save its changes, which the server refuses. Unlike a refusal
    // while the page is in use, this one drops the changes, so #101 is in front again.
    Show(ViewNames::TournamentHub, {.queueType = LayerQueueType::FreezeAllOthers});
    EXPECT_TRUE(RunUntil([] { return Find("messageText"); }));
    Tap("ok");
    UIManager::Instance()->Hide(ViewNames::TournamentHub);
    ASSERT_TRUE(Sees(ViewNames::MyTeams));
    EXPECT_EQ(First(), "#101");
}

TEST_F(MyTeamsViewTest, LogsNothingWhenTheSceneChanges) {
    // Leaves an unsaved change behind, so the page still has something to deal with when the scene
    // goes.
    TapIn("slot1", "buttonRemove");
    const Log::Capture log;
    Scenes::Load(SceneNames::Home);
    // A few frames give delayed work the chance to run and log something.
    for (int i = 0; i < 3; ++i) Frame::Run(0.1);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(MyTeamsViewTest, DoubleTapsSaveAndDeleteOnce) {
    const auto tapTwice = [](const char* name) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        // The place is taken once, because the first tap may already hide or move the button.
        const Vec2 place = PlaceOf(*Find(name));
        Hands::Tap(place);
        Hands::Tap(place);
    };
    Swap();
    const long before = CountRequests("/v1/players/me/teams/1");
    tapTwice("buttonSave");
    EXPECT_TRUE(RunUntil([] { return TextOf("Toast") == "Your team is saved."; }));
    EXPECT_EQ(CountRequests("/v1/players/me/teams/1"), before + 1);

    tapTwice("buttonDelete");
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    tapTwice("ok");
    EXPECT_TRUE(RunUntil([] { return TextOf("teamNameText") == "Rainy Day Plan"; }));
    // About 0.9 seconds, in which a second request would show up.
    for (int i = 0; i < 30; ++i) Frame::Run(0.03);
    // Saving and deleting use the same path, so one request for each makes two.
    EXPECT_EQ(CountRequests("/v1/players/me/teams/1"), before + 2);
    EXPECT_EQ(Profile().GetCommonData().myTeams, LocalPlayerProfile::Ids{"2"});
}

TEST_F(MyTeamsViewTest, ChangesAreNeverSavedForAnotherPlayer) {
    Swap();
    SignIn("careful@practice.test"); // Otto also has a team with ID 1
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::MyTeams; }));
    // If Mila's edit were sent under the new account, Otto's team 1 would change. It is checked
    // again once his teams page has been opened.
    EXPECT_EQ(Stored("1"), "201 202 203");
    Show(ViewNames::MyTeams);
    EXPECT_TRUE(RunUntil([] { return TextOf("teamNameText") == "House Rules"; }));
    EXPECT_EQ(Stored("1"), "201 202 203");
}

TEST_F(MyTeamsViewTest, SavesTheChosenCardsOfEvolvedParts) {
    const auto horn = [this] {
        // Called for the reload alone; its result isn't needed.
        Stored("1");
        return State().GetTeams()->GetTeamState("1")->fighters.front().partOptions->horn;
    };
    EXPECT_EQ(horn(), 1);
    AllowCards();
    // The configuration came after the page was opened. Leaving the team and returning opens the
    // editor anew with it.
    TapTeam("Rainy Day Plan");
    TapTeam("Breakfast Club");
    TapIn("slot1", "buttonEditCards");
    EXPECT_TRUE(RunUntil([] { return Find("second2"); }));
    Tap("normal2");
    // Escape must close the card editor alone, since the save button behind it is needed next.
    Press(Key::Escape);
    EXPECT_FALSE(Find("cardEditor"));
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return TextOf("Toast") == "Your team is saved."; }));
    EXPECT_EQ(horn(), 0);
}

TEST_F(MyTeamsViewTest, LookingAtCardsChangesNothing) {
    AllowCards();
    MakeTeam();
    TapIn("slot1", "buttonEditCards");
    EXPECT_TRUE(RunUntil([] { return Find("second2"); }));
    Press(Key::Escape);
    EXPECT_FALSE(Find("cardEditor"));
    const TeamData& team = Find("teamDetail")->GetComponent<TeamDetailView>()->GetTeam();
    // Opening the card editor must not fill in options that the player didn't choose, so they stay
    // unset.
    EXPECT_FALSE(team.fighters.front().partOptions);
}

/// Vexos can be removed from the game. The teams page mustn't wait for their figures.
TEST_F(MyTeamsViewTest, MissingMembersLeaveTheirSlotsEmpty) {
    const auto countFigures = [] {
        return std::ranges::count_if(Scenes::FindComponents<Vexo2dSkeletonGraphic>(),
                                     [](const auto* vexo) { return vexo->GetObject()->IsActiveInTree(); });
    };
    // Three teams on screen with three members each make nine.
    EXPECT_EQ(countFigures(), 9) << "two teams in the list, and one in the editor";
    server.Command("config", R"({"creatures": {"creatures": []}})");
    Finish(StoreActions::GetPlayerTeams(20));
    Frame::Run(0.1);
    EXPECT_EQ(countFigures(), 0);
    // A missing member keeps its number, in a warning colour, until the player removes it.
    EXPECT_EQ(First(), "<color=danger-dark>#101</color>");
    TapIn("slot1", "buttonRemove");
    EXPECT_EQ(First(), "");
}

TEST_F(MyTeamsViewTest, DeletingATeamDropsItsChanges) {
    Swap();
    Tap("buttonDelete");
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return TextOf("teamNameText") == "Rainy Day Plan"; }));
    // Leaving a team normally saves its changes. Here that would concern a deleted team, so
    // nothing may be sent, and no error may cover the page.
    EXPECT_EQ(Stored("1"), "");
    EXPECT_EQ(Seen(), ViewNames::MyTeams);
}

} // namespace
