/*
 * Drives the tournament page as a player would: searching with or without an ID and key, reloading
 * with F5, requesting the next match and scrolling the board. The test server supplies the
 * bracket, and its commands change the world or break an answer before the action that is to
 * notice it. Requests for fights go to a fake client whose state the tests set by hand. The known
 * bracket is kept in the shared state, so it survives closing the page, and tests that need a new
 * search leave it with the exit button first.
 */
#include "screens/SignedIn.h"

#include "engine/data/Json.h"
#include "engine/ui/ScrollView.h"
#include "modes/bracket/BracketHiddenEntrance.h"
#include "modes/bracket/MatchView.h"
#include "modes/bracket/RoundView.h"
#include "store/actions/ModeActions.h"

namespace {

/// Mila has won her first match, and plays Otto next.
class BracketHubTest : public SignedIn {
protected:
    // Remembers the latest request. The optional stays empty until the first one, which lets tests
    // prove that no fight was requested.
    struct Matches : Client {
        void RequesteMatch(const MMRequest& request) override {
            asked = request;
            state = MatchMakingStateType::RequestingBracket;
        }
        std::optional<MMRequest> asked;
    };

    BracketHubTest() {
        // The fixture and the game's locator share this one client, so a state set by a test is
        // what the page sees.
        client = matches;
        Locator<IPlayerStateClient>::Set(std::shared_ptr<IPlayerStateClient>(matches));
    }

    void ChangeWorld(const std::string& json) const { server.Command("config", json); }
    /// Opens the default tournament, which an empty form finds. If it's known already, no search is needed.
    static void Search() {
        Show(ViewNames::BracketHub);
        if (Find("buttonSearch")) Tap("buttonSearch");
        ASSERT_TRUE(RunUntil([] { return Find("panelNotEmpty"); }));
    }
    // Counts the boxes that exist as objects, which can be far fewer than the matches of the
    // bracket.
    static std::size_t CountBoxes() { return Find("board")->GetComponentsInChildren<MatchView>().size(); }
    static std::string TextsOf(const SceneObject& object) {
        std::string all;
        for (const Label* label : object.GetComponentsInChildren<Label>()) all += label->GetText() + " ";
        return all;
    }

    std::shared_ptr<Matches> matches = std::make_shared<Matches>();
};

TEST_F(BracketHubTest, RequestsThePlayersNextMatch) {
    Search();
    EXPECT_EQ(TextOf("textName"), "Who Ate the Last Biscuit");
    Tap("buttonFight");
    // Ends the test if there is no request, since the optional is dereferenced below.
    ASSERT_TRUE(matches->asked);
    EXPECT_EQ(matches->asked->matchMode, MMRequest::MatchMode::Bracket);
    EXPECT_EQ(matches->asked->teamID, 1);
    EXPECT_EQ(matches->asked->bracketID, 77);
    EXPECT_EQ(matches->asked->matchID, 205);
    EXPECT_EQ(matches->asked->opponentID, "0x0000000000000000000000000000000000000b22");
}

TEST_F(BracketHubTest, FailedFightsReloadTheBracket) {
    Search();
    Tap("buttonFight");
    ASSERT_TRUE(matches->asked);
    ChangeWorld(R"({"brackets": {"practice": {"matches": [{"id": 205, "round": 2, "suggested_play_order": 5,
                    "winner_id": 102, "points_by_participant": []}]}}})"); // the match was decided elsewhere
    // Falling back to idle after a request means that no fight came about. The page then loads the
    // bracket again, finds match 205 decided, and offers no fight.
    matches->state = MatchMakingStateType::Idle;
    EXPECT_TRUE(RunUntil([] { return !Find("buttonFight"); }));
}

TEST_F(BracketHubTest, NoFightWithoutAnOpponent) {
    // The sides of Mila's next match
    const struct {
        const char* sides;
        bool isSeen;
    } cases[] = {{R"([{"participant_id": 101}, {"participant_id": null}])", true},
                 {R"([{"participant_id": 101}])", true},
                 {R"([{"participant_id": 102}, {"participant_id": 103}])", false},
                 {"[]", false}};
    // Mila is participant 101. The button depends on whether she takes part, not on whether an
    // opponent is known, so in the first two cases it is visible but a tap must send nothing.
    for (const auto& [sides, isSeen] : cases) {
        SCOPED_TRACE(sides);
        // The match has the ID of Mila's next one, so that it takes its place in the practice
        // bracket.
        Json match = Json::Parse(R"({"id": 205, "round": 2, "suggested_play_order": 5, "winner_id": null})");
        match.Set("points_by_participant", Json::Parse(sides));
        ChangeWorld(Json{{"brackets", {{"practice", {{"matches", Json::List({match})}}}}}}.ToText());
        Search();
        EXPECT_EQ(Find("buttonFight") != nullptr, isSeen);
        if (isSeen) Tap("buttonFight");
        EXPECT_FALSE(matches->asked);
        // Leaves the bracket, because a known one would be shown again without asking the server
        // for the changed match.
        Tap("buttonExit");
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(BracketHubTest, FailedReloadsAreReportedAndKeepTheBracket) {
    const char* answers[] = {R"({"path": "/brackets/", "do": "status", "status": 500})",
                             R"({"path": "/brackets/", "do": "status", "status": 200, "body": {"hello": 1}})",
                             R"({"path": "/brackets/", "do": "nonsense"})"};
    for (const char* answer : answers) {
        SCOPED_TRACE(answer);
        Search();
        // The fault is set after the search has succeeded, so it is the reload that fails.
        server.Command("faults", answer);
        Press(Key::F5);
        EXPECT_TRUE(RunUntil([] { return Find("messageText") != nullptr; }));
        EXPECT_FALSE(TextOf("messageText").empty());
        Tap("ok");
        EXPECT_TRUE(Find("panelNotEmpty"));
        // Leaving the bracket turns the second half into a search. While a failed reload keeps the
        // old bracket on screen, a failed search must not present it as found.
        Tap("buttonExit");
        server.Command("faults", answer);
        Tap("buttonSearch");
        EXPECT_TRUE(RunUntil([] { return Find("messageText") != nullptr; }));
        Tap("ok");
        EXPECT_TRUE(Find("panelEmpty")) << "the old bracket isn't shown as a result";
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(BracketHubTest, KeysBelongToThePlayerWhoTypedThem) {
    Show(ViewNames::BracketHub);
    Tap("inputID");
    Type("practice");
    Tap("inputKey");
    Type("umbrella");
    // The server still expects another key, so this attempt fails. The typed text stays in the
    // form for the second attempt, after the server has changed.
    Tap("buttonSearch");
    ASSERT_TRUE(RunUntil([] { return Find("messageText"); })) << "the wrong key";
    Tap("ok");
    ChangeWorld(R"({"chain": {"bracketKey": "umbrella"}})");
    Tap("buttonSearch");
    ASSERT_TRUE(RunUntil([] { return Find("panelNotEmpty"); }));
    Press(Key::F5);
    // The result is ignored on purpose: this just waits until the reload is over, and the next
    // line decides.
    RunUntil([] { return !Find("loading"); });
    EXPECT_TRUE(Find("panelNotEmpty")) << "the key was saved";

    // Another player signs in on the same device, which closes the page.
    SignIn("curious@practice.test");
    EXPECT_NE(Seen(), ViewNames::BracketHub);
    Show(ViewNames::BracketHub);
    EXPECT_TRUE(Find("panelEmpty"));
    // The form is empty and the server still demands "umbrella", so this search would succeed only
    // with the first player's key.
    Tap("buttonSearch");
    EXPECT_TRUE(RunUntil([] { return Find("messageText"); })) << "the key isn't shared with other players";
}

TEST_F(BracketHubTest, MistypedInputIsAnsweredWithAHint) {
    Show(ViewNames::BracketHub);
    // An ID without a key and a key without an ID are both incomplete.
    for (const char* field : {"inputID", "inputKey"}) {
        SCOPED_TRACE(field);
        Tap(field);
        Type("x");
        Tap("buttonSearch");
        ASSERT_TRUE(RunUntil([] { return Find("messageText"); }));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr("Enter the ID of a tournament and its key"));
        Tap("ok");
        // Removes the single character again, so that the next round fills in just the other
        // field.
        Tap(field);
        Press(Key::Backspace);
    }
}

TEST_F(BracketHubTest, KeysAreOnlyUsedForTheBracketTheyFound) {
    const auto requireKey = [this](const std::string& key) {
        ChangeWorld(Json{{"chain", {{"bracketKey", key}}}}.ToText());
    };
    // The key that the game uses by default is remembered, because the server is switched away
    // from it and back.
    const std::string usual = Services::Get("bracketApiKey");
    requireKey("umbrella");
    Show(ViewNames::BracketHub);
    Tap("inputKey");
    Type("umbrella");
    Tap("buttonSearch");
    ASSERT_TRUE(RunUntil([] { return Find("panelNotEmpty"); }));

    // From here on the server refuses "umbrella". The default tournament replaces the one found
    // with that key, so the reload has to go back to the usual key.
    requireKey(usual);
    Finish(StoreActions::Bracket_GetTournament()); // as the home screen does
    const auto known = State().GetBracket();
    Press(Key::F5);
    // A successful reload puts another bracket into the state, and a failed one shows a message.
    // Waiting for either ends the test quickly in both cases.
    EXPECT_TRUE(RunUntil([&] { return State().GetBracket() != known || Find("messageText"); }));
    EXPECT_FALSE(Find("messageText")) << TextOf("messageText");
}

TEST_F(BracketHubTest, OnlyVisibleMatchesHaveViews) {
    Search();
    server.Command("fill", R"({"bracket": 256})");
    Press(Key::F5);
    ASSERT_TRUE(RunUntil([] { return TextOf("textPlayers") == "Players: 256"; }));
    const std::size_t boxes = CountBoxes();
    EXPECT_LT(boxes, 30);
    const auto seesMila = [] {
        return std::ranges::any_of(Find("board")->GetComponentsInChildren<MatchView>(),
                                   [](const MatchView* match) {
                                       // The names are on labels somewhere inside the box, so all
                                       // of its texts are searched.
                                       return TextsOf(*match->GetObject()).find("Mila") != std::string::npos;
                                   });
    };
    EXPECT_TRUE(seesMila()) << "the player's next match has changed";
    auto* scroll = Find("bracketView")->GetComponent<ScrollView>();
    for (int i = 0; i <= 20; ++i) {
        // Runs through the whole height in 21 steps while the horizontal position cycles through
        // 0, 0.5 and 1. Step 4, for example, is at 0.5 and 0.8. The last step ends at 1 and 0, a
        // corner far from Mila's match.
        scroll->SetValue({static_cast<float>(i % 3) / 2, 1 - static_cast<float>(i) / 20});
        EXPECT_LT(CountBoxes(), 30) << i;
    }
    EXPECT_FALSE(seesMila());
    EXPECT_EQ(TextOf("templateRound(Clone)"), "Round 1");

    // The board can be zoomed out four times.
    const Transform& content = *Find("rectContent")->GetTransform();
    // The second 0.2 stands for a fifth tap, which must not shrink the board any further.
    for (const float scale : {0.8f, 0.6f, 0.4f, 0.2f, 0.2f}) {
        Tap("zoomOut");
        EXPECT_NEAR(content.GetLocalScale().x, scale, 0.001f);
    }
    // More matches fit into the same window at the smaller scale, so views have to be added as
    // well.
    EXPECT_GT(CountBoxes(), boxes);
}

TEST_F(BracketHubTest, FiveQuickTapsOpenTheHiddenEntrance) {
    Clock::UseTestTime();
    auto* entrance = SceneObject::CreateRect("Secret")->AddComponent<BracketHiddenEntrance>();
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i) {
            entrance->OnPointerClick({});
            // The taps are 0.9 seconds apart, which still counts as quick.
            Clock::AddTestTime(0.9);
        }
        return Seen() == ViewNames::BracketHub;
    };
    EXPECT_FALSE(tap(4));
    // Stretches the gap to a full second, which is too long. The next four taps therefore count as
    // 1 to 4 rather than 5 to 8, and the single one after them is the fifth.
    Clock::AddTestTime(0.1);
    EXPECT_FALSE(tap(4)) << "the count restarts after a pause";
    EXPECT_TRUE(tap(1));
}

TEST_F(BracketHubTest, HomeHasAButtonWhileThereIsABracket) {
    // Reads the configuration again before showing the home screen, so a change made on the server
    // takes effect.
    const auto open = [&] {
        UIManager::Instance()->HideAll(true);
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
        Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    };
    open();
    ASSERT_TRUE(RunUntil([] { return Find("bracket"); }));
    // The button can be visible before it is usable, so the tap has to wait for both.
    EXPECT_TRUE(RunUntil([] { return Find("bracket")->GetComponent<Button>()->IsInteractable(); }));
    Tap("bracket");
    EXPECT_TRUE(Sees(ViewNames::BracketHub));
    EXPECT_TRUE(Find("panelNotEmpty"));
    Tap("buttonExit");
    EXPECT_TRUE(Find("panelEmpty"));
    Tap("close");
    EXPECT_TRUE(RunUntil([] { return Find("bracket"); })) << "the player's own bracket still exists";

    // Has to come before the call to open, which is when the configuration is fetched.
    ChangeWorld(R"({"configuration": {"config": {"bracket": {"homeButton": false}}}})");
    open();
    EXPECT_FALSE(Find("bracket"));
}

} // namespace
