/*
 * Checks which buttons and texts the page of a single tournament offers in each state: joinable,
 * joined, hosted, running, cancelled or unknown. Most tests open a tournament by its id, tap a
 * button and then compare the complete set of visible buttons. To bring the client and the server
 * out of step, they send requests past the client, break answers or replace the server's data.
 * Tests that need a tournament of Mila's own create it first through the store.
 */
#include "modes/tournaments/TournamentDetailView.h"

#include "SignedIn.h"
#include "engine/data/Date.h"
#include "engine/ui/SkeletonGraphic.h"
#include "models/economy/CurrencyData.h"
#include "modes/tournaments/TournamentService.h"
#include "store/actions/ModeActions.h"
#include "ui/figures/BattleObjectFactory.h"
#include "ui/figures/FighterUIProvider.h"

#include <fmt/format.h>

namespace {

constexpr const char* mila = "0x0000000000000000000000000000000000000a11";

class TournamentDetailViewTest : public SignedIn {
protected:
    // Waits for the title to begin with the id, such as "#5:", so that the checks that follow
    // don't read the page before its data is there. A failed ASSERT leaves only this method, and
    // the calling test goes on.
    void Open(int id) {
        Show(ViewNames::TournamentDetail, {.initData = TournamentDetailViewData{id}});
        ASSERT_TRUE(RunUntil([id] { return TextOf("tmpName").starts_with(fmt::format("#{}:", id)); }));
    }
    /// The names of the visible buttons, each followed by a space.
    static std::string GetButtons() {
        // The names come in the order of the array below, whatever their order on the screen.
        // Expected strings must keep that order and the space after each name, and an empty string
        // means that no button is visible.
        std::string seen;
        for (const char* name :
             {"buttonJoin", "buttonLeave", "buttonCancel", "buttonViewGuild", "buttonFight"}) {
            if (Find(name)) seen += std::string(name) + " ";
        }
        return seen;
    }
    // Compares the whole string, so a button too many fails just like a missing one.
    static bool ShowsButtons(const std::string& buttons) {
        return RunUntil([&] { return GetButtons() == buttons; });
    }
    /// Creates a tournament of Mila's that starts in this many seconds, and returns its id.
    int Host(int seconds) {
        // The configuration is loaded before the tournament is created.
        Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-dev.json"));
        Tournament tournament;
        tournament.name = "Attic Open";
        tournament.description = "Mind the beams.";
        tournament.totalReward = {CurrencyId::gold, 1000};
        tournament.rewardSchema = {{.fromTop = 1, .toTop = 1, .percentage = 70},
                                   {.fromTop = 2, .toTop = 2, .percentage = 30}};
        // The id is taken from the server's answer, which is why the action has to be finished
        // first.
        const ActionPtr created = Finish(StoreActions::Tour_Create(tournament, seconds, 3600));
        return static_cast<int>(created->answer["tournament"]["id"].Integer());
    }
};

TEST_F(TournamentDetailViewTest, PlayersCanLeaveBeforeItStarts) {
    Open(1);
    EXPECT_TRUE(ShowsButtons("buttonJoin ")) << GetButtons();
    Tap("buttonJoin");
    EXPECT_TRUE(ShowsButtons("buttonLeave ")) << GetButtons();
    // The count goes from 2 to 3 with Mila, and back to 2 when she leaves.
    EXPECT_EQ(TextOf("tmpTotalPlayers"), "Players: 3/20");
    EXPECT_TRUE(Find("myPlayer"));
    Tap("buttonLeave");
    // Leaving takes effect only after this confirmation.
    Tap("ok");
    EXPECT_TRUE(ShowsButtons("buttonJoin ")) << GetButtons();
    EXPECT_EQ(TextOf("tmpTotalPlayers"), "Players: 2/20");
    EXPECT_FALSE(Find("myPlayer"));
}

TEST_F(TournamentDetailViewTest, JoiningOnAnotherDeviceShowsAfterTheRefusal) {
    Open(1);
    // This registration bypasses the client, which therefore still offers to join. Its own attempt
    // is then refused, and the page has to find out that Mila is already in.
    const auto joined = server.Send("POST", "/v1/players/me/tournament-registrations",
                                    R"({"tournamentID": 1, "password": ""})",
                                    "Authorization: Bearer " + server.SignIn() + "\r\n");
    ASSERT_EQ(joined.status, 200) << joined.body;
    Tap("buttonJoin");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_TRUE(ShowsButtons("buttonLeave ")) << GetButtons();
}

TEST_F(TournamentDetailViewTest, ShowsTheActualStateAfterALostAnswer) {
    Open(1);
    // After "close" the server hasn't registered the player, after "cut" it has, although the
    // client gets an error both times. The order matters, because the second round needs the join
    // button that the first one leaves behind.
    const std::pair<const char*, const char*> faults[] = {{"close", "buttonJoin "}, {"cut", "buttonLeave "}};
    for (const auto& [fault, buttons] : faults) {
        Break("tournament-registrations", fault);
        Tap("buttonJoin");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup)) << fault;
        Tap("ok");
        EXPECT_TRUE(Sees(ViewNames::TournamentDetail));
        EXPECT_TRUE(ShowsButtons(buttons)) << fault << ": " << GetButtons();
    }
}

TEST_F(TournamentDetailViewTest, WrongPasswordsKeepThePromptWithTheServersMessage) {
    Open(5);
    Tap("buttonJoin");
    ASSERT_TRUE(Sees(ViewNames::CommonPromt));
    Type("jam");
    Tap("submit");
    // The text comes from the server, and the prompt stays open for another attempt.
    EXPECT_TRUE(RunUntil([] { return TextOf("warningText") == "Knock again, with the right password."; }));
    EXPECT_EQ(Seen(), ViewNames::CommonPromt);
    // Input may still be paused after the refusal, and typing has to wait until it is accepted
    // again.
    RunUntil([] { return !EventSystem::IsPaused(); });
    Type("marmalade");
    Tap("submit");
    EXPECT_TRUE(Sees(ViewNames::TournamentDetail));
    EXPECT_TRUE(ShowsButtons("buttonLeave ")) << GetButtons();
}

TEST_F(TournamentDetailViewTest, HostsWhoCancelAreRefunded) {
    // Reads the store anew at each call, so it gives the current amount and not the one at the
    // time of its definition.
    const auto gold = [] { return State().GetCurrencies()->GetAmount(CurrencyId::gold); };
    // Without this, the amount before hosting might not be loaded yet and the comparisons would
    // mean nothing.
    Finish(StoreActions::GetCurrencies());
    const double before = gold();
    Open(Host(600));
    // Hosting costs 1000 gold here, the amount of the total reward.
    EXPECT_EQ(gold(), before - 1000);
    EXPECT_TRUE(ShowsButtons("buttonCancel ")) << GetButtons();
    Tap("buttonCancel");
    Tap("ok");
    EXPECT_TRUE(ShowsButtons("")) << GetButtons();
    EXPECT_EQ(TextOf("timer"), "Cancelled");
    EXPECT_EQ(gold(), before);
}

TEST_F(TournamentDetailViewTest, UsesNewerDataFromTheTournamentList) {
    const int id = Host(600);
    Open(id);
    EXPECT_TRUE(ShowsButtons("buttonCancel ")) << GetButtons();
    Finish(StoreActions::Tour_Cancel(id)); // on another device
    // The open page has to take the cancellation from the reloaded list, without a tap or a key
    // press.
    Finish(StoreActions::Tour_GetList());
    EXPECT_TRUE(ShowsButtons("")) << GetButtons();
}

TEST_F(TournamentDetailViewTest, ButtonsChangeWhenItStarts) {
    // Two seconds leave enough time to see the cancel button first, and then the page has to
    // change by itself.
    Open(Host(2));
    EXPECT_TRUE(ShowsButtons("buttonCancel ")) << GetButtons();
    EXPECT_TRUE(ShowsButtons("buttonFight ")) << GetButtons();
    EXPECT_TRUE(Find("teamPanel"));
}

TEST_F(TournamentDetailViewTest, UnsuitableRatingsAreExplained) {
    // Literal braces are doubled because fmt::format takes single ones for placeholders. The score
    // of 4001 makes Mila unsuitable for tournament 1.
    server.Command(
        "config",
        fmt::format(R"({{"players": {{"{}": {{"stats": {{"ranking": {{"score": 4001}}}}}}}}}})", mila));
    Open(1);
    Tap("buttonJoin");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup)) << Seen();
    EXPECT_EQ(TextOf("messageText"), "The host expects other players, or another rating.");
    Tap("ok");
    EXPECT_TRUE(ShowsButtons("buttonJoin ")) << GetButtons();
}

TEST_F(TournamentDetailViewTest, RemovedPlayersCantFight) {
    Open(2);
    EXPECT_TRUE(ShowsButtons("buttonFight ")) << GetButtons();
    // Replaces tournament 2 after the page has loaded it, so the client still offers the fight.
    // The new version has no players, and its owner is Mila's id with a digit added, which makes
    // it somebody else's. It started at second 0 and ends in 2999, so it is running.
    server.Command("config", fmt::format(R"({{"tournaments": {{"items": [{{"id": 2, "name": "Sunday Stumble",
        "owner": "{0}1", "description": "", "type": "public", "totalReward": {{"id": "gold", "amount": 5}},
        "maxBattles": 10, "rewardSchema": [], "maxPlayers": 20, "isCancelled": false,
        "startAt": "{1}", "endAt": "{2}", "players": []}}]}}}})",
                                         mila, Date::FromSeconds(0).ToText(), Date::Of(2999, 1, 1).ToText()));
    Tap("buttonFight");
    ASSERT_TRUE(Sees(ViewNames::HomeMatchMaking)) << Seen();
    // Ends the search by hand, which has to lead back to the page with its new state.
    client->state = MatchMakingStateType::Idle;
    ASSERT_TRUE(Sees(ViewNames::TournamentDetail)) << Seen();
    EXPECT_TRUE(ShowsButtons("")) << GetButtons();
    EXPECT_EQ(TextOf("tmpMessage"), "This tournament has already started.");
}

TEST_F(TournamentDetailViewTest, JoinedPlayersCanFightEvenIfNotListed) {
    // The answer counts 3 players but lists only one, who isn't Mila.
    server.Command("faults", R"({"path": "/user-created-tournaments/2", "do": "status", "status": 200,
        "body": {"tournamentInfo": {"id": 2, "currentPlayers": 3, "endAt": "2099-01-01T00:00:00Z"},
                 "players": [{"clientId": "0x0000000000000000000000000000000000001001"}]}})");
    // The player's own list tells the client that she takes part, so it must be loaded before the
    // page opens.
    Finish(StoreActions::Tour_GetListByPlayer());
    Open(2);
    EXPECT_TRUE(ShowsButtons("buttonFight ")) << GetButtons();
    EXPECT_FALSE(Find("myPlayer"));
    Tap("buttonFight");
    EXPECT_TRUE(Sees(ViewNames::HomeMatchMaking));
}

TEST_F(TournamentDetailViewTest, WorksWithoutButtonsRemovedByTheConfiguration) {
    Open(1);
    ASSERT_TRUE(ShowsButtons("buttonJoin "));
    // The button goes at once, before the next tap, so the update after joining has to cope with
    // its absence.
    Find("buttonJoin")->GetParent()->Find("buttonViewGuild")->DestroyNow();
    Tap("buttonJoin");
    EXPECT_TRUE(ShowsButtons("buttonLeave ")) << GetButtons();
}

TEST_F(TournamentDetailViewTest, ShowsTheTeamAtEachVisit) {
    // The figures of the team come from this factory, so it must be registered before the page
    // opens.
    const auto factory = std::make_shared<BattleObjectFactory>();
    factory->AddProvider(std::make_unique<FighterUIProvider>());
    Locator<BattleObjectFactory>::Set(factory);
    const auto seesTeam = [] {
        const SceneObject* team = Find("team");
        return team && team->GetComponentsInChildren<SkeletonGraphic>().size() == 3;
    };
    // The second round shows that the figures come back after the page has been closed.
    for (int i = 0; i < 2; ++i) {
        Open(2);
        EXPECT_TRUE(RunUntil(seesTeam)) << i;
        Tap("close");
    }
    // This tournament hasn't started yet, so the panel is absent at first and has to appear
    // without reopening the page.
    Open(Host(2));
    EXPECT_FALSE(Find("teamPanel"));
    EXPECT_TRUE(RunUntil(seesTeam)) << "shown when the tournament starts";
    // The locator outlives this test, and later ones shouldn't find the factory in it.
    Locator<BattleObjectFactory>::Set(nullptr);
}

TEST_F(TournamentDetailViewTest, RefusesToFightDuringAnArenaSearch) {
    Open(2);
    EXPECT_TRUE(ShowsButtons("buttonFight ")) << GetButtons();
    // Sets the state directly, which spares the test a real search.
    client->state = MatchMakingStateType::PvPLobby;
    EXPECT_THAT(Tap("buttonFight"), testing::HasSubstr("still looking for an opponent"));
    EXPECT_EQ(UIManager::Instance()->GetTopView(LayerType::Panel), ViewNames::TournamentDetail);
}

TEST_F(TournamentDetailViewTest, UnknownTournamentsAreReported) {
    // The id arrives as text in a list here, not as TournamentDetailViewData, and the page has to
    // accept both.
    Show(ViewNames::TournamentDetail, {.initData = std::vector<std::string>{"404"}});
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup)) << Seen();
    // After the message is dismissed, the page must still offer another attempt.
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return Find("retry") != nullptr; }));
}

} // namespace
