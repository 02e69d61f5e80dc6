#include "roster/MyTeamsView.h"

#include "SignedIn.h"

#include <fmt/ranges.h>

namespace {

/// Mila has "Breakfast Club", which fights, of #101, #102 and #103, and "Rainy Day Plan".
class MyTeamsViewTest : public SignedIn {
protected:
    MyTeamsViewTest() { Show(ViewNames::MyTeams); }

    static void TapIn(const char* slot, const char* button) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        Hands::Tap(PlaceOf(*Find(slot)->Find(button)));
    }
    static std::string First() { return Find("slot1")->Find("nameText")->GetComponent<Label>()->GetText(); }
    /// The first two change places.
    static void Swap() {
        TapIn("slot1", "buttonSelect");
        TapIn("slot2", "buttonSelect");
    }
    static void TapTeam(const std::string& name) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        for (const Label* label : Scenes::FindComponents<Label>()) {
            if (label->GetText() == name && label->GetObject()->name == "nameText")
                return Hands::Tap(PlaceOf(*label->GetObject()));
        }
        ADD_FAILURE() << "There is no team " << name;
    }

    /// What the server has: "102 101 103" for the first team.
    std::string Stored(const std::string& id) {
        Finish(StoreActions::GetPlayerTeams(20));
        const auto team = State().GetTeams()->GetTeamState(id);
        if (!team) return "";
        std::vector<std::string> members(team->fighters.size());
        for (const TeamMemberData& member : team->fighters)
            members[static_cast<std::size_t>(member.position)] = member.fighterId;
        return fmt::format("{}", fmt::join(members, " "));
    }
};

TEST_F(MyTeamsViewTest, TheSearchFiltersAndLeavesTheEditorAlone) {
    EXPECT_EQ(TextOf("teamNameText"), "Breakfast Club");
    Tap("inputSearch");
    Type("RAINY");
    EXPECT_NE(TextOf("totalText").find("(1)"), std::string::npos);
    EXPECT_EQ(TextOf("teamNameText"), "Breakfast Club");
}

TEST_F(MyTeamsViewTest, ASavedTeamFights) {
    TapTeam("Rainy Day Plan");
    const std::string before = Stored("2");
    Swap();
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return TextOf("Toast") == "Your team is saved."; }));
    EXPECT_NE(Stored("2"), before);
    EXPECT_EQ(Profile().GetCommonData().activeTeam, "2");
    EXPECT_FALSE(Find("useTeam"));
}

TEST_F(MyTeamsViewTest, WhoLeavesAChangedTeamFindsItSaved) {
    Swap();
    TapTeam("Rainy Day Plan");
    EXPECT_TRUE(RunUntil([] { return TextOf("Toast") == "Your changes are saved."; }));
    EXPECT_EQ(Stored("1"), "102 101 103");

    TapTeam("Breakfast Club");
    EXPECT_EQ(TextOf("teamNameText"), "Breakfast Club");
    EXPECT_EQ(First(), "#102");
    Swap();
    EXPECT_EQ(First(), "#101");
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return !Find("teamDetail"); })) << Seen();
    EXPECT_TRUE(RunUntil([&] { return TextOf("Toast") == "Your changes are saved."; }));
    EXPECT_EQ(Stored("1"), "101 102 103");
}

TEST_F(MyTeamsViewTest, NewsLeaveTheChangesAlone) {
    Swap();
    Finish(StoreActions::GetPlayerTeams(20));
    Frame::Run(0.1);
    EXPECT_EQ(First(), "#102");
    EXPECT_TRUE(Find("buttonSave")->GetComponent<Button>()->IsInteractable());
}

TEST_F(MyTeamsViewTest, ARefusalIsToldAndTheChangesStay) {
    Swap();
    server.Command("faults", R"({"path": "/me/teams", "do": "status", "status": 400,
        "body": {"_error": 400048, "message": "This creature isn't yours", "_errorDetails": 102}})");
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "This creature isn't yours [102]"; }));
    EXPECT_EQ(Stored("1"), "101 102 103");
    EXPECT_EQ(First(), "#102");
}

TEST_F(MyTeamsViewTest, ATeamWhoseAnswerGotLostIsListed) {
    TapTeam("Rainy Day Plan");
    Tap("new");
    EXPECT_FALSE(Find("panelButtons"));
    for (const char* slot : {"slot1", "slot2", "slot3"}) {
        TapIn(slot, "buttonAdd");
        EXPECT_TRUE(Sees(ViewNames::MyVexos));
        EXPECT_TRUE(RunUntil([] {
            const SceneObject* choose = Find("buttonSelect");
            return choose && choose->GetComponent<Button>()->IsInteractable();
        }));
        Tap("buttonSelect");
        EXPECT_TRUE(Sees(ViewNames::MyTeams));
    }
    Break("/me/teams", "cut");
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return Profile().GetCommonData().myTeams.size() == 3; }));
}

TEST_F(MyTeamsViewTest, ADeletedTeamIsGoneWithItsChanges) {
    Swap();
    Tap("buttonDelete");
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return TextOf("teamNameText") == "Rainy Day Plan"; }));
    EXPECT_EQ(Stored("1"), "");
    EXPECT_EQ(Seen(), ViewNames::MyTeams);
}

} // namespace
