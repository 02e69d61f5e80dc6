/*
 * Plays bracket matches through the lobby as one player and reads the results back from the
 * world's JSON, then checks which tickets are refused and how a new bracket begins. Play gets a
 * ticket, lets the battle start, forces its end and lets time pass again, after which Match and
 * SidesOf look up what was stored. GoogleTest builds a new Evening for each test, so results don't
 * carry over.
 */
#include "Brackets.h"

#include "Evening.h"
#include "Http.h"

namespace {

/// Mila has to play Otto next, in match 205 of the tournament 77.
struct BracketsTest : Evening {
    // Returns a reference into the world's JSON, so look the match up again after a battle. An
    // unknown id throws, which fails the test.
    const json::value& Match(std::int64_t id) {
        for (const json::value& match : world["brackets"].at("practice").at("matches").as_array()) {
            if (match.at("id") == id) return match;
        }
        throw std::out_of_range("no such match");
    }
    /// Returns the participants of a match, such as "101 103", with 0 for those that aren't known yet.
    std::string SidesOf(std::int64_t id) {
        std::string sides;
        for (const json::value& side : Match(id).at("points_by_participant").as_array()) {
            const json::value& participant = side.at("participant_id");
            sides += (sides.empty() ? "" : " ") +
                     std::to_string(participant.is_null() ? 0 : participant.as_int64());
        }
        return sides;
    }
    // `winner` is the number of a side: 0 is the ticket's player, 1 the opponent, and 2 a draw,
    // which leaves the match open.
    void Play(const json::object& options, int winner) {
        Queue(mila, "bracket", options);
        Wait(10);
        EXPECT_EQ(Record().sides[1].player, options.at("opponentID").as_string().c_str());
        lobby.Find().Force({{"do", "end"}, {"winner", winner}});
        Wait(10);
    }
};

TEST_F(BracketsTest, TheWinnerAdvances) {
    Play({{"bracketID", 77}, {"matchID", 205}, {"opponentID", otto}}, 2);
    EXPECT_TRUE(Match(205).at("winner_id").is_null()) << "a draw";
    // The draw has decided nothing, so the same ticket is accepted once more.
    Play({{"bracketID", 77}, {"matchID", 205}, {"opponentID", otto}}, 0);
    EXPECT_EQ(Match(205).at("winner_id"), 101);
    // Pip and Nora have played meanwhile.
    EXPECT_EQ(SidesOf(207), "101 106");
    Play({{"bracketID", 77}, {"matchID", 207}, {"opponentID", pip}}, 1);
    EXPECT_EQ(Match(207).at("winner_id"), 106);
}

TEST_F(BracketsTest, TicketsMustNameTheMatchAndTheOpponent) {
    const json::object invalidOptions[] = {{},
                                           {{"bracketID", 77}, {"matchID", 205}},
                                           {{"bracketID", 77}, {"matchID", 205}, {"opponentID", ""}},
                                           {{"bracketID", 77}, {"matchID", 205}, {"opponentID", pip}},
                                           {{"bracketID", 77}, {"matchID", 206}, {"opponentID", otto}},
                                           {{"bracketID", 78}, {"matchID", 205}, {"opponentID", otto}}};
    // Apart from the empty ticket, each one spoils a single field of the valid ticket 77, 205,
    // Otto, so its refusal has one cause.
    for (const json::object& options : invalidOptions)
        EXPECT_THROW(lobby.GiveTicket(mila, "bracket", options), RequestError) << json::serialize(options);
}

/// Players are out after two losses, so the number of matches is twice that of players, minus two.
TEST_F(BracketsTest, OthersPlayUntilThePlayerIsNeeded) {
    for (const std::size_t count : {4, 8, 64}) {
        std::vector<std::string> players(count, pip);
        players[1] = mila;
        players[0] = otto;
        Brackets::Create(world, mila, players);
        const json::array& matches = world["brackets"].at("practice").at("matches").as_array();
        // For example, 4 players need 6 matches, 8 need 14 and 64 need 126.
        EXPECT_EQ(matches.size(), 2 * count - 2);
        EXPECT_EQ(matches.at(0).at("state"), "open");
        EXPECT_TRUE(matches.at(0).at("winner_id").is_null());
        EXPECT_EQ(
            std::ranges::count_if(matches, [](const json::value& one) { return one.at("state") == "open"; }),
            1);
    }
}

} // namespace
