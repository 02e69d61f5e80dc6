/*
 * Reads tournaments from hand-made JSON and checks how their matches are linked and found, then
 * converts a coliseum team to an ordinary one and back. Match builds a single match, Read wraps
 * several of them in a whole answer, and Links boils the parsed bracket down to one string, so
 * that a case is one comparison.
 */
#include "models/creatures/GenesData.h"
#include "models/creatures/TeamData.h"
#include "models/modes/BracketData.h"
#include "models/modes/ColiseumData.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

// IDs are 100 above the play order, so that mixing up the two is noticed. A player ID of 0 means
// an open place and is written as null.
Json Match(int order, int round, int first = 0, int second = 0) {
    const auto side = [](int id) { return Json{{"participant_id", id ? Json(id) : Json(nullptr)}}; };
    return {{"type", "match"},
            {"id", std::to_string(100 + order)},
            {"attributes", Json{{"round", round},
                                {"suggested_play_order", order},
                                {"winner_id", nullptr},
                                {"points_by_participant", Json::List({side(first), side(second)})}}}};
}

std::shared_ptr<BracketData> Read(std::vector<Json> included) {
    return BracketData::FromJson(Json{{"data", Json{{"id", "7"}, {"attributes", Json{{"name", "Cup"}}}}},
                                      {"included", Json::List(included)}});
}

/// Lists each match with the one to which its winner advances, such as "1>5", or "5>0" if there is none.
std::string Links(const std::vector<Json>& matches) {
    std::string text;
    const auto bracket = Read(matches);
    for (const BracketMatch& match : bracket->matches)
        text += fmt::format("{}>{} ", match.suggestedPlayOrder, match.nextMatchOrder.value_or(0));
    return text;
}

TEST(ModesTest, BracketMatchesLeadToTheNextRound) {
    EXPECT_EQ(
        Links({Match(1, 1), Match(2, 1), Match(3, 1), Match(4, 1), Match(5, 2), Match(6, 2), Match(7, 3)}),
        "1>5 2>5 3>6 4>6 5>7 6>7 7>0 ");
    // Negative rounds run downwards from -1. Rounds of equal size link one to one, so 1>3 and 2>5,
    // while 3 and 5 share match 4 of round -3.
    EXPECT_EQ(Links({Match(9, 5), Match(4, -3), Match(1, -1), Match(2, -1), Match(3, -2), Match(5, -2)}),
              "9>0 4>0 1>3 2>5 3>4 5>4 ");
    // Three matches fit neither one to one nor in pairs onto two, so the first round stays
    // unlinked.
    EXPECT_EQ(Links({Match(1, 1), Match(2, 1), Match(3, 1), Match(4, 2), Match(5, 2), Match(6, 3)}),
              "1>0 2>0 3>0 4>6 5>6 6>0 ");
    EXPECT_EQ(Links({Match(1, 1), Match(2, 1), Match(3, 1), Match(4, 2)}), "1>4 2>4 3>0 4>0 ");
    EXPECT_EQ(Links({Match(1, 1), Match(2, 2), Match(3, 2), Match(4, 2)}), "1>0 2>0 4>0 ")
        << "only the second match of the last round is dropped";
    EXPECT_EQ(Links({}), "");
    EXPECT_FALSE(BracketData::FromJson(Json::Object()));
}

TEST(ModesTest, BracketsFindAPlayersNextMatch) {
    const auto player = [](const char* id, const char* name) {
        return Json{{"type", "participant"}, {"id", id}, {"attributes", Json{{"name", name}}}};
    };
    Json won = Match(1, 1, 11, 12);
    won.Edit("attributes").Set("winner_id", 11);
    // Both names end in a wallet address, which the display name drops, while the "0x0x" in the
    // middle stays.
    const auto bracket =
        Read({won, Match(2, 2, 0, 11), player("11", "Ann 0x0x Lee 0xA"), player("12", "0xb")});
    EXPECT_EQ(bracket->tournament.id, 7);
    EXPECT_EQ(bracket->FindParticipant(11)->GetDisplayName(), "Ann 0x0x Lee");
    EXPECT_EQ(bracket->FindParticipant(12)->GetDisplayName(), "");
    // Case is ignored, so "0xa" finds "0xA". Match 1 is decided, which leaves match 2 with ID 102,
    // even though its other place is still open.
    ASSERT_TRUE(bracket->GetMatchToPlay("0xa"));
    EXPECT_EQ(bracket->GetMatchToPlay("0xa")->id, 102);
    EXPECT_FALSE(bracket->GetMatchToPlay("0xa")->HasEnoughPlayers());
    EXPECT_FALSE(bracket->GetMatchToPlay("0xb"));
}

TEST(ModesTest, ColiseumTeamsAreConvertedToOrdinaryOnesAndBack) {
    ColiseumTeam team{.name = "Trio", .fighters = {{.fighterId = 7, .position = 1, .baseGenes512 = "0x2"}}};
    GenesData genes;
    TeamData ordinary = team.ToV1("me", genes);
    EXPECT_EQ(ordinary.fighters.at(0).genes512, "0x2");
    // Genes listed by fighter ID take precedence over baseGenes512, which was the fallback above.
    genes.vexos[7] = "0x1";
    EXPECT_EQ(team.ToV1("me", genes).fighters.at(0).genes512, "0x1");
    ordinary.fighters[0].position = 5;
    // Fighter 8 has no counterpart in the coliseum team and must not keep position 5 from reaching
    // fighter 7.
    ordinary.fighters.push_back({.fighterId = "8"});
    team.FromV1(ordinary);
    EXPECT_EQ(team.fighters.at(0).position, 5);
}

} // namespace
