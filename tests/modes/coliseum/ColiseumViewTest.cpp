/*
 * Follows a coliseum session from paying the entry through replacing cursed cards and ordering the
 * team to the fight, and checks that the page and the server agree after errors, expiry or changes
 * from another device. Open shows the page, and Enter goes on to pay and then fixes the cursed
 * cards, so that the tests know which to expect. Configure changes the session on the server
 * alone; the game learns of it at its next request, often a ColiseumCheck that the test triggers
 * itself.
 */
#include "modes/coliseum/ColiseumView.h"
#include "modes/coliseum/CCTeamDetailView.h"

#include "SignedIn.h"
#include "models/LoginData.h"
#include "models/economy/CurrencyData.h"
#include "models/modes/ColiseumData.h"
#include "store/actions/ModeActions.h"

namespace {

constexpr const char* path = "/new-arena/session";
// A valid answer that lacks a price. The page must neither offer nor start a session on the
// strength of it.
const Json priceless{{"sessionStatus", "empty"}};

/// Mila enters with #101, #102 and #103. The horn and the tail of #101 are cursed.
class ColiseumViewTest : public SignedIn {
protected:
    void Open() {
        // The currencies are loaded first, since the tests compare the amount of gold before and
        // after.
        Finish(StoreActions::GetCurrencies());
        Show(ViewNames::Coliseum);
        EXPECT_TRUE(RunUntil([] { return Find("content") != nullptr; }));
    }
    void Enter() {
        Open();
        Tap("buttonEnter");
        EXPECT_TRUE(RunUntil([] { return Find("buttonFight") != nullptr; }));
        // This has to follow the entry, which creates the session whose cards are replaced here.
        // The check then brings the new cards into the game.
        Configure(R"({"randomFighter": 101, "randomParts": [
            {"partType": "horn", "options": ["bug-horn-04", "bird-horn-04"]},
            {"partType": "tail", "options": ["bird-tail-04", "bug-tail-04"]}]})");
        Finish(StoreActions::ColiseumCheck());
    }
    /// Changes Mila's session on the server.
    void Configure(const std::string& session) const {
        server.Command("config", R"({"players": {")" + State().GetLoginData()->userId +
                                     R"(": {"coliseum": )" + session + "}}}");
    }
    // Refers to the session in the current state, so tests copy what they need before an action
    // that may replace it.
    static const ColiseumData& Session() { return *State().GetColiseum(); }
    static double Gold() { return State().GetCurrencies()->GetAmount("gold"); }
    static bool IsOpen(const char* button) { return Find(button)->GetComponent<Button>()->IsInteractable(); }

    /// Chooses the first replacement for each of the cards.
    static void Choose(std::initializer_list<const char*> cards) {
        for (const char* card : cards) {
            Tap(card);
            EXPECT_TRUE(RunUntil([] { return Find("panelOptions") != nullptr; })) << card;
            // The options are tapped by position, as the first child of their container, because
            // which part it shows depends on the card. A single tap chooses it and closes the
            // panel.
            Hands::Tap(PlaceOf(*Find("optionCards")->GetChildren().front()));
            EXPECT_FALSE(Find("panelOptions"));
        }
    }
};

TEST_F(ColiseumViewTest, SessionsArePaidOnceEvenIfTheAnswerIsLost) {
    Open();
    const double before = Gold();
    Break(path, "delay"); // for the request that checks the price
    // The second fault hits the request that pays. The connection breaks although the server has
    // started the session, so the game sees an error for something that was paid.
    Break(path, "cut");
    // The position is taken once, so the second tap lands on the same spot even if the button is
    // gone by then.
    const Vec2 place = PlaceOf(*Find("buttonEnter"));
    Hands::Tap(place);
    Hands::Tap(place);
    EXPECT_TRUE(RunUntil([] { return Find("messageText") != nullptr; }));
    Tap("ok");
    // Once the message is confirmed, the page finds the session that exists. The gold has dropped
    // by 100 and not by 200, so neither the double tap nor the lost answer led to a second
    // payment.
    EXPECT_TRUE(RunUntil([&] { return Find("buttonFight") && Gold() == before - 100; }));
    EXPECT_FALSE(Find("buttonEnter"));
    EXPECT_FALSE(IsOpen("buttonFight")) << "cards are still cursed";
}

TEST_F(ColiseumViewTest, PlayersNeverPayMoreThanThePriceShown) {
    Open();
    const double before = Gold();
    EXPECT_EQ(TextOf("priceView"), "100");
    // As if Mila had played a session on another device.
    server.Command("config",
                   Json{{"players", {{mila, {{"today", {{"counts", {{"normal", 1}}}}}}}}}}.ToText());
    // The session played elsewhere has raised the price from 100 to 200, while the page still
    // shows 100. This tap must merely update the price; the player has to tap again to accept it.
    Tap("buttonEnter");
    EXPECT_TRUE(RunUntil([] { return Toast() == "The price has changed. Nothing was paid."; }));
    EXPECT_EQ(TextOf("priceView"), "200");
    server.Command("faults",
                   Json{{"path", path}, {"do", "status"}, {"status", 200}, {"body", priceless}}.ToText());
    Tap("buttonEnter");
    EXPECT_TRUE(RunUntil([] { return Find("retry") != nullptr; })) << "no session without a price";
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return Find("buttonEnter") != nullptr; }));
    // Covers both failed attempts: the changed price and the missing one cost nothing.
    EXPECT_EQ(Gold(), before);
    Tap("buttonEnter");
    EXPECT_TRUE(RunUntil([&] { return Find("buttonFight") && Gold() == before - 200; }));
}

TEST_F(ColiseumViewTest, CardsAndOrderAreSavedTogether) {
    Enter();
    Tap("buttonEditTeam");
    // There is nothing to save before a change is made.
    EXPECT_FALSE(IsOpen("buttonSave"));
    Tap("card2");
    EXPECT_TRUE(RunUntil([] { return Find("panelOptions") != nullptr; }));
    // Escape closes the innermost panel and leaves the team view open.
    Press(Key::Escape);
    EXPECT_FALSE(Find("panelOptions"));
    EXPECT_EQ(Seen(), CCTeamDetailView::name);
    Choose({"card2"});
    // Tapping two slots in turn swaps their fighters. The swap is placed between the two choices
    // to show that neither discards the other.
    Tap("slot1");
    Tap("slot3");
    Choose({"card4"});
    // This is a copy, because saving replaces the session and the cards are compared with it
    // afterwards.
    const auto parts = Session().randomParts;
    Tap("buttonSave");
    EXPECT_TRUE(Sees(ViewNames::Coliseum));
    EXPECT_TRUE(RunUntil([] { return IsOpen("buttonFight"); }));
    for (const ColiseumFighter& fighter : Session().team->fighters) {
        // Swapping the first and the third slot gives the order #103, #102, #101. Hence #103 has
        // position 0 and #101 has position 2.
        EXPECT_EQ(fighter.position, 103 - fighter.fighterId);
        if (fighter.fighterId != Session().randomFighter) continue;
        // Choose takes the first option of a card, so exactly those parts must have ended up on
        // the fighter.
        for (const auto& part : parts)
            EXPECT_THAT(fighter.currentParts, testing::Contains(part.options.front()));
    }
    Tap("buttonFight");
    EXPECT_TRUE(Sees(ViewNames::HomeMatchMaking));
}

TEST_F(ColiseumViewTest, IncompleteChoicesArentSentButTheOrderIs) {
    Enter();
    Tap("buttonEditTeam");
    // Only one of the two cursed cards is replaced, so the choice can't be sent yet.
    Choose({"card2"});
    Tap("slot1");
    Tap("slot2");
    Tap("buttonSave");
    EXPECT_TRUE(Sees(ViewNames::Coliseum));
    EXPECT_EQ(CountRequests("/v1/players/me/matches/new-arena/session/select-parts"), 0);
    // The swap of the first two slots was saved nevertheless, which moves the first fighter from
    // position 0 to 1.
    EXPECT_EQ(Session().team->fighters.front().position, 1);
    EXPECT_EQ(Session().sessionStatus, ColiseumStatus::selecting_parts);

    Tap("buttonEditTeam");
    Choose({"card4"});
    // Closes the view without saving. Both choices have to survive this, including the one for
    // card2 from the earlier visit, or the session couldn't become ready below.
    Tap("close");
    Tap("buttonEditTeam");
    Tap("buttonSave");
    EXPECT_TRUE(RunUntil([] { return Session().sessionStatus == ColiseumStatus::ready; }));
}

TEST_F(ColiseumViewTest, TheTeamViewClosesWithoutASession) {
    for (int i = 0; i < 2; ++i) {
        // Opens the team view directly, without a session to show, as a link could do.
        UIManager::Instance()->Show("NewUI/ColiseumTeam");
        EXPECT_TRUE(RunUntil([] { return Seen().empty(); })) << i;
    }
}

TEST_F(ColiseumViewTest, TheTeamViewClosesWhenTheSessionExpires) {
    Enter();
    Tap("buttonEditTeam");
    // The session gets two more seconds, which is enough for the view to learn the new time before
    // it runs out.
    Configure(R"({"validUntil": ")" + Date::FromSeconds(Date::Now().Seconds() + 2).ToText() + "\"}");
    Finish(StoreActions::ColiseumCheck());
    EXPECT_TRUE(RunUntil([] { return Seen() == ViewNames::Coliseum && Find("buttonEnter"); }));
}

/// A link can open another page at any moment, and a request can fail.
TEST_F(ColiseumViewTest, AFrozenPageLearnsThatTheSessionHasExpired) {
    Enter();
    Configure(R"({"validUntil": ")" + Date::FromSeconds(Date::Now().Seconds() + 2).ToText() + "\"}");
    Finish(StoreActions::ColiseumCheck());
    ASSERT_TRUE(RunUntil([] { return TextOf("textTimer") == "-"; }));
    // The request made when the time is up fails, so the page can't rely on that single attempt to
    // notice the end.
    Break("/v1/players/me/matches/new-arena/session", "close");
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    // Three seconds in steps of 0.1 outlast the two that the session had left, and all of them
    // pass while the page is frozen.
    for (int i = 0; i < 30; ++i) Frame::Run(0.1);
    UIManager::Instance()->Hide(ViewNames::Settings);
    EXPECT_TRUE(RunUntil([] { return Find("buttonEnter") != nullptr; }));
}

TEST_F(ColiseumViewTest, ChangesOnOtherDevicesAppearAfterARefusal) {
    // Taps a button whose request the server refuses, and confirms the message.
    const auto beRefused = [](const char* button) {
        Tap(button);
        EXPECT_TRUE(Sees(ViewNames::CommonErrorPopup)) << button;
        Tap("ok");
    };
    Enter();
    Tap("buttonEditTeam");
    Choose({"card2", "card4"});
    // The server considers the cards settled, as if they had been chosen on another device, while
    // the game still has two choices to send.
    Configure(R"({"sessionStatus": "ready"})");
    beRefused("buttonSave");
    // The refusal makes the game fetch the session again, which is why the cursed cards disappear.
    EXPECT_TRUE(RunUntil([] { return !Find("panelCursing"); }));
    Tap("close");
    EXPECT_TRUE(Sees(ViewNames::Coliseum));

    Configure(R"({"sessionStatus": "finished-fail"})");
    Tap("buttonFight");
    ASSERT_TRUE(Sees(ViewNames::HomeMatchMaking));
    // The search ends without a fight, because the session is already over on the server. The page
    // then has to offer a new entry.
    client->state = MatchMakingStateType::Idle;
    EXPECT_TRUE(RunUntil([] { return Find("buttonEnter") != nullptr; }));
    EXPECT_TRUE(TextOf("textLastSession").starts_with("Your last session is over"));

    // Now the reverse: the page offers to enter while a session is already running on the server.
    Configure(R"({"sessionStatus": "ready"})");
    beRefused("buttonEnter");
    EXPECT_TRUE(RunUntil([] { return Find("buttonFight") != nullptr; }));
}

TEST_F(ColiseumViewTest, BogusNumbersDontFillTheScreen) {
    Enter();
    // A number below zero, one that is merely far too large, and the largest an int can hold.
    for (const int number : {-1, 20'000, std::numeric_limits<int>::max()}) {
        Configure(Json{{"maxWin", number}, {"maxLose", number}, {"lose", number}}.ToText());
        Finish(StoreActions::ColiseumCheck());
        Frame::Run(0.1);
        // The value arrives unchanged, so it is the view that has to limit how many objects it
        // creates.
        ASSERT_EQ(Session().maxWin, number);
        EXPECT_LE(Find("content")->GetComponentsInChildren<Label>(true).size(), 500u) << number;
    }
}

TEST_F(ColiseumViewTest, OffersARetryIfTheSessionCantBeRead) {
    // A failed request and a successful one without a price are treated alike.
    for (const int status : {500, 200}) {
        server.Command(
            "faults",
            Json{{"path", path}, {"do", "status"}, {"status", status}, {"body", priceless}}.ToText());
        Show(ViewNames::Coliseum);
        EXPECT_TRUE(RunUntil([] { return Find("retry") != nullptr; })) << status;
        EXPECT_FALSE(Find("buttonEnter"));
        // The fault applied to the first request, so the second one gets a proper answer.
        Tap("retry");
        EXPECT_TRUE(RunUntil([] { return Find("buttonEnter") != nullptr; }));
        EXPECT_FALSE(Find("retry"));
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(ColiseumViewTest, ExplainsWhyPlayersCantEnter) {
    const auto hold = [this](const std::string& chests) {
        server.Command("config", R"({"players": {")" + State().GetLoginData()->userId + R"(": {"chests": )" +
                                     chests + "}}}");
    };
    // The text lacks the opening brace and the index, which are added below to make two chests out
    // of it.
    const std::string chest =
        R"("chestType": "coloseum-chest", "chestId": 5, "locked_until": "2099-01-01T00:00:00Z"})";
    hold(R"([{"index": 0, )" + chest + R"(, {"index": 1, )" + chest + "]");
    Open();
    EXPECT_TRUE(RunUntil([] { return TextOf("textNotEnter").starts_with("Your chest slots are full."); }));
    EXPECT_FALSE(Find("buttonEnter"));
    hold("[]");
    // The page doesn't hear of the emptied slots by itself, so it is reloaded.
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return Find("buttonEnter") != nullptr; }));
    Profile().SetDefaultTeam("");
    EXPECT_EQ(Tap("buttonEnter"), "You need a team to battle. Choose one first.");
}

TEST_F(ColiseumViewTest, HomeShowsTheSession) {
    Finish(StoreActions::GetCurrencies());
    Show("NewUI/HomeCentre");
    // The session has to be fetched before the entry is activated, so that its view starts with
    // the new values. The frames let the objects catch up after either step.
    const auto see = [&](const char* session) {
        Configure(session);
        Finish(StoreActions::ColiseumCheck());
        Frame::Run(0.1);
        Find("quickModes")->Find("coliseum")->SetActive(true);
        Frame::Run(0.1);
    };
    see(R"({"sessionStatus": "ready", "mode": "premium", "win": 3, "lose": 1})");
    EXPECT_EQ(TextOf("winText"), "3");
    EXPECT_TRUE(Find("iconPremium") && Find("lose1"));
    // One loss lights the first mark and not the second.
    EXPECT_FALSE(Find("lose2"));
    see(R"({"sessionStatus": "finished-success", "win": 7})");
    // A finished session is no longer shown as ongoing, despite its wins. The entry goes back to
    // showing the price.
    EXPECT_FALSE(Find("ongoingLayer"));
    EXPECT_EQ(TextOf("ticketText"), "Enter for 100 GOLD");
}

} // namespace
