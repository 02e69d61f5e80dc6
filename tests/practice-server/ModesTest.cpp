/*
 * Plays battles in towers, tournaments, brackets and plain duels, and checks what they leave in
 * Mila's data: currencies, floors won, standings and mails. Fight queues her, waits until there is
 * an opponent, forces the end and returns the reward message; the tests then read the world
 * directly. Winner 0 is Mila and 1 her opponent. Battles within a test build on each other, so the
 * expected numbers depend on their order.
 */
#include "Evening.h"
#include "Http.h"
#include "Purse.h"
#include "Towers.h"

#include <gmock/gmock.h>

namespace {

/// Battles in modes that have rewards and counts of their own.
struct ModesTest : Evening {
    json::object& Player() { return world.Player(mila); }
    // A currency that isn't among the balances counts as 0.
    std::int64_t Own(const char* currency) {
        for (const json::value& one : Purse::Balances(Player())) {
            if (one.at("id") == json::value(currency)) return one.at("amount").as_int64();
        }
        return 0;
    }
    /// Plays a battle and returns the message about its rewards.
    std::string Fight(const char* mode, const json::object& options, int winner) {
        // The order matters: the battle exists only after the wait, and Force needs one to end.
        Queue(mila, mode, options);
        Wait(10); // for an opponent
        lobby.Find(mila).Force({{"do", "end"}, {"winner", winner}});
        return Record().reward;
    }
};

TEST_F(ModesTest, TowersPayEachWinAndABonusForTheFirst) {
    // Mila hasn't won on the third floor yet. Its first difficulty gives 50 gold, and the first win 10 gems.
    const json::object options{{"towerID", "lighthouse"}, {"floorIndex", 3}, {"difficulty", 1}};
    // Looks the floors up anew at each call, since a win may add one. Floor 3 has index 2, and the
    // text is empty as long as there are fewer than three entries.
    const auto wins = [&] {
        const json::array& floors = Player().at("towers").at(0).at("floors").as_array();
        return floors.size() < 3 ? "" : json::serialize(floors.at(2).at("difficulties"));
    };
    // A defeat must not create an entry for the floor.
    Fight("tower", options, 1);
    EXPECT_EQ(wins(), "");
    const std::int64_t gems = Own("gem");
    EXPECT_THAT(Fight("tower", options, 0), testing::HasSubstr(R"("amount":50,"source":"tower")"));
    EXPECT_EQ(Own("gem"), gems + 10);
    // The second win raises the count to 2 but brings no more gems.
    Fight("tower", options, 0);
    EXPECT_EQ(Own("gem"), gems + 10);
    EXPECT_EQ(wins(), R"([{"difficulty":1,"wins":2}])");
}

// One win on a floor opens the first difficulty of the next, and difficulties follow one another:
// after 1 on the second floor comes 1.5, but not yet 2. Without a win, as in the belfry, just the
// first difficulty of the first floor is open.
TEST_F(ModesTest, TowerFloorsUnlockOneByOne) {
    // In the lighthouse Mila has won two difficulties of the first floor and one of the second.
    const struct {
        const char* tower;
        int floor;
        double difficulty;
        bool isOpen;
    } cases[] = {{"lighthouse", 1, 2, true}, {"lighthouse", 2, 1.5, true},  {"lighthouse", 2, 2, false},
                 {"lighthouse", 3, 1, true}, {"lighthouse", 3, 1.5, false}, {"belfry", 1, 1, true},
                 {"belfry", 1, 1.5, false},  {"belfry", 2, 1, false}};
    for (const auto& [tower, floor, difficulty, isOpen] : cases) {
        SCOPED_TRACE(testing::Message() << tower << " " << floor << " " << difficulty);
        const json::object options{
            {"teamID", 1}, {"towerID", tower}, {"floorIndex", floor}, {"difficulty", difficulty}};
        if (isOpen) {
            EXPECT_NO_THROW(lobby.GiveTicket(mila, "tower", options));
        } else {
            EXPECT_THROW(lobby.GiveTicket(mila, "tower", options), RequestError);
        }
    }
}

TEST_F(ModesTest, MiniTournamentMilestonesSendMail) {
    // Mila has played three of seven battles and won two. The third win brings a mail.
    const std::size_t mails = Player().at("mails").as_array().size();
    // A reference into the player's data, so it shows the new numbers after each battle.
    const json::value& standing = Player().at("miniTournament");
    Fight("mini-tournament", {}, 1);
    EXPECT_EQ(json::serialize(standing), R"({"totalWins":2,"totalBattles":4})");
    Fight("mini-tournament", {}, 0);
    EXPECT_EQ(json::serialize(standing), R"({"totalWins":3,"totalBattles":5})");
    ASSERT_EQ(Player().at("mails").as_array().size(), mails + 1);
    EXPECT_EQ(Player().at("mails").as_array().back().at("rewardsV2").at(0).at("itemInfo").at("amount"), 150);
    // Five battles have been counted, so two of these three still count: 3 + 2 wins and 5 + 2
    // battles.
    for (int i = 0; i < 3; ++i) Fight("mini-tournament", {}, 0);
    EXPECT_EQ(json::serialize(standing), R"({"totalWins":5,"totalBattles":7})")
        << "seven battles are the limit";
}

/// Days may pass before a player returns to a battle.
TEST_F(ModesTest, BattlesEndEvenIfTheirEventIsGone) {
    const auto empty = [&](const char* document, const char* list) {
        // The two pointers are captured by value, because the parameters are gone when the
        // returned function runs.
        return [&, document, list] { world[document].at(list) = json::array(); };
    };
    const struct {
        const char* mode;
        json::object options;
        std::function<void()> forget;
    } cases[] = {
        {"tournaments", {{"tournamentID", 2}}, empty("tournaments", "items")},
        {"tower",
         {{"towerID", "lighthouse"}, {"floorIndex", 1}, {"difficulty", 1}},
         empty("towers", "items")},
        {"bracket",
         {{"bracketID", 77}, {"matchID", 205}, {"opponentID", otto}},
         [&] { world["brackets"].clear(); }},
        {"pvp", {}, [&] { Player().at("artifacts") = json::array(); }},
    };
    for (const auto& [mode, options, forget] : cases) {
        SCOPED_TRACE(mode);
        Queue(mila, mode, options);
        Wait(10);
        // An input before the data vanishes makes sure that the battle is under way.
        Input(mila, BattleRequest::UndoOrCast, {{"input", "cast"}, {"target_fighter_id", 1}});
        forget();
        // Drops the earlier texts, so that the last one below must come from the end of the
        // battle.
        TakeTexts(mila);
        lobby.Find(mila).Force({{"do", "end"}, {"winner", 0}}); // a tower counts only victories
        EXPECT_EQ(playerStates.GetState(mila), "idle");
        EXPECT_EQ(TakeTexts(mila).back(), R"({"message":"game_ended"})");
    }
}

TEST_F(ModesTest, FloorsCanBeAddedToATower) {
    Towers::AddFloors(world, 97);
    const json::array& floors = world["towers"].at("items").at(0).at("floors").as_array();
    // The tower begins with three floors, and 3 + 97 = 100. Floors are numbered from 1, so the
    // last index equals the size.
    EXPECT_EQ(floors.size(), 100u);
    EXPECT_EQ(floors.back().at("index"), 100);
}

} // namespace
