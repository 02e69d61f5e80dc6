#include "Sides.h"

#include "../ProjectFiles.h"
#include "SampleSides.h"
#include "World.h"
#include "battle/Computer.h"

#include <boost/json.hpp>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

/// Creates a side with Mila's first three creatures. `members` has the gear and card options of each.
Side MakeSide(const std::array<const char*, 3>& members) {
    World world(ProjectFile("tools/practice-server/data"), "", "localhost");
    json::array team;
    for (const char* member : members) {
        const std::ptrdiff_t position = std::ssize(team);
        json::object& added = team.emplace_back(json::parse(member)).as_object();
        added["fighterID"] = 101 + position;
        added["position"] = position;
    }
    return Sides::OfPlayer(world, "0x0000000000000000000000000000000000000a11",
                           {{"id", "1"}, {"name", "Three"}, {"members", team}}, nullptr);
}

TEST(Sides, ShareGearByPriority) {
    // Mila has two gears for HP, and one of level 2 for speed.
    const Side side = MakeSide({R"({"gearType": "speed", "gearPriority": 1, "partOptions": null})",
                                R"({"gearType": "speed", "gearPriority": 3, "partOptions": null})",
                                R"({"gearType": "hp", "gearPriority": 0, "partOptions": null})"});
    std::vector<int> levels;
    for (const Creature& one : side.creatures) levels.push_back(one.fighter.gearLevel);
    EXPECT_THAT(levels, ElementsAre(0, 2, 1));
}

TEST(Sides, UseTheChosenCards) {
    const char* second =
        R"({"gearType": null, "gearPriority": 0, "partOptions": {"mouth": 1, "horn": 1, "back": 0, "tail": 0}})";
    const char* first = R"({"gearType": null, "gearPriority": 0, "partOptions": null})";
    const auto cardsOf = [](const char* pudding) {
        return MakeSide({pudding, pudding, pudding}).creatures[0].cards;
    };
    EXPECT_THAT(cardsOf(first),
                ElementsAre("plant-mouth-10", "plant-horn-04", "plant-back-02", "plant-tail-06"));
    EXPECT_THAT(cardsOf(second),
                ElementsAre("plant-mouth-10", "plant-horn-16", "plant-back-02", "plant-tail-06"))
        << "only its horn is a grown part";
}

TEST(Sides, HaveTheStatsOfTheirPages) {
    // The stats of their parts, with a scarf (+12 HP, -2 skill) and shoes (+2 speed, -4 morale)
    Side side = MakeSide({R"({"gearType": "hp", "gearPriority": 0, "partOptions": null})",
                          R"({"gearType": null, "gearPriority": 0, "partOptions": null})",
                          R"({"gearType": "speed", "gearPriority": 0, "partOptions": null})"});
    const auto read = [&](std::size_t place) {
        const Stats& stats = side.creatures.at(place).fighter.stats;
        return std::array{stats.hp, stats.speed, stats.skill, stats.morale};
    };
    EXPECT_THAT(read(0), ElementsAre(556 + 12, 31, 31 - 2, 41));
    EXPECT_THAT(read(1), ElementsAre(376, 41, 31, 61));
    EXPECT_THAT(read(2), ElementsAre(454, 57 + 2, 35, 28 - 4));

    World world(ProjectFile("tools/practice-server/data"), "", "localhost");
    Sides::ApplyFloorEffects(side, world["towers"].at("items").at(0).at("floors").at(2));
    EXPECT_THAT(read(1), ElementsAre(338, 33, 31, 61)) << "90% of its HP, 80% of its speed";
}

/// Plays like somebody who only reads the cards: those that do most for their energy come first.
void PlayByHand(Battle& battle, int team) {
    std::vector<Card> hand;
    for (const auto& card : battle.state.teams[team].hand) {
        if (card && !card->disabled) hand.push_back(*card);
    }
    std::ranges::sort(hand, std::greater(), [](const Card& card) {
        return (card.attack + 0.5 * card.shield) / (card.energy + 0.2);
    });
    for (const Card& card : hand) battle.Pick(team, card.uniqueId);
    battle.SetReady(team);
}

/// Newcomers can choose a team only once.
TEST(FirstTeams, AreSimilarlyStrong) {
    World world(ProjectFile("tools/practice-server/data"), "", "localhost");
    std::vector<Side> teams;
    for (const auto& [id, player] : world["players"]) {
        if (!player.at("isComputer").as_bool()) continue;
        for (const json::value& team : player.at("teams").as_array())
            teams.push_back(Sides::OfPlayer(world, id, team, nullptr));
    }
    constexpr int battles = 12; // against each of the others
    for (const Side& team : teams) {
        int wins = 0;
        for (const Side& other : teams) {
            if (&other == &team) continue;
            for (int seed = 1; seed <= battles; ++seed) {
                BattleRecord record;
                record.sides = {team, other};
                record.dice.seed = static_cast<std::uint64_t>(seed);
                record.strength = 0;
                Battle battle(std::move(record), Cards());
                while (!battle.state.winner) {
                    battle.BeginRound();
                    PlayByHand(battle, 0);
                    PlayByComputer(battle, 1);
                    battle.PlayRound();
                }
                wins += battle.state.winner == Battle::FirstWins;
            }
        }
        const std::size_t all = battles * (teams.size() - 1);
        EXPECT_GT(wins, 0.4 * all) << team.teamName;
        EXPECT_LT(wins, 0.8 * all) << team.teamName;
    }
}

TEST(Cards, OfGrownPartsAreStronger) {
    World world(ProjectFile("tools/practice-server/data"), "", "localhost");
    const json::object& cards = world["card-abilities"];
    for (const auto& [name, card] : cards) {
        const std::size_t number = name.rfind('-') + 1;
        const int value = std::stoi(name.substr(number));
        if (value > 12) continue;
        const json::value* grown =
            cards.if_contains(std::string(name.substr(0, number)) + std::to_string(value + 12));
        ASSERT_TRUE(grown) << name;
        const auto strength = [](const json::value& one) {
            return one.at("defaultAttack").as_int64() + one.at("defaultDefense").as_int64();
        };
        EXPECT_GT(strength(*grown), strength(card)) << name;
    }
}

} // namespace
