/*
 * Checks the rules for passes, quests, lottery tickets, badges and chests. The GoodsTest cases
 * send requests as one signed-in player, after Change has put that player into a known state where
 * the test needs one. The Purse cases call the chest functions directly on a JSON player, without
 * a server. Ask returns just the parsed body, so refusals are recognised by `_errorMessage` rather
 * than by a status.
 */
#include "Dates.h"
#include "PracticeServer.h"
#include "Purse.h"

#include <boost/json.hpp>
#include <gmock/gmock.h>

#include <algorithm>

namespace json = boost::json;

namespace {

const std::string mila = "0x0000000000000000000000000000000000000a11";

/// Sends requests as Mila.
class GoodsTest : public testing::Test {
protected:
    // `path` goes without its "/v1". The reply has to be JSON, or the parser throws and the test
    // fails.
    json::value Ask(const std::string& path, const std::string& body = {}, const char* method = "GET") const {
        return json::parse(
            server.Send(method, "/v1" + path, body, "Authorization: Bearer " + token + "\r\n").body);
    }
    // `player` is JSON text that becomes the value under Mila's address, as in {"players":
    // {"0x...a11": {"quests": [15]}}}.
    void Change(const std::string& player) const {
        server.Command("config", R"({"players": {")" + mila + "\": " + player + "}}");
    }

    const PracticeServer server;
    // Must stay below `server`, since members are built in the order of their declaration and
    // signing in needs the running server.
    const std::string token = server.SignIn();
};

TEST_F(GoodsTest, PremiumStepsIncludeTheFreeRewards) {
    const json::value passes = Ask("/season/user-battle-passes").at("items");
    const json::array &free = passes.at(0).at("milestones").as_array(),
                      &premium = passes.at(1).at("milestones").as_array();
    // Stops the test here if the sizes differ, because the loop uses one index for both lists.
    ASSERT_EQ(free.size(), premium.size());
    for (std::size_t i = 0; i < free.size(); ++i) {
        EXPECT_EQ(free[i].at("score"), premium[i].at("score"));
        const json::array& more = premium[i].at("rewards").as_array();
        for (const json::value& reward : free[i].at("rewards").as_array()) {
            const json::value& info = reward.at("itemInfo");
            // A free reward counts as included if a premium reward has the same id and at least
            // the same amount: 50 is covered by 50 or 80, not by 40.
            const bool isThere = std::ranges::any_of(more, [&](const json::value& one) {
                const json::value& other = one.at("itemInfo");
                return other.at("id") == info.at("id") &&
                       other.at("amount").as_int64() >= info.at("amount").as_int64();
            });
            EXPECT_TRUE(isThere) << free[i].at("tier") << reward;
        }
        // The premium step has to add something, not merely repeat the free rewards.
        EXPECT_GT(more.size(), free[i].at("rewards").as_array().size());
    }
}

/// Quests that pay only once in a lifetime can't supply each season's lottery, so the season brings tickets.
TEST_F(GoodsTest, EachSeasonGivesLotteryTickets) {
    // The player starts without tickets, so both numbers counted below come from the claimed step.
    Change(R"({"passes": {"normal": []}, "stats": {"ranking": {"best": 1100}}, "tickets": []})");
    Ask("/season/user-battle-pass/claim-milestone", R"({"type": "normal", "index": 1})", "POST");
    EXPECT_EQ(Ask("/lottery/users/" + mila).at("numbers").as_array().size(), 2);
}

TEST_F(GoodsTest, StepsKeepTheirNumbersWhenOneIsAdded) {
    Change(R"({"passes": {"premium": [1]}})"); // claimed the second step before bronze-1 had one
    const json::value steps = Ask("/season/user-battle-passes").at("items").at(1).at("milestones");
    // The stored number 1 must still mean silver-3, and no other step may appear as claimed. If
    // numbers followed the position in the list, adding a step could move old claims to other
    // rewards.
    for (const json::value& step : steps.as_array())
        EXPECT_EQ(step.at("claimed").as_bool(), step.at("tier") == "silver-3") << step.at("tier");
    const std::string claim = "/season/user-battle-pass/claim-milestone";
    // Number 5 belongs to bronze-1 and is the highest there is, as the refusal of 6 shows.
    const json::value claimed = Ask(claim, R"({"type": "premium", "index": 5})", "POST");
    EXPECT_EQ(claimed.at("rewards").at(0).at("itemID"), "dust") << "the reward of bronze-1";
    EXPECT_EQ(Ask(claim, R"({"type": "premium", "index": 6})", "POST").at("_errorMessage"),
              "There's no such step.");
}

TEST_F(GoodsTest, AnOwnedPassCantBeBoughtAgain) {
    // An empty list means that the pass is owned but none of its steps is claimed yet.
    Change(R"({"passes": {"premium": []}})");
    EXPECT_EQ(Ask("/season/user-battle-pass/buy", R"({"type": "premium", "redeemCode": ""})", "POST")
                  .at("_errorMessage"),
              "You have this pass already.");
    const json::value articles = Ask("/user-store/items").at("items");
    for (const json::value& article : articles.as_array())
        EXPECT_EQ(article.at("item").at("type"), "gem") << "the pass has one price, in gems";
}

TEST_F(GoodsTest, QuestsWithoutPremiumRewardsAreClaimedOnce) {
    // Quest 15 is claimed already and the premium pass is owned. As the quest has no premium
    // rewards, that part must count as claimed too, and another claim must be refused.
    Change(R"({"passes": {"premium": []}, "quests": [15]})");
    const json::value quests = Ask("/user-quests");
    for (const json::value& quest : quests.at("items").as_array()) {
        if (quest.at("configID") != 15) continue;
        EXPECT_EQ(quest.at("isPremiumClaimed"), true);
    }
    EXPECT_EQ(Ask("/user-quests/claim", R"({"ids": [7015]})", "PUT").at("_errorMessage"),
              "This quest has nothing for you now.");
}

TEST_F(GoodsTest, ProfilesShowOnlyEarnedBadges) {
    const std::string nell = "0x0000000000000000000000000000000000000f66";
    const auto getBadges = [&] {
        return Ask("/players/profile?clientIDs=" + nell).at("items").at(0).at("achievements");
    };
    EXPECT_EQ(getBadges(), json::array());
    // Change writes to Mila's record, so this player's win is set by a command of its own.
    server.Command("config", R"({"players": {")" + nell + R"(": {"counts": {"wins": 1}}}})");
    // Stops before the next line reads the first element of a list that may be empty.
    ASSERT_EQ(getBadges().as_array().size(), 1);
    EXPECT_EQ(getBadges().at(0).at("id"), "first-win");
}

TEST(Purse, ABoosterHalvesTheTimeOfNewChests) {
    json::object player{{"chests", json::array()}, {"boostedUntil", Dates::FromNow(60)}};
    Purse::GiveChest(player, "gold-chest", 0, 0);
    // The booster now ended a minute ago. The first chest must keep its shorter time all the same,
    // because the time is settled when the chest is given.
    player.at("boostedUntil") = Dates::FromNow(-60);
    Purse::GiveChest(player, "gold-chest", 1, 0);
    const json::array& chests = player.at("chests").as_array();
    // One limit of 5400 seconds, or 90 minutes, separates the two: the boosted chest opens within
    // it and the other one later.
    EXPECT_LE(Dates::SecondsUntil(chests[0].at("locked_until").as_string()), 5400);
    EXPECT_GT(Dates::SecondsUntil(chests[1].at("locked_until").as_string()), 5400);
}

TEST(Purse, ChestTypesHaveSeparateSlots) {
    json::object player{{"chests", json::array()}, {"boostedUntil", nullptr}};
    // Takes place 0 among chests of its own type, so place 0 must still be free for a gold chest.
    Purse::GiveChest(player, "coloseum-chest", 0, 5);
    // With two slots, the search gives 0, then 1 once 0 is taken, and nothing when both are.
    for (const int place : {0, 1}) {
        EXPECT_EQ(Purse::FindFreeChestSlot(player, "gold-chest", 2), place);
        Purse::GiveChest(player, "gold-chest", place, place);
    }
    EXPECT_EQ(Purse::FindFreeChestSlot(player, "gold-chest", 2), std::nullopt);
}

} // namespace
