/*
 * Lays out generated brackets and checks the geometry, without any user interface. MakeBracket
 * turns a list of rounds into parsed data, and BracketPlan computes a box for each match and the
 * links between them. One test looks at exact positions in a regular bracket, the other at limits
 * that must hold even for odd ones.
 */
#include "modes/bracket/BracketPlan.h"

#include "engine/data/Json.h"
#include "models/modes/BracketData.h"

#include <gtest/gtest.h>

#include <numeric>

namespace {

struct Round {
    int number;
    int matches;
};

/// Creates a bracket whose matches are numbered consecutively.
std::shared_ptr<BracketData> MakeBracket(const std::vector<Round>& rounds) {
    std::vector<Json> included;
    for (const auto& [number, matches] : rounds) {
        for (int i = 0; i < matches; ++i) {
            // The order counts on across rounds, so the match at index i has the order i + 1 and
            // tests can refer to matches by index.
            const int order = static_cast<int>(included.size()) + 1;
            included.push_back({{"type", "match"},
                                {"id", std::to_string(order)},
                                {"attributes", Json{{"round", number}, {"suggested_play_order", order}}}});
        }
    }
    return BracketData::FromJson(Json{{"data", Json::Object()}, {"included", Json::List(included)}});
}

float MiddleOf(const BracketPlan& plan, const BracketData& bracket, std::size_t match) {
    // The plan is searched by the address of a match, so it must have been built from this very
    // bracket object.
    return plan.Find(&bracket.matches.at(match))->area.Center().y;
}

TEST(BracketPlanTest, EachMatchIsHalfwayBetweenItsFeeders) {
    // The indices are 0 to 3, 4 and 5, and 6 for the winners, then 7 and 8, 9 and 10, and 11 for
    // the losers.
    const auto bracket = MakeBracket({{1, 4}, {2, 2}, {3, 1}, {-1, 2}, {-2, 2}, {-3, 1}});
    const BracketPlan plan(*bracket);
    const auto y = [&](std::size_t match) { return MiddleOf(plan, *bracket, match); };
    EXPECT_FLOAT_EQ(y(4), (y(0) + y(1)) / 2);
    EXPECT_FLOAT_EQ(y(5), (y(2) + y(3)) / 2);
    EXPECT_FLOAT_EQ(y(6), (y(4) + y(5)) / 2);
    EXPECT_FLOAT_EQ(y(9), y(7)) << "one feeder";
    EXPECT_FLOAT_EQ(y(11), (y(9) + y(10)) / 2);
    // The y axis points up, so a smaller value is lower on the board.
    EXPECT_LT(y(7), y(3)) << "the losers are below";
    // Twelve matches, of which the last of either half leads nowhere, leave ten links.
    EXPECT_EQ(plan.GetLinks().size(), 10);
}

/// Even with odd data from the service, matches mustn't overlap or leave the board.
TEST(BracketPlanTest, MatchesStayOnTheBoardAndNeverOverlap) {
    const std::vector<Round> cases[] = {
        {},                                         // an empty bracket
        {{0, 3}},                                   // matches of neither half
        {{1, 1}},                                   // a single match
        {{1, 3}, {2, 2}, {3, 1}},                   // no links between the first two rounds
        {{1, 2}, {2, 5}, {3, 1}},                   // a round with more matches than the one before
        {{5, 1}, {2, 2}, {1, 4}, {-4, 3}, {-1, 1}}, // in any order, with gaps
        {{1, 128}, {2, 64}, {3, 32}, {4, 16}, {5, 8}, {6, 4}, {7, 2}, {8, 1}},
    };
    for (const auto& rounds : cases) {
        SCOPED_TRACE(
            std::accumulate(rounds.begin(), rounds.end(), std::string(), [](std::string text, Round round) {
                return text + std::to_string(round.number) + ":" + std::to_string(round.matches) + " ";
            }));
        const auto bracket = MakeBracket(rounds);
        const BracketPlan plan(*bracket);
        // The board hangs down from y = 0, so its rectangle starts at minus its height.
        const Rect board = {0, -plan.GetSize().y, plan.GetSize().x, plan.GetSize().y};
        const auto& places = plan.GetMatchBoxes();
        for (std::size_t i = 0; i < places.size(); ++i) {
            // The part inside the board equals the whole box only if nothing sticks out.
            EXPECT_EQ(places[i].area.Intersect(board), places[i].area);
            // Comparing with earlier boxes covers each pair once.
            for (std::size_t other = 0; other < i; ++other)
                EXPECT_FALSE(places[i].area.Overlaps(places[other].area)) << other << " and " << i;
        }
    }
}

} // namespace
