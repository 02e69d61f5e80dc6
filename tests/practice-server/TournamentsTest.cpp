/*
 * Plays tournament battles in the fixture's world and checks what they change: ratings, win and
 * battle counts, the opponent, the allowed equipment and the mailed prizes. A test edits the
 * tournament through Cup or Find, lets Fight queue Mila and end the battle by force, then reads
 * Record for the battle and Find for the new figures. Creating tournaments is tested over HTTP
 * instead, on a separate server.
 */
#include "Tournaments.h"

#include "Dates.h"
#include "Evening.h"
#include "PracticeServer.h"

#include <boost/json.hpp>

namespace {

const std::string greta = "0x0000000000000000000000000000000000001001"; // played by the computer
const std::string hugo = "0x0000000000000000000000000000000000001004";

/// "Sunday Stumble" has begun, with Greta, Mila and Hugo.
class TournamentsTest : public Evening {
protected:
    // The list counts from 0, so index 1 is the tournament that Fight joins as ID 2.
    json::object& Cup() { return world["tournaments"].at("items").at(1).as_object(); }
    // Returns a reference into the world, so tests can also write through it.
    json::object& Find(const std::string& player) {
        for (json::value& one : Cup().at("players").as_array()) {
            if (one.at("clientId") == json::value(player)) return one.as_object();
        }
        throw std::runtime_error("this player isn't in the tournament");
    }
    void Fight(Battle::Result end) {
        Queue(mila, "tournaments", {{"tournamentID", 2}});
        Wait(60); // until the computer takes the second side
        lobby.Find().Force({{"do", "end"}, {"winner", static_cast<int>(end)}});
    }
};

TEST_F(TournamentsTest, BattlesChangeBothRatingsUpToTheLimit) {
    // Ten battles are the limit. This puts Hugo at it, which leaves Greta as the opponent, and the
    // same number later makes Mila's own request fail.
    Find(hugo)["totalBattles"] = 10;
    const std::int64_t mine = Find(mila).at("elo").as_int64(), hers = Find(greta).at("elo").as_int64();
    Fight(Battle::FirstWins);
    EXPECT_EQ(Record().sides[1].player, greta) << "the only one with battles left";
    // The gain is measured first, so that the next check can demand that Greta loses exactly as
    // much.
    const std::int64_t won = Find(mila).at("elo").as_int64() - mine;
    EXPECT_GT(won, 16) << "she was the weaker one";
    EXPECT_EQ(Find(greta).at("elo"), hers - won);
    EXPECT_EQ(Find(mila).at("wins"), 4);
    EXPECT_EQ(Find(mila).at("totalBattles"), 6);
    EXPECT_EQ(Find(greta).at("totalBattles"), 7);

    Find(mila)["totalBattles"] = 10;
    EXPECT_THROW(Queue(mila, "tournaments", {{"tournamentID", 2}}), RequestError);
    EXPECT_THROW(Queue(mila, "tournaments", {{"tournamentID", 1}}), RequestError) << "she isn't in it";
}

TEST_F(TournamentsTest, AbsentPlayersArePlayedByTheComputer) {
    Find(greta)["totalBattles"] = 10;
    Fight(Battle::SecondWins);
    EXPECT_EQ(Record().sides[1].player, hugo);
    EXPECT_TRUE(Record().sides[1].isComputer);
    // The win counts for Hugo although the computer played for him.
    EXPECT_EQ(Find(hugo).at("wins"), 2);
}

TEST_F(TournamentsTest, NewTournamentsHavePlayers) {
    const PracticeServer server;
    const std::string token = "Authorization: Bearer " + server.SignIn() + "\r\n";
    server.Command("fill", R"({"tournaments": 1})"); // generated ones must not get in the way
    for (const char* type : {"public", "private", "guild_only"}) {
        const json::object options{{"name", type},
                                   {"type", type},
                                   {"totalReward", {{"id", "gold"}, {"amount", 100}}},
                                   {"rewardSchema", json::array()},
                                   {"maxPlayers", 20},
                                   {"fromElo", 0},
                                   {"toElo", 4000},
                                   {"registrationDuration", 60},
                                   {"battleDuration", 600}};
        const std::string made =
            server.Ask("/v1/user-created-tournaments", json::serialize(options), token).body;
        // The count is read from the reply to the creation itself, so the players must have joined
        // before the server answers.
        EXPECT_GT(json::parse(made).at("tournament").at("currentPlayers").as_int64(), 1) << made;
    }
}

TEST_F(TournamentsTest, ForbiddenArtifactsAndCardsArentUsed) {
    const auto hasSecondCard = [&] {
        return std::ranges::count(Record().sides[0].creatures[0].cards, "plant-horn-16") > 0;
    };
    // The allowed round comes first. It proves that Mila has the artifact and the card, without
    // which their absence in the second round would mean nothing.
    for (const bool isAllowed : {true, false}) {
        Cup()["artifactLevel"] = isAllowed ? 4 : 0;
        Cup()["evolutionPartEnabled"] = isAllowed;
        Fight(Battle::Draw);
        EXPECT_EQ(Record().sides[0].artifact.has_value(), isAllowed);
        EXPECT_EQ(hasSecondCard(), isAllowed);
    }
}

TEST_F(TournamentsTest, PrizesAreMailedOnce) {
    // A reference, so mails that are added later show up in its size.
    const json::array& mails = world.Player(mila).at("mails").as_array();
    const std::size_t before = mails.size();
    Tournaments::PayPrizes(world);
    EXPECT_EQ(mails.size(), before);
    // Until now the tournament was still running and paid nothing. With its end in the past, the
    // first of the two calls pays and the second must add no mail.
    Cup()["endAt"] = Dates::FromNow(-1);
    for (int i = 0; i < 2; ++i) Tournaments::PayPrizes(world);
    ASSERT_EQ(mails.size(), before + 1);
    EXPECT_EQ(mails.back().at("rewardsV2").at(0).at("itemInfo").at("amount"), 100) << "the second place";
}

} // namespace
