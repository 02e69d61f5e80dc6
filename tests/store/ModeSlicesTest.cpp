/*
 * Sends actions with prepared answers through the store and checks how the slices for tournaments,
 * the coliseum, towers, brackets and tiers take them in. `Reduce` applies an action with its
 * answer and `State()` then gives the resulting slices, so each test goes on from what its earlier
 * calls left and the steps can't be reordered. Slices that must stay the same are compared by
 * pointer, and some older slices are kept to show that an update builds a new one.
 */
#include "AnsweredStoreTest.h"
#include "models/modes/BracketData.h"
#include "models/modes/ColiseumData.h"
#include "models/modes/LeaderboardDataV2.h"
#include "models/modes/TournamentPlayersData.h"
#include "models/modes/TowersData.h"
#include "models/modes/UserTowersData.h"
#include "store/actions/AccountActions.h"
#include "store/actions/ModeActions.h"
#include "store/slices/BracketReducer.h"
#include "store/slices/ColiseumStateReducer.h"
#include "store/slices/PlayerStatReducer.h"
#include "store/slices/TowersStateReducer.h"
#include "store/slices/UserTowersStateReducer.h"

#include <gmock/gmock.h>

using namespace StoreActions;

namespace {

class ModeSlicesTest : public AnsweredStoreTest {
protected:
    // Sets the flag that makes other reducers leave out offers for tokens. It restores the stats
    // directly, so no answer to `GetPlayerStats` is involved.
    void UseOrdinaryAccount() { Restore<PlayerStatReducer>(R"({"isWeb2Mode": true})"); }

    /// Applies the action and describes all tournaments: id, number of players, "*" if the player has joined,
    /// and the players if they are known.
    std::string Tournaments(const ActionPtr& action, const std::string& answer = "{}") {
        Reduce(action, answer);
        std::string text;
        for (const auto& one : State().GetTournaments()->tournaments) {
            const auto& joined = State().GetTournaments()->joinedTours;
            const bool isJoined = std::ranges::find(joined, one->id) != joined.end();
            text += fmt::format("{}:{}{} ", one->id, one->currentPlayers, isJoined ? "*" : "");
            // The tournament's own count and the one kept with its players are printed separately,
            // so an update that reaches only one of them shows up. For example, "1:2* (1 of 2
            // ann#1)" is a joined tournament with two players of whom one is known.
            const auto known = State().GetTournamentPlayers()->Get(one->id);
            if (!known) continue;
            text += fmt::format("({} of {}", known->players.size(), known->tournament.currentPlayers);
            for (const TournamentPlayer& player : known->players)
                text += fmt::format(" {}#{}", player.clientId, player.rank);
            text += ") ";
        }
        return text;
    }
};

TEST_F(ModeSlicesTest, TournamentsTrackTheirPlayers) {
    // Only the first two entries have an id, so the null and the nameless-id entry are dropped. A
    // missing player count reads as 0.
    const std::string list = R"({"userCreatedTournaments": [{"id": 1, "currentPlayers": 4},
        {"id": 2, "totalReward": {"id": "zlt_ex", "amount": 5}}, null, {"name": "none"}]})";
    EXPECT_EQ(Tournaments(Tour_GetList(), list), "1:4 2:0 ");
    // Each of these answers replaces the set of joined tournaments, so the star moves from 1 to 2.
    // The entries lack a player count, and the known 4 must survive that.
    EXPECT_EQ(Tournaments(Tour_GetListByPlayer(), R"({"userCreatedTournaments": [{"id": 1}]})"), "1:4* 2:0 ");
    EXPECT_EQ(Tournaments(Tour_GetListByPlayer(), R"({"userCreatedTournaments": [{"id": 2}]})"), "1:4 2:0* ");
    // Details correct both counts from 4 to 1. A player without a rank gets rank 1.
    EXPECT_EQ(Tournaments(Tour_GetDetail(1), R"({"tournamentInfo": {"id": 1, "currentPlayers": 1},
                                                 "players": [{"clientId": "ann"}]})"),
              "1:1 (1 of 1 ann#1) 2:0* ");
    const auto before = State().GetTournamentPlayers();
    // The second round repeats the registration: the player must not be listed twice, and the
    // count is taken from the answer, so it stays 2.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(Tournaments(Tour_Register(1, ""), R"({"totalRegistered": 2})"),
                  "1:2* (2 of 2 ann#1 me#2) 2:0* ");
    }
    // Removing a player lowers both counts but doesn't renumber the others, so "me" keeps rank 2.
    // Removing the player's own id also ends the participation, which takes away the star.
    EXPECT_EQ(Tournaments(Tour_KickMember(1, "ann", true)), "1:1* (1 of 1 me#2) 2:0* ");
    EXPECT_EQ(Tournaments(Tour_KickMember(1, "me", false)), "1:0 (0 of 0) 2:0* ");
    EXPECT_EQ(before->Get(1)->players.size(), 1) << "a list that was kept doesn't change";

    // The creator counts as joined and becomes the first known player without a request for
    // details.
    EXPECT_EQ(Tournaments(Tour_Create({}, 60, 60), R"({"tournament": {"id": 3, "currentPlayers": 1}})"),
              "1:0 (0 of 0) 2:0* 3:1* (1 of 1 me#1) ");
    // Tournament 99 isn't in the list, so neither a registration nor empty details may add it or
    // build new slices.
    const DataStore::RootState now = GameServerAPI::Store();
    Reduce(Tour_Register(99, ""), R"({"totalRegistered": 2})");
    Reduce(Tour_GetDetail(99), "{}");
    EXPECT_EQ(State().GetTournaments(), now->GetTournaments());
    EXPECT_EQ(State().GetTournamentPlayers(), now->GetTournamentPlayers());

    UseOrdinaryAccount();
    // Tournament 2 goes because its reward is a token. Tournament 3 stays although the answer
    // lacks it. The list sets the count of 1 back to 4 but doesn't touch the separate player data,
    // hence "0 of 0".
    EXPECT_EQ(Tournaments(Tour_GetList(), list), "1:4 (0 of 0) 3:1* (1 of 1 me#1) ");
}

TEST_F(ModeSlicesTest, OnlyACompletePlayerListEndsParticipation) {
    const auto read = [&](const std::string& players) {
        return Tournaments(Tour_GetDetail(1),
                           R"({"tournament": {"id": 1, "currentPlayers": 2}, "players": )" + players + "}");
    };
    // Both spellings of the id's key are accepted, and ids are turned to lower case, which is why
    // "ME" matches the player "me".
    EXPECT_EQ(read(R"([{"clientID": "ANN"}, {"clientID": "ME"}])"), "1:2* (2 of 2 ann#1 me#1) ");
    // One of two players is known, so the player's absence proves nothing and the star stays. In
    // the next answer two of two are known without the player, and the star goes.
    EXPECT_EQ(read(R"([{"clientId": "ann"}])"), "1:2* (1 of 2 ann#1) ");
    EXPECT_EQ(read(R"([{"clientId": "ann"}, {"clientId": "bob"}])"), "1:2 (2 of 2 ann#1 bob#1) ");

    // The user id itself may also contain capitals. Joining, registering again and leaving must
    // all match "MILA" with the listed "mila", or the player would appear twice or couldn't be
    // removed.
    Restore<LoginStateReducer>(R"({"userId": "MILA"})");
    EXPECT_EQ(read(R"([{"clientId": "ann"}, {"clientId": "MILA"}])"), "1:2* (2 of 2 ann#1 mila#1) ");
    EXPECT_EQ(Tournaments(Tour_Register(1, "")), "1:2* (2 of 2 ann#1 mila#1) ");
    EXPECT_EQ(Tournaments(Tour_KickMember(1, "MILA", true)), "1:1 (1 of 1 ann#1) ");
}

TEST_F(ModeSlicesTest, OrdinaryAccountsLoseOffersForTokens) {
    Reduce(ColiseumCheck(),
           R"({"ticketInfo": {"normal": {"currency": "gold"}, "premium": {"currency": "zlt"}}})");
    Tournaments(Tour_GetList(),
                R"({"userCreatedTournaments": [{"id": 1}, {"id": 2, "totalReward": {"id": "zlt"}}]})");
    // Stats that leave the mode as it was must not rebuild the other slices. Once the flag turns
    // on, the lists that are already loaded are filtered: tournament 2 and the premium ticket
    // disappear without new requests for them.
    const DataStore::RootState before = GameServerAPI::Store();
    Reduce(GetPlayerStats(), R"({"isWeb2Mode": false})");
    EXPECT_EQ(State().GetColiseum(), before->GetColiseum());
    EXPECT_EQ(State().GetTournaments(), before->GetTournaments());
    EXPECT_EQ(Tournaments(GetPlayerStats(), R"({"isWeb2Mode": true})"), "1:0 ");
    EXPECT_FALSE(State().GetColiseum()->ticketInfo.Contains("premium"));
}

TEST_F(ModeSlicesTest, NewColiseumSessionsStartAtZero) {
    const char* session = R"({"sessionStatus": "%s", "win": 5, "lose": 1, "ticketInfo": {
        "normal": {"nextSessionCost": 250, "currency": "gold"},
        "premium": {"nextSessionCost": 30, "currency": "zlt_in"}}})";
    // Fills in the status and describes the slice as "wins:losses gold-cost token-cost". The
    // template is copied for each call because `replace` changes the text.
    const auto check = [&](std::string status) {
        std::string answer = session;
        Reduce(ColiseumCheck(), answer.replace(answer.find("%s"), 2, status));
        const auto data = State().GetColiseum();
        return fmt::format("{}:{} {} {}", data->win, data->lose, data->GetNextGoldCost(),
                           data->GetNextZLTCost());
    };
    EXPECT_EQ(check("finished"), "5:1 250 30");
    // This answer has only a team. The status and the costs must be kept from the previous answer.
    Reduce(ColiseumUpdateTeamPosition({{7, 1}}), R"({"team": {"fighters": [{"fighterId": 7}]}})");
    EXPECT_EQ(State().GetColiseum()->sessionStatus, "finished")
        << "the answer only needs to contain what has changed";
    EXPECT_EQ(State().GetColiseum()->GetNextGoldCost(), 250);
    EXPECT_EQ(State().GetColiseum()->team->fighters.size(), 1u);
    // Without a team, the answer to a new session is too incomplete to apply: the slice stays as
    // it was and the action asks for a reread. The same status with an empty team is accepted
    // below.
    const ActionPtr unknown = ColiseumCreateSession(1, "normal");
    Reduce(unknown, R"({"sessionStatus": "selecting-parts"})");
    EXPECT_TRUE(unknown->needsReread);
    EXPECT_EQ(State().GetColiseum()->sessionStatus, "finished");
    Reduce(ColiseumCreateSession(1, "normal"), R"({"sessionStatus": "selecting-parts", "team": {}})");
    EXPECT_EQ(State().GetColiseum()->win, 0);
    EXPECT_TRUE(State().GetColiseum()->team->fighters.empty()) << "nothing remains of the last session";
    // The answer still says 5 wins and 1 loss, but for a failed session the result is 0:0.
    EXPECT_EQ(check("finished-fail"), "0:0 250 30");
    // None of these answers describes the session, only a currency, so each action has to ask for
    // a reread.
    for (const ActionPtr& change : {ColiseumCreateSession(1, "normal"), ColiseumSolveCursed({}),
                                    ColiseumUpdateTeamPosition({{7, 1}})}) {
        Reduce(change, R"({"currencies": [{"id": "gold", "amount": 5}]})");
        EXPECT_TRUE(change->needsReread) << *change->apiUrl;
    }
    EXPECT_EQ(check("finished_fail"), "0:0 250 30") << "servers use both spellings";
    UseOrdinaryAccount();
    // For an ordinary account the premium ticket is left out, so its cost is the default of 100
    // and not the 30 from the answer. The gold cost is unaffected.
    EXPECT_EQ(check("selecting-parts"), "5:1 250 100");
    // A list can't be read as a session, so the wins from the last answer remain.
    Reduce(ColiseumCheck(), "[]");
    EXPECT_EQ(State().GetColiseum()->win, 5);
    EXPECT_TRUE(SurvivesSaving<ColiseumStateReducer>());
}

TEST_F(ModeSlicesTest, TowerDetailsAddFloors) {
    Reduce(GetTowers(true), R"({"items": [{"id": "a", "name": "Ash"}, null, {"id": "b", "endTime": ""}]})");
    const auto before = State().GetTowers();
    // The floors arrive in the order 3, 1, 2 and must be sorted by index. Only the floors are
    // taken from the details: the name "other" is ignored, and the tower keeps the empty name from
    // the list.
    Reduce(GetTowerDetail("b"), R"({"id": "b", "name": "other", "floors": [{"index": 3}, {"index": 1,
        "difficulties": [4], "scenes": [{"teamID": "x"}]}, {"index": 2, "difficulties": null}]})");
    const auto tower = State().GetTowers()->Find("b");
    EXPECT_EQ(tower->name, "");
    ASSERT_EQ(tower->floors.size(), 3);
    EXPECT_EQ(tower->floors[0].scenes[0].teamID, "x");
    EXPECT_EQ(tower->floors[0].difficulties, std::vector{4.0});
    EXPECT_EQ(tower->floors[0].defaultRewards.size(), 3);
    // Floor 3 has no difficulties and floor 2 has null, and neither has scenes. Both cases get the
    // same defaults, while floor 1 above keeps its own values.
    for (const std::size_t i : {1, 2}) {
        EXPECT_EQ(tower->floors[i].index, i + 1);
        EXPECT_EQ(tower->floors[i].difficulties, (std::vector<double>{1, 1.5, 2}));
        EXPECT_EQ(tower->floors[i].scenes[0].teamID, "1");
    }
    // The slice read earlier must not gain floors, and the tower without new details stays the
    // same.
    EXPECT_TRUE(before->Find("b")->floors.empty());
    EXPECT_EQ(before->Find("a"), State().GetTowers()->Find("a"));

    // Details for a tower that isn't in the list are dropped, and a failed request leaves the
    // slice alone.
    const auto known = State().GetTowers();
    Reduce(GetTowerDetail("c"), R"({"id": "c"})");
    Fail(GetTowers(true));
    EXPECT_EQ(State().GetTowers(), known);
    EXPECT_TRUE(SurvivesSaving<TowersStateReducer>());
}

TEST_F(ModeSlicesTest, TowersMissingFromTheAnswerHaveNoProgress) {
    Reduce(GetUserTowers({"z"}), R"({"items": [{"towerID": "z", "floors": [{"index": 5}]}]})");
    // The floors come in reverse and are sorted, so the first one has index 1.
    Reduce(GetUserTowers({"x"}), R"({"items": [{"towerID": "x", "floors": [{"index": 2}, {"index": 1}]}]})");
    EXPECT_EQ(State().GetUserTowers()->Find("x")->floors[0].index, 1);
    // A failed request says nothing about progress, so "w" must not be entered and "x" must keep
    // its two floors.
    Fail(GetUserTowers({"x", "w"}));
    Reduce(GetUserTowers({"y"}), R"({"items": []})");
    std::string towers;
    for (const UserTower& one : State().GetUserTowers()->items)
        towers += fmt::format("{}{}{} ", one.towerID, one.floors.size(), one.IsOutOfDate() ? "!" : "");
    // Each entry is the id, the number of floors and "!" if outdated. "y" was requested but isn't
    // in the answer, so it is stored as up to date with no floors.
    EXPECT_EQ(towers, "x2 z1 y0 ");
    EXPECT_TRUE(SurvivesSaving<UserTowersStateReducer>());
}

TEST_F(ModeSlicesTest, BracketsAreReadAndExpireAfterBattles) {
    // The answer has gaps that must not spoil the bracket: a set with a single score and a
    // participant id that is null. The id 9 is also a number in the match but a text in the list
    // of participants.
    Reduce(Bracket_GetTournament(), R"({"data": {"id": "7", "attributes": {"name": "Cup"}}, "included": [
        {"type": "match", "id": "8", "attributes": {"round": 1, "score_in_sets": [[3, 1], [2]],
            "points_by_participant": [{"participant_id": 9, "scores": [3]}, {"participant_id": null}]}},
        {"type": "participant", "id": "9", "attributes": {"name": "Ann 0xa"}}]})");
    EXPECT_TRUE(State().GetBracket()->IsValid());
    EXPECT_TRUE(SurvivesSaving<BracketReducer>());
    const auto known = State().GetBracket();
    // An answer with errors instead of data must leave the bracket as it was.
    Reduce(Bracket_GetTournament(), R"({"errors": []})");
    EXPECT_EQ(State().GetBracket(), known);
    EXPECT_FALSE(known->IsOutdated());
    Reduce(BattlesOver());
    EXPECT_TRUE(State().GetBracket()->IsOutdated()) << "a match may have been decided";
}

TEST_F(ModeSlicesTest, TiersOfAllPlayersAreMerged) {
    Reduce(GetUserTiers({"a", "b"}), R"({"items": [{"clientID": "a", "score": 1}, {"clientID": "b"}]})");
    // The leaderboard also updates the tier of "a" in the list of user tiers, in place, so there
    // are still two entries. "b" has no tier in its answer and gets the lowest default.
    Reduce(GetLeaderboardV2(0, 100), R"({"items": [{"clientID": "a", "score": 9, "tier": "gold-1"}]})");
    EXPECT_EQ(State().GetLeaderboardV2()->items.size(), 1);
    EXPECT_FALSE(State().GetLeaderboardV2()->IsOutdated());
    ASSERT_EQ(State().GetUserTiers()->items.size(), 2);
    EXPECT_EQ(State().GetUserTiers()->items[0].tier, "gold-1");
    EXPECT_EQ(State().GetUserTiers()->Get("b")->tier, "bronze-3");
    EXPECT_FALSE(State().GetUserTiers()->Get("b")->IsOutdated());
}

} // namespace
